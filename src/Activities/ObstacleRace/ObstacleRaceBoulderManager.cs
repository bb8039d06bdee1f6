using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

public enum eBoulderPattern
{
    NONE = -1,
    STRAIGHT = 0,
    BOUNCE = 1,
    COUNT = 2,
}

/// <summary>Lets stones come down the gorge, some rolling and some hopping, each at its own speed.</summary>
public class ObstacleRaceBoulderManager : SceneComponent, IDisposable
{
    private const float SPAWN_TIME = 3;

    private static class BoulderSpeed
    {
        public const float SLOW_SPEED = 1;
        public const float MEDIUM_SPEED = 1.5f;
        public const float FAST_SPEED = 2;
    }

    [Authored, Needed]
    protected ObstacleRaceGameplayBehaviour m_GameplayManager;

    /// <summary>Where the boulders come from. Their effects stay here when they are gone.</summary>
    [Authored, Needed]
    protected Transform m_SpawnerAnchor;

    [Authored, Needed]
    protected SceneObject m_Boulder;

    /// <summary>How they roll, and how they hop.</summary>
    [Authored]
    protected List<BezierPath> m_PatternPaths = [];

    [Authored]
    protected float m_SpeedMultiplier = 1;

    protected readonly List<ObstacleRaceBoulder> m_CurrentBoulders = [];
    protected readonly ManualUpdateTimer m_BoulderSpawnTimer = new(SPAWN_TIME) { IsHandlingPauseManager = true };
    protected bool m_IsRunning;

    public bool IsRunning => m_IsRunning;

    public static float GetBoulderSpeed(int index) => index switch
    {
        0 => BoulderSpeed.SLOW_SPEED,
        1 => BoulderSpeed.MEDIUM_SPEED,
        _ => BoulderSpeed.FAST_SPEED,
    };

    public ObstacleRaceGameplayBehaviour GetGameplayManager() => IfAlive(m_GameplayManager);

    public void StartSpawningBoulder()
    {
        if (!m_IsRunning)
        {
            m_IsRunning = true;
            SpawnBoulder();
        }
    }

    public void SpawnBoulder()
    {
        m_BoulderSpawnTimer.OnDone ??= SpawnBoulder;
        m_BoulderSpawnTimer.Start(SPAWN_TIME);
        var made = Instantiate(m_Boulder, m_SpawnerAnchor.Position, m_SpawnerAnchor.Rotation, m_SpawnerAnchor);
        made.SetActive(true);
        var boulder = made.GetComponent<ObstacleRaceBoulder>();
        var pattern = SharedRandom.Range(0, (int)eBoulderPattern.COUNT);
        boulder.SetBoulder(this, m_PatternPaths[pattern], GetBoulderSpeed(SharedRandom.Range(0, 3)), m_SpeedMultiplier, (eBoulderPattern)pattern);
        m_CurrentBoulders.Add(boulder);
    }

    public void StopSpawningBoulder()
    {
        if (m_IsRunning)
        {
            m_IsRunning = false;
            m_BoulderSpawnTimer.Stop();
            m_BoulderSpawnTimer.OnDone = null;
        }
    }

    public void DestroyBoulder(ObstacleRaceBoulder boulder)
    {
        m_CurrentBoulders.Remove(boulder);
        if (Alive(boulder))
        {
            boulder.CleanBoulderMaterial();
            Destroy(boulder.SceneObject);
        }
    }

    public void DestroyAllBoulders()
    {
        while (m_CurrentBoulders.Count > 0)
        {
            DestroyBoulder(m_CurrentBoulders[^1]);
        }
    }

    /// <summary>Lets the effects of a boulder end by themselves.</summary>
    public void SetParticleInBoulderAnchor(ParticleEmitter particle)
    {
        if (Alive(particle))
        {
            particle.Transform.SetParent(m_SpawnerAnchor);
            ObstacleRaceBoulder.LetEnd(particle);
        }
    }

    public void Dispose()
    {
        StopSpawningBoulder();
        DestroyAllBoulders();
    }

    protected override void OnFrame() => m_BoulderSpawnTimer.UpdateTimer(Clock.Delta);
}
