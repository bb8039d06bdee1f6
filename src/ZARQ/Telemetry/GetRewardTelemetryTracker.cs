using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Gathers what there is to report about a prize. Nobody reports prizes yet.</summary>
public sealed class GetRewardTelemetryTracker : TelemetryTracker
{
    /// <summary>Counted from 1.</summary>
    public int m_PrizeIndex;

    public int RewardTreatRequirement;
    public bool m_PayoffBegin;
    public CharacterName m_RewardRelatedCharacter;
    public string m_RewardName;
    public string m_RewardType;

    /// <summary>Null while no telemetry runs.</summary>
    public static GetRewardTelemetryTracker Find() => HoundSquadTelemetryService.Find<GetRewardTelemetryTracker>();

    public void TriggerEvent()
    {
    }
}
