using Newtonsoft.Json;

namespace Roded.Analytics.GooglePlay;

/// <summary>What the store knows about how the player found the game.</summary>
public sealed class GooglePlayInstallReferrerDetails
{
    public bool GooglePlayInstant { get; set; }

    /// <summary>Seconds since 1970, as the other.</summary>
    public long InstallBeginTimestampSeconds { get; set; }

    public string InstallReferrer { get; set; }

    public long ReferrerClickTimestampSeconds { get; set; }

    /// <summary>Null for a text that is none.</summary>
    public static GooglePlayInstallReferrerDetails Read(string json)
    {
        try
        {
            return JsonConvert.DeserializeObject<GooglePlayInstallReferrerDetails>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public override string ToString()
        => $"\"{nameof(GooglePlayInstallReferrerDetails)}\" ({nameof(GooglePlayInstant)}=\"{GooglePlayInstant}\" {nameof(InstallBeginTimestampSeconds)}=\"{InstallBeginTimestampSeconds}\" "
            + $"{nameof(InstallReferrer)}=\"{InstallReferrer}\" {nameof(ReferrerClickTimestampSeconds)}=\"{ReferrerClickTimestampSeconds}\")";
}
