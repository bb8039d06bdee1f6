using System;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>Lets somebody come on a visit when the river has been quiet for a while.</summary>
public sealed class CameoManager : SceneComponent, IDisposable
{
    private int m_RegularPattersSpawnedSinceLastCameo;
    private DUVKDifficultyData m_DifficultyData;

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
        if (told.GameEventType != RiverPatternGameEvent.eGameEventType.SPAWNED)
        {
            return;
        }
        if (!told.RiverPattern.HasCameo)
        {
            m_RegularPattersSpawnedSinceLastCameo++;
        }
        else if (m_RegularPattersSpawnedSinceLastCameo >= m_DifficultyData.GetDifficulty().m_CameoRequirement)
        {
            told.RiverPattern.SetCameoActive(true);
            m_RegularPattersSpawnedSinceLastCameo = 0;
        }
    }
}
