/*
 * Builds the address of a game's page in Google's store, logs it and hands it to the native side.
 */
using System;
using System.Collections.Generic;
using Roded.Analytics;
using Roded.Initialization;
using Roded.Platforms;

namespace Roded.RodedNetwork.Distribution;

public sealed class GooglePlay : AppDistributor
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        ArgumentNullException.ThrowIfNull(parameters);
        // The id stays first with a '&' behind it, because DesktopStores recognises the game by
        // that beginning. A missing utm value is left empty.
        var url = $"https://{FrameworkSettings.Find<PlatformsSettings>().StoreHost}/store/apps/details?id={Uri.EscapeDataString(appIdentifier)}"
            + $"&utm_campaign={Query(parameters, "utm_campaign")}&utm_medium={Query(parameters, "utm_medium")}&utm_source={Query(parameters, "utm_source")}";
        RodedTelemetry.LogDebug("DEBUG", new() { ["url"] = url });
        RodedNetworkNativeUtilities.OpenGoogleStore(url);
    }
}
