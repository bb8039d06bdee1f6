using Engine.Objects;
using Roded.Audio;
using ZARQ.Minigames;

namespace ZARQ.WorldObjects;

/// <summary>
/// What counts on a slide of three lanes. It counts along while somebody slides, so there is one of each, and it is never written back.
/// </summary>
public sealed class CollectibleSlideMinigameSettings : DynamicPathMinigameSettings
{
    /// <summary>In seconds, after a hit.</summary>
    [Authored]
    private float m_SpeedDecreaseDuration;

    /// <summary>Share of the usual speed.</summary>
    [Authored]
    private float m_SpeedDecreaseRatio;

    /// <summary>In seconds, after a hit.</summary>
    [Authored]
    private float m_InvulnerabilityDuration;

    /// <summary>Who has missed something on so many pieces gets something large.</summary>
    [Authored]
    private int m_MissedTreatsHelpThreshold;

    /// <summary>From 0 to 1, for each change of lanes.</summary>
    [Authored]
    private float m_GroundTrickChance;

    private int m_MissedSegmentCount;

    public float SpeedDecreaseDuration => m_SpeedDecreaseDuration;

    public float SpeedDecreaseRatio => m_SpeedDecreaseRatio;

    public float InvulnerabilityDuration => m_InvulnerabilityDuration;

    public int MissedTreatsHelpThreshold => m_MissedTreatsHelpThreshold;

    public bool MissedTreatsHelpThresholdReached => MissedSegmentCount >= m_MissedTreatsHelpThreshold;

    /// <summary>Pieces in a row on which something was left.</summary>
    public int MissedSegmentCount { get => m_MissedSegmentCount; set => m_MissedSegmentCount = value; }

    public float GroundTrickChance => m_GroundTrickChance;

    /// <summary>One note higher with each, up to the last one.</summary>
    public void PlayCollectionSFXByIndex()
    {
        if (TakeCollectibleSFX() is { } sound && !AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.PlaySFX(sound, volume: 1);
        }
    }

    public void ResetSFXIndex() => BeginCollectibleSFX();
}
