/*
 * Opens the app's page in the Amazon store by adding the app identifier as a query parameter, and
 * asks for a rating with the game's own dialog.
 */
using System;
using System.Collections.Generic;
using Roded.WebViews;

namespace Roded.Ratings.Distribution;

public sealed class AmazonAppStore(string baseProductPageUri) : AppDistributionPlatform(baseProductPageUri)
{
    public override void OpenProductPage(string appIdentifier, Dictionary<string, string> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters ??= [];
        parameters["p"] = appIdentifier;
        ExternalPages.Open(BaseProductPageUri + ToQueryString(parameters));
    }

    public override void TriggerRating() => ShowPrompt();
}
