using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Flowers pop out of the ground, one ring after the other.</summary>
public sealed class SnowPileFlowerPayoffController : WorldObjectTriggerBehaviour
{
    // Seconds that a flower comes up, and then shakes itself.
    private const float POP_DURATION = 0.15f;
    private const float PUNCH_DEPTH = 0.25f;

    [Authored]
    private List<FlowerVisual> m_FlowerVisuals = [];

    [Authored]
    private bool m_RandomlyRotateFlowers = true;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_RingSpawnInterval = 0.15f;

    /// <summary>From the inside out.</summary>
    [Authored]
    private List<FlowerRing> m_FlowerRings = [];

    [Authored]
    private Transform m_PetalFXSpawnAnchor;

    private TweenSequence m_FlowerSpawnSequence;

    // What has grown the last time.
    private readonly List<SceneObject> _grown = [];

    public override void Dispose()
    {
        m_FlowerSpawnSequence?.Kill();
        base.Dispose();
    }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        m_FlowerSpawnSequence?.Kill();
        _grown.ForEach(Destroy);
        _grown.Clear();
        m_FlowerSpawnSequence = Tweens.Sequence();
        var look = m_FlowerVisuals.GetRandom();
        if (Alive(m_PetalFXSpawnAnchor))
        {
            look.m_PetalFX.InstantiateAsync(m_PetalFXSpawnAnchor);
        }
        foreach (var ring in m_FlowerRings)
        {
            foreach (var anchor in ring.m_SpawnAnchors)
            {
                m_FlowerSpawnSequence.Join(PopUp(look.m_Flower, anchor));
            }
            m_FlowerSpawnSequence.AppendInterval(m_RingSpawnInterval);
        }
        m_FlowerSpawnSequence.Play();
    }

    private TweenSequence PopUp(AssetReference look, Transform anchor)
    {
        // The model may still have to be loaded, and is put into this object then.
        var flower = new SceneObject("Flower").Transform;
        flower.SetParent(anchor);
        _grown.Add(flower.SceneObject);
        look.InstantiateAsync(flower);
        flower.SetPose(anchor.Position, m_RandomlyRotateFlowers ? Quaternion.AngleAxis(SharedRandom.Range(0f, 360f), Vector3.Up) : anchor.Rotation);
        flower.LocalScale = Vector3.Zero;
        var pop = Tweens.Sequence();
        pop.Append(flower.TweenScale(Vector3.One, POP_DURATION));
        pop.Join(flower.PunchPosition(new Vector3(0, -PUNCH_DEPTH, 0), POP_DURATION));
        pop.Append(flower.PunchScale(Vector3.One * PUNCH_DEPTH, POP_DURATION));
        return pop;
    }

    /// <summary>A kind of flower, and the petals that fly with it.</summary>
    [Serializable]
    public sealed class FlowerVisual
    {
        public AssetReference m_Flower = new();
        public AssetReference m_PetalFX = new();
    }

    [Serializable]
    public sealed class FlowerRing
    {
        public List<Transform> m_SpawnAnchors = [];
    }
}
