using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Services.Minigames;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>The hen Peckora sits on the cow. When the cow is touched she gets a fright, and flies towards the camera.</summary>
public sealed class PeckoraCameoBehaviour : WorldObjectBehavior
{
    private const string FlightSound = "ZARQ_QELT_PeckeoraCameo";
    private const string OnTap = "OnTap";
    private const string Surprise = "QELT_LIRRA_SURPRISE_PECKORA";

    // As the eye sees it: just before it, and where she slides down to.
    private static readonly Vector3 s_atTheEye = new(0, -0.55f, 1.7f);
    private static readonly Vector3 s_below = new(0.1f, -2.6f, 1.7f);

    [Authored, Needed]
    private Transform m_PeckoraAnchor;

    [Authored, Needed]
    private AnimationController m_PeckoraAnimationController;

    [Authored, Needed]
    private PathLerp m_FlightPattern;

    private bool m_IsFlying;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_PeckoraAnimationController.Initialize(CurrentWorldObject);
        m_PeckoraAnimationController.OnAnimationExited += OnTapAnimDone;
        m_PeckoraAnimationController.PlayState(OnTap);
        AudioManager.Existing?.PlaySFX(FlightSound);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_IsFlying)
        {
            return;
        }
        m_FlightPattern.UpdatePosition(deltaTime);
        if (m_FlightPattern.IsDone)
        {
            m_IsFlying = false;
            OnPeckoraCloseToCamera();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_PeckoraAnimationController)?.Dispose();
    }

    // The street is gone, and she doesn't stay behind at the eye.
    protected override void OnDisabled()
    {
        base.OnDisabled();
        IfAlive(m_PeckoraAnchor)?.SceneObject.SetActive(false);
    }

    private void OnTapAnimDone(string state)
    {
        if (state != OnTap || m_IsFlying || Locator.Get<MinigameCameraService>()?.MainCamera is not { } eye)
        {
            return;
        }
        m_IsFlying = true;
        // From here on she goes along with the eye.
        m_PeckoraAnchor.SetParent(eye.Transform);
        m_FlightPattern.Initialize(m_PeckoraAnchor.LocalPosition, s_atTheEye, m_PeckoraAnchor, null, animateForward: false, isLocal: true);
        m_PeckoraAnchor.TweenLocalRotation(new Vector3(0, 180, 0), 0.4f);
    }

    private void OnPeckoraCloseToCamera()
    {
        VOController.PlayVoiceOver(Surprise);
        Pup?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SURPRISED);
        var hen = m_PeckoraAnchor;
        hen.PunchScale(new Vector3(0.3f, -0.2f, 0.3f), 0.4f);
        Tweens.Sequence().AppendInterval(0.7f).Append(hen.TweenLocalPosition(s_below, 1.1f).WithEase(Ease.InQuad)).OnCompleted(() => Destroy(hen.SceneObject));
    }
}
