using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Gathers what there is to report about a prize. Nobody reports anything yet.</summary>
public sealed class GetRewardTelemetryTracker
{
    /// <summary>Counted from 1.</summary>
    public int m_PrizeIndex;

    public int RewardTreatRequirement;
    public bool m_PayoffBegin;
    public CharacterName m_RewardRelatedCharacter;
    public string m_RewardName;
    public string m_RewardType;

    /// <summary>Null as long as there is no telemetry.</summary>
    public static GetRewardTelemetryTracker Find() => null;

    public void TriggerEvent()
    {
    }
}
