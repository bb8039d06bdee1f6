using Engine.Objects;
using Roded.Audio;
using ZARQ.Minigames;

namespace ZARQ.WorldObjects;

/// <summary>
/// The settings of a slide with three lanes. The asset also counts during a slide, so there is only one slide at a time,
/// and it is never saved.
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

    /// <summary>After this number of pieces with missed treats the next pattern has a large treat.</summary>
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

    /// <summary>Pieces in a row on which a treat was missed.</summary>
    public int MissedSegmentCount { get => m_MissedSegmentCount; set => m_MissedSegmentCount = value; }

    public float GroundTrickChance => m_GroundTrickChance;

    /// <summary>Each call plays the next sound, one note higher, up to the last one.</summary>
    public void PlayCollectionSFXByIndex()
    {
        if (TakeCollectibleSFX() is { } sound && !AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.PlaySFX(sound, volume: 1);
        }
    }

    public void ResetSFXIndex() => BeginCollectibleSFX();
}
