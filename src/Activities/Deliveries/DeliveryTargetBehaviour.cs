using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A place to which things are brought. It takes those that belong there, and refuses others, once in each visit.</summary>
/// <typeparam name="T">The controller by which it recognises the things.</typeparam>
public abstract class DeliveryTargetBehaviour<T> : CompassTargetBehaviour where T : class
{
    /// <summary>How many seconds it shakes when it refuses a thing.</summary>
    [Authored]
    protected float m_ShakeDuration;

    /// <summary>How strongly it shakes, as a part of its size.</summary>
    [Authored]
    protected float m_ShakeStrength;

    [Authored]
    protected int m_ShakeVibration = 10;

    /// <summary>How else it answers that.</summary>
    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnRefusal;

    protected bool m_DidTriggerWrongBehaviour;

    private Tween m_ShakeTweener;

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        TryTake(caster);
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        base.OnZoneUpdate(caster);
        TryTake(caster);
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (caster.CanTrigger)
        {
            m_DidTriggerWrongBehaviour = false;
        }
    }

    protected abstract bool Accepts(T item);

    protected abstract void OnRightItem(T item, Character character);

    protected virtual void OnWrongItem(T item)
    {
        m_DidTriggerWrongBehaviour = true;
        IfAlive(m_BehaviourToTriggerOnRefusal)?.TriggerBehavior();
        StopShaking();
        if (m_ShakeDuration > 0 && CurrentWorldObject?.GetController<VisualController>()?.VisualContainer is { } visual)
        {
            m_ShakeTweener = visual.ShakeScale(m_ShakeDuration, Vector3.One * m_ShakeStrength, m_ShakeVibration);
        }
    }

    private void TryTake(ZoneDetectionCasterController caster)
    {
        if (!caster.CanTrigger || caster.Character.GetCharacterController<BasePickupController>()?.GetCarried<T>() is not { } item)
        {
            return;
        }
        if (Accepts(item))
        {
            OnRightItem(item, caster.Character);
        }
        else if (!m_DidTriggerWrongBehaviour)
        {
            OnWrongItem(item);
        }
    }

    // In its own size again, or many shakes would change it.
    private void StopShaking()
    {
        m_ShakeTweener?.Rewind();
        m_ShakeTweener?.Kill();
        m_ShakeTweener = null;
    }
}
