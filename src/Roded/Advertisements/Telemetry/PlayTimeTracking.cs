using Newtonsoft.Json;

namespace Roded.Advertisements.Telemetry;

/// <summary>How much and how often the game is played. Times are in minutes.</summary>
public sealed class PlayTimeTracking
{
    public int TotalPlaytime { get; set; }

    public int TotalPlaytimeCurrentInstall { get; set; }

    public int DailyPlayTime { get; set; }

    /// <summary>Days with at least one start; so with the months.</summary>
    public int ActiveDays { get; set; } = 1;

    public int ActiveCalendarMonths { get; set; } = 1;

    public int Active30DayMonths { get; set; } = 1;

    public int SessionsCurrentInstall { get; set; } = 1;

    public static PlayTimeTracking Read(string json)
    {
        try
        {
            return JsonConvert.DeserializeObject<PlayTimeTracking>(json) ?? new PlayTimeTracking();
        }
        catch (JsonException)
        {
            return new PlayTimeTracking();
        }
    }

    public string Write() => JsonConvert.SerializeObject(this);
}
