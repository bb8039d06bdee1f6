using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A meter that fills with treats, and celebrates when it is full.</summary>
public abstract class CounterUIHandler : MeterUIHandler
{
    public const string TREAT_HIT_METER_ANIM_NAME = "regular_punch";
    public const string IDLE_ANIM_NAME = "Idle";
    public const string GIFT_SMALL_PULSE_ANIM_NAME = "SmallPulse";

    // Seconds; a flight takes two thirds of one.
    private const float GROWS_WITHIN = 0.2f;
    private const float STAYS_GROWN = 0.8f;
    private const float SHRINKS_WITHIN = 0.3f;

    [Authored, Needed]
    protected Animator m_MeterAnimator;

    [Authored, Needed]
    protected TimelinePlayer m_PayoffTimeline;

    [Authored, Needed]
    protected Animator m_GiftAnimator;

    [Authored]
    protected SoundClip m_PayoffSFX;

    /// <summary>Played in turn, one for each treat that lands.</summary>
    [Authored]
    protected SoundClip[] m_TreatHitSFX = [];

    /// <summary>How large it is while nothing flies into it, as a part of its full size.</summary>
    [Authored]
    private float m_RestingSize = 1;

    private int m_NextTreatHitSFX;
    private Vector3 m_FullSize;
    private TweenSequence m_Growth;

    /// <summary>The place of the gift.</summary>
    [AliveOrNull]
    public abstract Transform GiftCrate { get; }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_FullSize = Transform.LocalScale;
        Transform.LocalScale = m_FullSize * m_RestingSize;
    }

    public override void Dispose()
    {
        m_Growth?.Kill();
        base.Dispose();
    }

    /// <summary>A treat flies towards the meter, which stays larger until no more treats have come for a moment.</summary>
    public void OnTreatComing()
    {
        m_Growth?.Kill();
        m_Growth = Tweens.Sequence().Append(Transform.TweenScale(m_FullSize, GROWS_WITHIN).WithEase(Ease.OutBack)).AppendInterval(STAYS_GROWN)
            .Append(Transform.TweenScale(m_FullSize * m_RestingSize, SHRINKS_WITHIN).WithEase(Ease.InOutSine));
    }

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
        m_Growth?.Kill();
        Transform.LocalScale = m_FullSize;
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
        Transform.LocalScale = m_FullSize * m_RestingSize;
        m_MeterAnimator.SetTrigger(IDLE_ANIM_NAME);
        m_GiftAnimator.SetTrigger(GIFT_SMALL_PULSE_ANIM_NAME);
    }

    [AliveOrNull]
    protected abstract ItemProgressionService ItemProgressionService();

    /// <summary>The celebration on the meter is over, and the prize comes next.</summary>
    protected virtual void ShowLoadingScreen(TimelinePlayer timeline)
    {
        m_PayoffTimeline.Stopped -= ShowLoadingScreen;
        ItemProgressionService()?.ShowLoadingScreen();
    }
}
