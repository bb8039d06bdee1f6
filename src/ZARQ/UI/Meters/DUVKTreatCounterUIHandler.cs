using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI;

/// <summary>The bar of an activity of its own, which flashes when something lands on it.</summary>
public class DUVKTreatCounterUIHandler : MeterUIHandler
{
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
}
