/*
 * Opens a game's store page over https, addressed by the "id" entry of the parameters.
 */
using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Distribution;

public sealed class AppleAppStore : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        PreloadProductPage(appIdentifier, parameters);
        OpenUrl($"https://{RodedNetworkSettings.Current.AppleStoreHost}/app/id{Query(parameters, "id")}");
    }

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        // Written into the caller's own dictionary, replacing what stood under these keys; hence
        // null is refused first, also when opening a page.
        parameters["mt"] = "8";
        parameters["pt"] = RodedNetworkService.ProviderToken;
    }
}
