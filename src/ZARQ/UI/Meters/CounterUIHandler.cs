using Engine.Motion;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Progression;

namespace ZARQ.UI;

/// <summary>A meter that fills with what is collected, and celebrates when it is full.</summary>
public abstract class CounterUIHandler : MeterUIHandler
{
    public const string TREAT_HIT_METER_ANIM_NAME = "regular_punch";
    public const string IDLE_ANIM_NAME = "Idle";
    public const string GIFT_SMALL_PULSE_ANIM_NAME = "SmallPulse";

    [Authored, Needed]
    protected Animator m_MeterAnimator;

    [Authored, Needed]
    protected TimelinePlayer m_PayoffTimeline;

    [Authored, Needed]
    protected Animator m_GiftAnimator;

    [Authored]
    protected SoundClip m_PayoffSFX;

    /// <summary>Heard in turn, one for each treat that lands.</summary>
    [Authored]
    protected SoundClip[] m_TreatHitSFX = [];

    private int m_NextTreatHitSFX;

    /// <summary>Where the gift stands.</summary>
    [AliveOrNull]
    public abstract Transform GiftCrate { get; }

    public void OnTreatReachedMeter()
    {
        if (m_ProgressMask.SceneObject.ActiveInHierarchy)
        {
            m_MeterAnimator.SetTrigger(TREAT_HIT_METER_ANIM_NAME);
            PlayHitParticles();
            if (m_TreatHitSFX.Length > 0)
            {
                AudioManager.Existing?.PlaySFX(m_TreatHitSFX[m_NextTreatHitSFX++ % m_TreatHitSFX.Length]);
            }
        }
    }

    /// <summary>Takes its place for the celebration, which <see cref="StartPayoff"/> begins.</summary>
    public virtual void OnRewardPending()
    {
        m_PayoffTimeline.Stopped -= ShowLoadingScreen;
        m_PayoffTimeline.Stopped += ShowLoadingScreen;
        m_PayoffTimeline.Time = 0;
        m_PayoffTimeline.Evaluate();
    }

    public void StartPayoff()
    {
        if (Alive(m_PayoffSFX))
        {
            AudioManager.Existing?.PlaySFX(m_PayoffSFX);
        }
        m_PayoffTimeline.Play();
    }

    public virtual void OnLoadingScreenShown()
    {
        m_MeterAnimator.SetTrigger(IDLE_ANIM_NAME);
        m_GiftAnimator.SetTrigger(GIFT_SMALL_PULSE_ANIM_NAME);
    }

    [AliveOrNull]
    protected abstract ItemProgressionService ItemProgressionService();

    /// <summary>The celebration is over; what was won comes next.</summary>
    protected virtual void ShowLoadingScreen(TimelinePlayer timeline)
    {
        m_PayoffTimeline.Stopped -= ShowLoadingScreen;
        ItemProgressionService()?.ShowLoadingScreen();
    }
}
