using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Throws three puddles of juice round the mixer when it bursts, with treats in them.</summary>
public class SmoothieFruitPuddleSpawnController : WorldObjectBaseController
{
    private const int INITIAL_FRUIT_PUDDLE_POOL_SIZE = 7;
    private const int SPAWN_PUDDLE_COUNT = 3;

    // Seconds.
    private const float GIVE_TREATS_DELAY = 0.3f;

    [Authored]
    private AssetReference m_FruitPuddleAssetReference = new();

    /// <summary>Holds the puddles that aren't needed.</summary>
    [Authored, Needed]
    private Transform m_PuddlePoolAnchor;

    [Authored, Needed]
    private Transform m_ProjectileStartAnchor;

    /// <summary>The possible places of puddles.</summary>
    [Authored]
    private List<Transform> m_SpawnAnchors = [];

    [Authored, Needed]
    private TreatPayoffBehaviour m_FailureTreatPayoffBehaviour;

    private readonly List<FruitPuddleController> m_FruitPuddles = [];
    private readonly List<Transform> m_TempTransforms = [];
    private readonly ManualUpdateTimer m_GiveTreatsDelayTimer = new(GIVE_TREATS_DELAY) { IsHandlingPauseManager = true };
    private AssetHandle<SceneObject> m_AsyncHandle;

    public SmoothieFruitPuddleSpawnController() => Run(m_GiveTreatsDelayTimer, GiveTreats);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_AsyncHandle = m_FruitPuddleAssetReference.LoadAsync<SceneObject>();
        m_AsyncHandle.Completed += OnPuddleLoaded;
    }

    public override void Dispose()
    {
        if (m_AsyncHandle is not null)
        {
            m_AsyncHandle.Completed -= OnPuddleLoaded;
            m_AsyncHandle.Release();
            m_AsyncHandle = null;
        }
        foreach (var puddle in m_FruitPuddles)
        {
            if (Alive(puddle))
            {
                puddle.OnBecomeInactive -= PutAway;
                Destroy(puddle.SceneObject);
            }
        }
        ClearEndAnchors();
        base.Dispose();
    }

    public void SpawnPuddle(Color juiceColour)
    {
        m_TempTransforms.AddRange(m_SpawnAnchors);
        // The free puddles must be found before the old ones begin to fade.
        var free = m_FruitPuddles.FindAll(static puddle => Alive(puddle) && !puddle.IsPuddleActive);
        foreach (var puddle in m_FruitPuddles)
        {
            if (Alive(puddle) && puddle.IsPuddleActive)
            {
                puddle.Hide(snap: false);
            }
        }
        ClearEndAnchors();
        var goals = m_FailureTreatPayoffBehaviour.CustomEndAnchor;
        for (var i = 0; i < SPAWN_PUDDLE_COUNT && i < free.Count && m_TempTransforms.Count > 0; i++)
        {
            var anchor = m_TempTransforms.GetRandom();
            m_TempTransforms.Remove(anchor);
            free[i].ShowWithProjectile(anchor, m_ProjectileStartAnchor, juiceColour);
            if (i < goals.Length)
            {
                goals[i] = anchor;
            }
        }
        m_TempTransforms.Clear();
        m_GiveTreatsDelayTimer.Start(GIVE_TREATS_DELAY);
    }

    private void GiveTreats()
        => m_FailureTreatPayoffBehaviour.TriggerWithScore((float)SPAWN_PUDDLE_COUNT / int.Max(TreatPayoffBehaviour.GetTreatToReward(m_FailureTreatPayoffBehaviour.RewardValueType, 1), 1));

    // Puddles are made one after the other, so that no frame takes long while somebody drives by.
    private void OnPuddleLoaded(AssetHandle<SceneObject> handle)
    {
        var left = INITIAL_FRUIT_PUDDLE_POOL_SIZE;
        Loading.DoInSteps(() =>
        {
            if (m_AsyncHandle != handle || !Alive(handle.Result))
            {
                return true;
            }
            var copy = Instantiate(handle.Result, m_PuddlePoolAnchor);
            if (copy.GetComponentInChildren<FruitPuddleController>(includeInactive: true) is { } puddle && !m_FruitPuddles.Contains(puddle))
            {
                m_FruitPuddles.Add(puddle);
                puddle.OnBecomeInactive += PutAway;
            }
            return --left == 0;
        });
    }

    private void PutAway(FruitPuddleController puddle) => puddle.Transform.Position = m_PuddlePoolAnchor.Position;

    private void ClearEndAnchors()
    {
        if (Alive(m_FailureTreatPayoffBehaviour) && m_FailureTreatPayoffBehaviour.CustomEndAnchor is { } goals)
        {
            Array.Clear(goals);
        }
    }
}
