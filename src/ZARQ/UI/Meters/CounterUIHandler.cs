using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using ZARQ.Progression;

namespace ZARQ.UI;

/// <summary>A meter that fills with what is collected.</summary>
public abstract class CounterUIHandler : UIHandler
{
    public const string TREAT_HIT_METER_ANIM_NAME = "regular_punch";
    public const string IDLE_ANIM_NAME = "Idle";
    public const string GIFT_SMALL_PULSE_ANIM_NAME = "SmallPulse";

    /// <summary>Covers what is not yet filled.</summary>
    [Authored]
    protected Transform m_ProgressMask;

    [Authored]
    protected Transform m_TreatTargetAnchor;

    [Authored]
    protected Animator m_MeterAnimator;

    [Authored]
    protected ParticleEmitter m_TreatHitParticles;

    [Authored]
    protected TimelinePlayer m_PayoffTimeline;

    [Authored]
    protected Animator m_GiftAnimator;

    [Authored]
    protected SoundClip m_PayoffSFX;

    /// <summary>Where the gift stands.</summary>
    [AliveOrNull]
    public abstract Transform GiftCrate { get; }

    /// <summary>Where treats land.</summary>
    public Vector3 TreatTarget => default;

    public Transform TreatTargetTransform => m_TreatTargetAnchor;

    public void SetTreatProgression(float ratio)
    {
    }

    public void OnTreatReachedMeter()
    {
    }

    /// <summary>Takes its place for the celebration, which <see cref="StartPayoff"/> begins.</summary>
    public virtual void OnRewardPending()
    {
    }

    public void StartPayoff()
    {
    }

    public virtual void OnLoadingScreenShown()
    {
    }

    [AliveOrNull]
    protected abstract ItemProgressionService ItemProgressionService();

    protected virtual void ShowLoadingScreen(TimelinePlayer timeline)
    {
    }
}
