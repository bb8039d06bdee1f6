using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Extensions;
using Roded.Sprites;

namespace ZARQ.UI;

/// <summary>The bar of an activity of its own, which flashes when something lands on it.</summary>
public class DUVKTreatCounterUIHandler : MeterUIHandler
{
    // In the units of the badge.
    private const float IconSize = 84;

    [Authored]
    protected RodedSprite m_IconSprite;

    /// <summary>A thing of the town stands here instead of a drawing.</summary>
    [Authored]
    protected Transform m_IconThing;

    /// <summary>Light that lies over the filling, unseen while nothing lands.</summary>
    [Authored]
    protected List<Graphic> m_MeterFillRenderers = [];

    [Authored]
    protected bool m_FlashMeter = true;

    // Seconds.
    [Authored]
    protected float m_MeterFlashInTime = 0.2f;

    [Authored]
    protected float m_MeterFlashOutTime = 0.15f;

    private TweenSequence m_MeterFlashSequence;

    public virtual void OnTreatReachedMeter()
    {
        PlayHitParticles();
        if (m_FlashMeter)
        {
            Flash();
        }
    }

    /// <summary>A drawing by its name, or a model by its path.</summary>
    public void SetIconSprite(string sprite)
    {
        IfAlive(m_IconSprite)?.SwitchSprite(sprite);
        if (!Alive(m_IconThing) || !sprite.Contains('/') || Resources.Load<SceneObject>(sprite) is not { } model)
        {
            return;
        }
        foreach (var shown in m_IconThing.Children.ToArray())
        {
            Destroy(shown.SceneObject);
        }
        var thing = Instantiate(model, m_IconThing);
        thing.ChangeLayersRecursively(m_IconThing.SceneObject.Layer);
        // Fits the model into the badge, whatever its own size is.
        var badge = m_TreatTargetAnchor;
        var size = Measure(thing).Size;
        thing.Transform.LocalScale *= IconSize * badge.LossyScale.Y / MathF.Max(size.X, MathF.Max(size.Y, 1e-3f));
        thing.Transform.Position += badge.Position - Measure(thing).Center;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_MeterFlashSequence?.Kill();
    }

    private void Flash()
    {
        m_MeterFlashSequence?.Kill();
        m_MeterFlashSequence = Tweens.Sequence();
        foreach (var light in m_MeterFillRenderers)
        {
            m_MeterFlashSequence.Insert(0, light.TweenAlpha(1, m_MeterFlashInTime));
            m_MeterFlashSequence.Insert(m_MeterFlashInTime, light.TweenAlpha(0, m_MeterFlashOutTime));
        }
    }

    private static Bounds Measure(SceneObject thing)
        => thing.GetComponentsInChildren<Renderer>().Select(static part => part.Bounds).Aggregate(static (box, part) => Bounds.FromCorners(Vector3.Min(box.Min, part.Min), Vector3.Max(box.Max, part.Max)));
}
