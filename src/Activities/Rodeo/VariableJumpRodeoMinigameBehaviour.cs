using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.WorldObjects;

/// <summary>A ride on which the pup's animation says how long a jump lasts, and a seat between the pup and the animal goes up with it.</summary>
public class VariableJumpRodeoMinigameBehaviour : RodeoMinigameBehaviour
{
    private const float DEFAULT_JUMP_SPEED_MULTIPLIER = 1;

    // In seconds at the usual speed: any jump has landed by then.
    private const float LongestJump = 2;

    [Authored]
    protected eAnimationEvent m_AnimationEvent = eAnimationEvent.JUMP_VARIABLE_HEIGHT;

    [Authored, Needed]
    protected Transform m_PupHeightAnchor;

    /// <summary>In metres.</summary>
    [Authored]
    protected float m_JumpAddedHeight = 1.25f;

    /// <summary>Seconds up, and as many down, at the usual speed.</summary>
    [Authored]
    protected float m_TweenDuration = 0.2335f;

    [Authored]
    protected float m_RodeoJumpSpeedMultiplier = 0.667f;

    private Tween m_HeightTweener;
    private float m_JumpSeconds;

    /// <summary>How fast it jumps now.</summary>
    protected float CurrentJumpAnimRatio { get; private set; }

    [AliveOrNull]
    private CharacterAnimationController Moves => IfAlive(m_Character)?.GetCharacterController<CharacterAnimationController>();

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        CurrentJumpAnimRatio = m_RodeoJumpSpeedMultiplier;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SetJumpSpeed(m_RodeoJumpSpeedMultiplier);
        AtEnd(() => m_HeightTweener?.Kill());
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        m_JumpSeconds += deltaTime * CurrentJumpAnimRatio;
        if (IsCharacterJumping && m_JumpSeconds > LongestJump)
        {
            // If another animation has interrupted the jump, its landing won't be reported.
            Moves?.ClearAnimationEventCallbacks(m_AnimationEvent);
            OnLanding();
        }
    }

    public override void ResetMinigame()
    {
        base.ResetMinigame();
        PutDown();
    }

    protected override void CleanUpMinigame()
    {
        Moves?.SetAnimatorFloat(JUMP_VARIABLE_HEIGHT_MULTIPLIER_ANIM_PARAMETER, DEFAULT_JUMP_SPEED_MULTIPLIER);
        base.CleanUpMinigame();
    }

    protected override void TriggerJumpAnimation()
    {
        base.TriggerJumpAnimation();
        m_JumpSeconds = 0;
        PutDown();
        Moves?.TriggerAnimationEvent(m_AnimationEvent, null, JumpStartApex, JumpEndApex, JumpMidway, JumpLanded, PlayLandingSFX);
    }

    // The animation tells by the names of these five.

    protected override void JumpStartApex()
    {
        base.JumpStartApex();
        Raise(m_JumpAddedHeight, Ease.OutCubic);
    }

    protected virtual void JumpMidway() => Raise(0, Ease.InCubic);

    protected virtual void JumpLanded() => OnLanding();

    protected override void OnLanding()
    {
        if (IsCharacterJumping || IsJumpApex)
        {
            base.OnLanding();
            PutDown();
        }
    }

    protected void Raise(float height, Ease ease)
    {
        m_HeightTweener?.Kill();
        m_HeightTweener = m_PupHeightAnchor.TweenLocalPositionAxis(1, height, m_TweenDuration / CurrentJumpAnimRatio).WithEase(ease);
    }

    protected void SetJumpSpeed(float ratio)
    {
        CurrentJumpAnimRatio = ratio;
        Moves?.SetAnimatorFloat(JUMP_VARIABLE_HEIGHT_MULTIPLIER_ANIM_PARAMETER, ratio);
    }

    private void PlayLandingSFX() => SFX.Play(m_LandingSFX);

    private void PutDown()
    {
        m_HeightTweener?.Kill();
        if (Alive(m_PupHeightAnchor))
        {
            m_PupHeightAnchor.LocalPosition = Vector3.Zero;
        }
    }
}
