using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.YOLF;

/// <summary>Peckora has a place of her own, and leaps up to it.</summary>
public sealed class PeckoraCoopBehaviour : ChickenInCoopBehaviour
{
    private const string PECKORA_COOP_ANIM_NAME = "PeckoraJump";
    private const string JumpSound = "ZARQ_Chick_Peckeora2Satchel";

    /// <summary>Peckora's seat after the leap.</summary>
    [Authored]
    private Transform m_PeckoraSatchelAnchor;

    [Authored]
    private PeckoraAnimationListener m_AnimationListener;

    /// <summary>On when the triumph has her do something else.</summary>
    [Authored]
    private TimelineMovementAnimationSync m_TimelineAnimationSync;

    /// <summary>She has landed.</summary>
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (CurrentWorldObject is not { } hen || !Alive(m_PeckoraSatchelAnchor))
        {
            return;
        }
        IfAlive(m_HeartsVFX)?.Play();
        IfAlive(m_AnimationListener)?.IsPeckEnabled = false;
        hen.Transform.SetParent(m_PeckoraSatchelAnchor);
        hen.Transform.SetPose(m_PeckoraSatchelAnchor.Position, m_PeckoraSatchelAnchor.Rotation);
        m_TargetAnchor = null;
    }

    protected override void OnReachedDestination()
    {
        if (CurrentWorldObject is { } hen)
        {
            ZARQAudioManager.Existing?.Play3DSFXUnderTransform(hen.SceneObject, ZARQAudioManager.eSfxType.SFX, hen.Transform, JumpSound);
        }
        if (IfAlive(m_TimelineAnimationSync) is not { ComponentEnabled: true })
        {
            m_Animator.SetTrigger(PECKORA_COOP_ANIM_NAME);
        }
    }
}
