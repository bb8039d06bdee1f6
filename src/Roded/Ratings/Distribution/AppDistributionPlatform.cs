using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Ratings.Distribution;

/// <summary>A store: it knows the game's page there and how to ask for a rating.</summary>
public abstract class AppDistributionPlatform(string baseProductPageUri)
{
    private static RateThisAppConfiguration s_config;

    /// <summary>Without what names the app.</summary>
    public string BaseProductPageUri { get; } = baseProductPageUri;

    public static AppDistributionPlatform Create(RateThisAppConfiguration config)
    {
        ArgumentNullException.ThrowIfNull(config);
        s_config = config;
        return new GooglePlay(config.Url);
    }

    /// <summary>The game's own question.</summary>
    public static void ShowPrompt() => new RateThisAppDialogBuilder { UseAgeGate = s_config.UseAgeGate }.Show();

    /// <summary>Joins the parameters in their order, without escaping them. Null if there are none.</summary>
    public static string ToQueryString(Dictionary<string, string> parameters)
        => parameters is not { Count: > 0 } ? parameters is null ? null : "" : "?" + string.Join('&', parameters.Select(static pair => $"{pair.Key}={pair.Value}"));

    /// <param name="parameters">For the page; may be null.</param>
    public abstract void OpenProductPage(string appIdentifier, Dictionary<string, string> parameters);

    public abstract void TriggerRating();
}
