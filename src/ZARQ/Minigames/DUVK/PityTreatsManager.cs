using System;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>Puts more treats on the next stretch of river for a player who has missed many.</summary>
public sealed class PityTreatsManager : SceneComponent, IDisposable
{
    private int m_MissedTreats;
    private DUVKDifficultyData m_DifficultyData;
    private RiverPattern m_CurrentPityPattern;

    /// <summary>False while the additional treats are on the river.</summary>
    public bool IsCountingMissedTreats => !Alive(m_CurrentPityPattern);

    public void Initialize(DUVKDifficultyData difficultyData)
    {
        m_DifficultyData = difficultyData;
        GameEventDispatcher.AddEventHandler<RiverPatternGameEvent>(ProcessRiverPatternGameEvent);
    }

    public void Dispose()
    {
        GameEventDispatcher.RemoveEventHandler<RiverPatternGameEvent>(ProcessRiverPatternGameEvent);
        m_DifficultyData = null;
    }

    private void ProcessRiverPatternGameEvent(RiverPatternGameEvent told)
    {
        switch (told.GameEventType)
        {
            case RiverPatternGameEvent.eGameEventType.SPAWNED:
                TryEnablePityTreats(told.RiverPattern);
                break;
            case RiverPatternGameEvent.eGameEventType.DESTROYED:
                TryCountMissedTreats(told.RiverPattern);
                TryRestartCounting(told.RiverPattern);
                break;
        }
    }

    private bool CanSpawnPityTreats(RiverPattern pattern)
        => IsCountingMissedTreats && m_MissedTreats >= m_DifficultyData.GetDifficulty().m_PityTreatsRequirement && pattern.HasPityTreats;

    private void TryEnablePityTreats(RiverPattern pattern)
    {
        var canSpawn = CanSpawnPityTreats(pattern);
        pattern.SetPityTreatsActive(canSpawn);
        if (canSpawn)
        {
            m_CurrentPityPattern = pattern;
        }
    }

    private void TryCountMissedTreats(RiverPattern pattern)
    {
        if (IsCountingMissedTreats)
        {
            m_MissedTreats += pattern.GetActiveTreats();
        }
    }

    private void TryRestartCounting(RiverPattern pattern)
    {
        if (ReferenceEquals(m_CurrentPityPattern, pattern))
        {
            (m_CurrentPityPattern, m_MissedTreats) = (null, 0);
        }
    }
}
