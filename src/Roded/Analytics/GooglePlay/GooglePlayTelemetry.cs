using System;
using System.Collections.Generic;
using System.Globalization;

namespace Roded.Analytics.GooglePlay;

/// <summary>Tells how the game came to be installed, where a store knows.</summary>
internal sealed class GooglePlayTelemetry
{
    private readonly GooglePlayInstallReferrerClient _client = new();

    public void LogInstallReferrerDetails()
    {
        _client.DetailsReceived -= OnDetailsReceived;
        _client.DetailsReceived += OnDetailsReceived;
        _client.RequestDetails();
    }

    private static void OnDetailsReceived(GooglePlayInstallReferrerDetails details)
    {
        ArgumentNullException.ThrowIfNull(details);
        RodedTelemetry.LogEvent("InstallReferral", new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase)
        {
            [nameof(details.InstallBeginTimestampSeconds)] = details.InstallBeginTimestampSeconds.ToString(CultureInfo.InvariantCulture),
            [nameof(details.InstallReferrer)] = details.InstallReferrer,
            [nameof(details.ReferrerClickTimestampSeconds)] = details.ReferrerClickTimestampSeconds.ToString(CultureInfo.InvariantCulture),
        }, ignoreWhitelist: false);
    }
}
