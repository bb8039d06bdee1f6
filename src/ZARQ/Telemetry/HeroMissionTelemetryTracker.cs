using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;
using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Follows the squad's missions. So far it only clears their counts: nobody reports missions yet.</summary>
public sealed class HeroMissionTelemetryTracker : TelemetryTracker
{
    /// <summary>Seconds since the scene was loaded.</summary>
    public float TimeAtMinigameStart { get; set; }

    public static void ClearHeroNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_HERO_HERO_MISSIONS);

    public static void ClearRewardNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_REWARD_HERO_MISSIONS);

    public static void ClearLocationNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_LOCATION_HERO_MISSIONS);

    private static void Clear(eCustomUserProperties count)
    {
        SetPropertyValue(count, 0, CharacterName.NONE);
        SetPropertyValue(eCustomUserProperties.DETAIL_HERO_MISSIONS, "", CharacterName.NONE);
    }
}
