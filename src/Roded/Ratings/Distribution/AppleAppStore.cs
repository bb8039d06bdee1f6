/*
 * Turns a bundle identifier into the store's numeric track id by a web lookup, and opens the page
 * for that number. While the lookup runs, the identifier stays in a shared list, so a second call
 * for the same app only logs a warning. A page that was opened keeps its entry for another half
 * second; a failed lookup gives it up at once.
 */
using System;
using System.Collections.Generic;
using System.Text.RegularExpressions;
using Engine;
using Engine.Motion;
using Roded.Networking;
using Roded.WebViews;

namespace Roded.Ratings.Distribution;

/// <summary>A store whose pages are called by numbers, which it has to be asked for.</summary>
public sealed partial class AppleAppStore(string baseProductPageUri) : AppDistributionPlatform(baseProductPageUri)
{
    private const string LookupAddress = "https://itunes.apple.com/lookup";

    // Pages on their way: nobody wants one twice.
    private static readonly List<string> s_activeAppIdentifiers = [];

    public override void OpenProductPage(string appIdentifier, Dictionary<string, string> parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        if (s_activeAppIdentifiers.Contains(appIdentifier))
        {
            EngineLog.Warning($"Cannot open {appIdentifier} product page due to it already opening or being open.");
            return;
        }
        s_activeAppIdentifiers.Add(appIdentifier);
        parameters ??= [];
        parameters["bundleId"] = appIdentifier;
        WebRequest.Get(LookupAddress + ToQueryString(parameters), request =>
        {
            // A reply without a track id counts as a failure, even if the request itself went
            // well.
            if (request.Result == WebRequestResult.Success && TrackId().Match(request.Text) is { Success: true } match)
            {
                // With track id 123, a base that ends in "/id" becomes "/id123", followed by the
                // query, which still holds bundleId.
                ExternalPages.Open(BaseProductPageUri + match.Groups[1].Value + ToQueryString(parameters));
                Tweens.Call(0.5f, () => s_activeAppIdentifiers.Remove(appIdentifier)).InRealTime();
            }
            else
            {
                s_activeAppIdentifiers.Remove(appIdentifier);
            }
        });
    }

    public override void TriggerRating() => ShowPrompt();

    [GeneratedRegex("\"trackId\":([0-9]+)")]
    private static partial Regex TrackId();
}
