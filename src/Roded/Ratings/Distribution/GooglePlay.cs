/*
 * Opens the app's page in the Play store by its "id" parameter, and leaves the question for a
 * rating to a native plug-in instead of the game's dialog.
 */
using System;
using System.Collections.Generic;
using Roded.Platforms.Plugins;
using Roded.WebViews;

namespace Roded.Ratings.Distribution;

public sealed class GooglePlay(string baseProductPageUri) : AppDistributionPlatform(baseProductPageUri)
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, string> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters ??= new(StringComparer.OrdinalIgnoreCase);
        parameters["id"] = appIdentifier;
        ExternalPages.Open(BaseProductPageUri + ToQueryString(parameters));
    }

    /// <summary>The store's plug-in asks by itself.</summary>
    public override void TriggerRating()
    {
        // Without a manager the event is left out, but the plug-in is called all the same.
        RateThisAppManager.Existing?.SendRateThisAppEvent();
        Plugin.Create("com.RateThisApp.RateThisAppWrapper").Call("TryRate");
    }
}
