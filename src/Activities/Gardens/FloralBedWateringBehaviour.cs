using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The stream sweeps over the bed, and the flowers grow with it.</summary>
public sealed class FloralBedWateringBehaviour : WaterCanonStreamBehaviour
{
    /// <summary>The animations of the pup's tool for this stream.</summary>
    [Authored]
    private AnimatorController m_OverrideController;

    /// <summary>How far the water flies, from the beginning to the end.</summary>
    [Authored]
    private Curve m_MinMaxProjectileCurve = Curve.Constant(1);

    [Authored]
    private Transform m_StartTarget;

    [Authored]
    private Transform m_EndTarget;

    [Authored]
    private Transform m_RotationAnchor;

    [Authored]
    private Vector3 m_AddedLocalRotation;

    [AliveOrNull]
    private FloralBedController FloralBedController => CurrentWorldObject?.GetController<FloralBedController>();

    public override void OnCancel()
    {
        OnRatioUpdate(0);
        ResetStream();
        base.OnCancel();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        IfAlive(m_RotationAnchor)?.LocalEuler = Vector3.Zero;
        if (Alive(m_StartTarget))
        {
            m_TargetAnchor.Position = m_StartTarget.Position;
        }
        if (Alive(m_OverrideController))
        {
            IfAlive(m_WaterCanonStreamController)?.SetOverrideController(m_OverrideController);
        }
        OnRatioUpdate(0);
    }

    protected override void OnRatioUpdate(float ratio)
    {
        base.OnRatioUpdate(ratio);
        IfAlive(m_RotationAnchor)?.LocalEuler = m_AddedLocalRotation * ratio;
        if (Alive(m_StartTarget) && Alive(m_EndTarget))
        {
            m_TargetAnchor.Position = Vector3.Lerp(m_StartTarget.Position, m_EndTarget.Position, Maths.Clamp01(ratio));
        }
        if (Alive(m_WaterCanonStreamController))
        {
            m_WaterCanonStreamController.SetTarget(m_TargetAnchor.Position);
            m_WaterCanonStreamController.SetProjectileDistance(m_MinMaxProjectileCurve.Evaluate(ratio));
        }
        FloralBedController?.SetFlowerGrowthRatio(ratio, snap: false);
    }

    protected override void OnCompleted()
    {
        ResetStream();
        ZARQAudioManager.Existing?.Play3DSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, Transform.Position, "ZARQ_SB_FlowersGrown");
        base.OnCompleted();
    }

    private void ResetStream()
    {
        if (Alive(m_WaterCanonStreamController))
        {
            m_WaterCanonStreamController.ResetControllerOverrides();
            m_WaterCanonStreamController.SetProjectileDistance(1);
        }
    }
}
