using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;
using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Follows the errands of the residents. So far it only clears their counts: nobody reports errands yet.</summary>
public sealed class NPCMissionTelemetryTracker : TelemetryTracker
{
    public static void ClearHeroNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_HERO_CHARACTER_MISSIONS);

    public static void ClearRewardNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_REWARD_CHARACTER_MISSIONS);

    public static void ClearLocationNonCumulativeUserProperties() => Clear(eCustomUserProperties.TOTAL_NB_LOCATION_CHARACTER_MISSIONS);

    private static void Clear(eCustomUserProperties count)
    {
        SetPropertyValue(count, 0, CharacterName.NONE);
        SetPropertyValue(eCustomUserProperties.DETAIL_CHARACTER_MISSIONS, "", CharacterName.NONE);
    }
}
