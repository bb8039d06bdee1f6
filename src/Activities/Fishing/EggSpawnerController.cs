using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A kind of egg, and how often it comes beside the others.</summary>
[Serializable]
public class EggOddsSpawn
{
    public int Odd = 1;
    public SceneObject Egg;
}

/// <summary>Lets eggs drift past one after another, to be fished. A player who catches nothing gets some that are easy.</summary>
public class EggSpawnerController : WorldObjectBaseController, ISpeaker
{
    public const int GOLDEN_EGG_INDEX = 2;
    public const float RESTART_SPAWNING_TIMER = 10;
    private const int CATCH_UP_EGGS = 3;
    private const float SAME_PLACE = 1e-5f;
    private const string IdleVO = nameof(eVoiceOverData.ZONE_SAURVAL_EGG_FISHING_HINT_IDLE);

    [Authored, Needed]
    protected Transform m_SpawnAnchor;

    [Authored, Needed]
    protected Transform m_DestinationAnchor;

    /// <summary>Metres from the end at which an egg is gone.</summary>
    [Authored]
    protected float m_DestroyThreshold = 0.1f;

    /// <summary>Eggs come only from one state to another; otherwise always, but for a rest after each game.</summary>
    [Authored]
    protected bool m_StateBasedSpawning;

    [Authored]
    protected string m_SpawningState = "";

    [Authored]
    protected string m_StopSpawningState = "";

    [Authored]
    protected List<EggOddsSpawn> m_EggSettings = [];

    [Authored]
    protected bool m_UseRandomTime;

    /// <summary>Seconds between two eggs.</summary>
    [Authored]
    protected float m_SpawnTime = 2.5f;

    [Authored]
    protected MinMaxFloat m_MinMaxSpawnTime;

    [Authored]
    protected float m_CatchUpSpawnTime = 0.7f;

    /// <summary>Metres a second.</summary>
    [Authored]
    protected float m_EggSpeed = 3;

    [Authored]
    protected bool m_PlayHintVO = true;

    protected int m_CatchUpEggs = CATCH_UP_EGGS;
    protected bool m_DoCatchUp;
    protected int m_TotalOdd;
    protected readonly ManualUpdateTimer m_SpawnTimer = new(0) { IsHandlingPauseManager = true };
    protected readonly ManualUpdateTimer m_EndOfActivity = new(0) { IsHandlingPauseManager = true };

    // The oldest first.
    protected readonly List<SceneObject> m_CurrentEggs = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_TotalOdd = m_EggSettings.Sum(static kind => kind.Odd);
        if (!m_StateBasedSpawning && Alive(worldObject))
        {
            SpawnEgg();
        }
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (WorldObject is { MayBeSeen: false })
        {
            return;
        }
        // Eggs that were caught have another parent by now, and those that were eaten are gone.
        m_CurrentEggs.RemoveAll(egg => !Alive(egg) || egg.Transform.Parent != m_SpawnAnchor);
        var end = m_DestinationAnchor.Position;
        SceneObject arrived = null;
        foreach (var egg in m_CurrentEggs)
        {
            var way = end - egg.Transform.Position;
            if (way.Length > SAME_PLACE)
            {
                egg.Transform.Position += way.Normalized * MathF.Min(m_EggSpeed * deltaTime, way.Length);
            }
            if (!Alive(arrived) && (end - egg.Transform.Position).Length <= m_DestroyThreshold)
            {
                arrived = egg;
            }
        }
        if (Alive(arrived))
        {
            DestroyEgg(arrived);
        }
        m_SpawnTimer.UpdateTimer(deltaTime);
        m_EndOfActivity.UpdateTimer(deltaTime);
    }

    /// <summary>From now on a game goes on, for so many seconds.</summary>
    public void EnableGameStarted(float time)
    {
        m_EndOfActivity.OnDone = EnableGameEnded;
        m_EndOfActivity.Start(time);
        if (!m_StateBasedSpawning && !m_SpawnTimer.IsStarted)
        {
            // They were resting, and the end of that would never come.
            SpawnEgg();
        }
    }

    public void EnableGameEnded()
    {
        if (!m_StateBasedSpawning)
        {
            m_EndOfActivity.OnDone = SpawnEgg;
            m_EndOfActivity.Start(RESTART_SPAWNING_TIMER);
        }
        StopEggSpawner();
    }

    /// <summary>The next eggs are golden ones, close together.</summary>
    public void EnableCatchUpMechanic()
    {
        (m_DoCatchUp, m_CatchUpEggs) = (true, CATCH_UP_EGGS);
        if (m_PlayHintVO)
        {
            m_PlayHintVO = !VOController.TryPlayVOSFX(IdleVO);
        }
    }

    public void StopEggSpawner()
    {
        m_SpawnTimer.OnDone = null;
        m_SpawnTimer.Stop();
    }

    public void SpawnEgg()
    {
        m_SpawnTimer.OnDone ??= SpawnEgg;
        EggOddsSpawn kind;
        if (m_DoCatchUp && m_EggSettings.Count > GOLDEN_EGG_INDEX)
        {
            kind = m_EggSettings[GOLDEN_EGG_INDEX];
            m_DoCatchUp = --m_CatchUpEggs > 0;
            m_SpawnTimer.Start(m_DoCatchUp ? m_CatchUpSpawnTime : GetInterval());
        }
        else
        {
            m_SpawnTimer.Start(GetInterval());
            kind = DrawKind();
        }
        if (kind is not null && Alive(kind.Egg))
        {
            var egg = Instantiate(kind.Egg, m_SpawnAnchor);
            egg.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            egg.SetActive(true);
            m_CurrentEggs.Add(egg);
        }
    }

    public void DestroyEgg(SceneObject egg)
    {
        m_CurrentEggs.Remove(egg);
        Destroy(egg);
    }

    public void DestroyAllEggs()
    {
        while (m_CurrentEggs.Count > 0)
        {
            DestroyEgg(m_CurrentEggs[0]);
        }
    }

    public float GetRandomTime() => SharedRandom.Range(m_MinMaxSpawnTime.Min, m_MinMaxSpawnTime.Max);

    protected override void OnStateBegin(string state)
    {
        if (!m_StateBasedSpawning)
        {
            return;
        }
        if (state == m_SpawningState)
        {
            SpawnEgg();
        }
        else if (state == m_StopSpawningState)
        {
            m_EndOfActivity.OnDone = null;
            m_EndOfActivity.Stop();
            EnableGameEnded();
            DestroyAllEggs();
        }
    }

    private float GetInterval() => m_UseRandomTime ? GetRandomTime() : m_SpawnTime;

    private EggOddsSpawn DrawKind()
    {
        if (m_TotalOdd <= 0)
        {
            return null;
        }
        var drawn = SharedRandom.Range(0, m_TotalOdd);
        return m_EggSettings.Find(kind => (drawn -= kind.Odd) < 0);
    }
}
