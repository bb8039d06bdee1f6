using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Patterns.Pooling;
using ZARQ.Utilities;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Lets things drift by. The whale makes way for them.</summary>
public sealed class GRIQObstaclesController : SceneComponent, IDisposable
{
    private const int POOL_COUNT = 4;
    private const int BLUBBO_APPARITION_INDEX = 3;

    [Authored, Needed]
    private SceneObjectPool m_BuoysPool;

    [Authored, Needed]
    private SceneObjectPool m_RocksPool;

    [Authored, Needed]
    private SceneObjectPool m_BlubboPool;

    [Authored, Needed]
    private SceneObjectPool m_BabyWhalePool;

    // The limits lie in this order from right to left.
    [Authored, Needed]
    private Transform m_EnterLimit;

    [Authored, Needed]
    private Transform m_WhaleAvoidObstacleLimit;

    [Authored, Needed]
    private Transform m_WhaleComeBackLimit;

    [Authored, Needed]
    private Transform m_ExitLimit;

    private readonly ManualUpdateTimer m_SpawnTimer = new(0) { IsHandlingPauseManager = true };
    private readonly List<SceneObjectPool> m_PoolRandomizer = [];
    private readonly List<GRIQObstacle> m_CurrentObstacles = [];
    private readonly Dictionary<GRIQObstacle, SceneObjectPool> m_ObstacleToPoolDict = [];
    private GRIQMinigameContext m_GRIQMinigameContext;
    private bool m_IsEnabled;
    private int m_ObstaclesShownCount;

    private WhaleSpawnController Whales => m_GRIQMinigameContext.WhaleSpawnController;

    public void Initialize(GRIQMinigameContext context)
    {
        m_GRIQMinigameContext = context;
        m_SpawnTimer.OnDone = Spawn;
        m_BuoysPool.Prepare(POOL_COUNT, SetUp);
        m_RocksPool.Prepare(POOL_COUNT, SetUp);
        m_BlubboPool.Prepare(1, SetUp);
        m_BabyWhalePool.Prepare(2, SetUp);
        m_PoolRandomizer.AddRange([m_BuoysPool, m_BuoysPool, m_RocksPool, m_RocksPool, m_RocksPool, m_RocksPool, m_BabyWhalePool]);
    }

    public void Enable()
    {
        m_IsEnabled = true;
        StartTimer();
    }

    /// <param name="pause">The next one comes when it would have come, once it goes on.</param>
    public void Disable(bool pause, bool despawnAll)
    {
        m_IsEnabled = false;
        if (pause)
        {
            m_SpawnTimer.Pause();
        }
        else
        {
            m_SpawnTimer.Stop();
        }
        for (var i = m_CurrentObstacles.Count - 1; despawnAll && i >= 0; i--)
        {
            Despawn(m_CurrentObstacles[i]);
        }
    }

    public void ManualUpdate(float deltaTime)
    {
        if (m_IsEnabled)
        {
            m_SpawnTimer.UpdateTimer(deltaTime);
        }
        MoveObstacles(deltaTime);
        m_CurrentObstacles.ForEach(obstacle => obstacle.ManualUpdate(deltaTime));
    }

    [AliveOrNull]
    public GRIQObstacle GetObstacle(Collider collider) => m_CurrentObstacles.Find(obstacle => obstacle.Colliders.Contains(collider));

    public void Dispose()
    {
        m_GRIQMinigameContext = null;
        m_SpawnTimer.Stop();
        m_SpawnTimer.OnDone = null;
        m_PoolRandomizer.Clear();
        m_CurrentObstacles.Clear();
        m_ObstacleToPoolDict.Clear();
    }

    protected override void OnDestroyed() => Dispose();

    private static void SetUp(SceneObject obstacle) => obstacle.GetComponent<GRIQObstacle>().Initialize();

    private void StartTimer()
    {
        if (m_SpawnTimer.IsStarted)
        {
            m_SpawnTimer.Resume();
        }
        else
        {
            m_SpawnTimer.Start(m_GRIQMinigameContext.Difficulty.m_ObstacleMinMaxDelays.GetRandomValue());
        }
    }

    private void Spawn()
    {
        var pool = m_ObstaclesShownCount == BLUBBO_APPARITION_INDEX ? m_BlubboPool : m_PoolRandomizer.GetRandomValue(m_RocksPool);
        var obstacle = pool.Get().GetComponent<GRIQObstacle>();
        m_CurrentObstacles.Add(obstacle);
        m_ObstacleToPoolDict[obstacle] = pool;
        obstacle.Transform.Position = m_EnterLimit.Position;
        obstacle.OnSpawn();
        if (m_IsEnabled)
        {
            StartTimer();
        }
        m_ObstaclesShownCount++;
    }

    private void MoveObstacles(float deltaTime)
    {
        var isInTheWay = false;
        for (var i = m_CurrentObstacles.Count - 1; i >= 0; i--)
        {
            var obstacle = m_CurrentObstacles[i];
            obstacle.Transform.Position -= new Vector3(obstacle.MovementSpeed * deltaTime, 0, 0);
            var x = obstacle.Transform.Position.X;
            if (x <= m_ExitLimit.Position.X)
            {
                Despawn(obstacle);
            }
            isInTheWay |= x <= m_WhaleAvoidObstacleLimit.Position.X && x > m_WhaleComeBackLimit.Position.X;
        }
        // She finishes each move before the next, so that she never jumps.
        if (isInTheWay && Whales.WhaleLaneStatus == WhaleSpawnController.eWhaleLaneStatus.NORMAL)
        {
            Whales.OnObstacleIncoming();
        }
        else if (!isInTheWay && Whales.WhaleLaneStatus == WhaleSpawnController.eWhaleLaneStatus.SAFE)
        {
            Whales.OnObstaclePassed();
        }
    }

    private void Despawn(GRIQObstacle obstacle)
    {
        obstacle.OnDespawn();
        m_CurrentObstacles.Remove(obstacle);
        if (m_ObstacleToPoolDict.Remove(obstacle, out var pool))
        {
            pool.Release(obstacle.SceneObject);
        }
    }
}
