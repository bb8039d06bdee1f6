using System.Collections.Generic;
using Engine;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.UI;

/// <summary>Lets things hop every few seconds, so that one sees them.</summary>
public class BounceFXTweener : SceneComponent
{
    private const float Pause = 5;

    [Authored]
    private List<SceneObject> m_ToBounce = [];

    [Authored]
    private float m_SmallerScale = 0.8f;

    [Authored]
    private float m_LargeerScale = 1.1f;

    [Authored]
    private float m_TotalDuration = 0.75f;

    private readonly ManualUpdateTimer m_Timer = new(Pause);
    private Tween m_BounceSequence;

    protected override void OnCreated()
    {
        m_Timer.OnDone = Bounce;
        m_Timer.Start();
    }

    protected override void OnFrame() => m_Timer.UpdateTimer(Clock.Delta);

    protected override void OnDestroyed()
    {
        m_Timer.OnDone = null;
        m_BounceSequence?.Kill();
    }

    private void Bounce()
    {
        // Finished, not left where it was: else a hop that comes too soon would change their size for good.
        m_BounceSequence?.Kill(complete: true);
        var step = m_TotalDuration / 3;
        var all = Tweens.Sequence();
        foreach (var thing in m_ToBounce)
        {
            if (Alive(thing) && thing.ActiveInHierarchy)
            {
                var (place, size) = (thing.Transform, thing.Transform.LocalScale);
                all.Insert(0, place.TweenScale(size * m_SmallerScale, step))
                    .Insert(step, place.TweenScale(size * m_LargeerScale, step).WithEase(Ease.Linear))
                    .Insert(step * 2, place.TweenScale(size, step).WithEase(Ease.OutSine));
            }
        }
        m_BounceSequence = all.WithEase(Ease.InSine);
        m_Timer.Restart();
    }
}
