using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Audio;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Dives for apples.</summary>
public abstract class AppleEatingContestOpponentAI : BaseTapContestOpponentAI
{
    protected const string GRAB_ANIM_TRIGGER = "AppleEatingContest_Dive";

    [Authored]
    protected TimelinePlayer m_AppleThrowTimeline;

    [AliveOrNull]
    private AppleEatingContestController Pool => IfAlive(m_AppleEatingController) as AppleEatingContestController;

    private protected ThrownItem Flight => field ??= new ThrownItem(m_AppleThrowTimeline);

    protected override void TriggerGrabApple() => Moves?.SetTrigger(GRAB_ANIM_TRIGGER);

    /// <summary>Removes an apple from the opponent's half of the pool.</summary>
    protected void SinkApple() => IfAlive(Pool?.OpponentPoolApples.Find(static apple => !apple.IsSunk))?.TriggerSinkAnim();
}

/// <summary>Jumps into the pool first, and takes one apple at a time.</summary>
public sealed class AppleEatingContestChickenAI : AppleEatingContestOpponentAI
{
    private const string WATER_RESURFACE_ANIM_CALLBACK_ID = "TriggerResurfaceSplash";

    [Authored]
    private TimelinePlayer m_ChickenGameplayIntro;

    [Authored]
    private SceneObject m_GrabbedApple;

    [Authored]
    private Transform m_AppleContainer;

    private bool m_ContestStarted;
    private bool m_ChickenInPool;

    public override void Initialize(BaseTapContestController controller, Action onAppleReachedBasket)
    {
        base.Initialize(controller, onAppleReachedBasket);
        m_ChickenGameplayIntro.Stopped += OnIntroDone;
        m_ChickenGameplayIntro.Play();
    }

    public override void StartContest()
    {
        m_ContestStarted = true;
        TryStartPlaying();
    }

    public override void UpdateAI(float deltaTime)
    {
        base.UpdateAI(deltaTime);
        TimelineUtility.AdvanceTimeline(m_ChickenGameplayIntro, deltaTime, loop: false, hold: false);
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_ContestStarted, m_ChickenInPool) = (false, false);
        Flight.Stop();
        IfAlive(m_GrabbedApple)?.SetActive(false);
        if (Alive(m_ChickenGameplayIntro))
        {
            m_ChickenGameplayIntro.Stopped -= OnIntroDone;
            m_ChickenGameplayIntro.Stop();
        }
    }

    /// <summary>As soon as it is in the water and the player has begun.</summary>
    public void TryStartPlaying()
    {
        if (m_ContestStarted && m_ChickenInPool)
        {
            TriggerGrabApple();
        }
    }

    protected override void GrabApple()
    {
        base.GrabApple();
        ThrownItem.PutInto(m_GrabbedApple, m_AppleContainer);
        SinkApple();
    }

    protected override void ThrowApple()
    {
        ThrownItem.TakeFrom(m_GrabbedApple, Transform);
        Flight.Throw(OnAppleReachedBasket);
        SFX.Play("ZARQ_AC_ChickThrowApple");
    }

    protected override void OnAppleReachedBasket()
    {
        base.OnAppleReachedBasket();
        m_GrabbedApple.SetActive(false);
    }

    protected override void TriggerWaterSplash()
    {
        base.TriggerWaterSplash();
        SFX.Play("ZARQ_AC_ChickDunk");
    }

    protected override void OnAnimationProgressionReached(string stateID, string callbackID, float progress)
    {
        base.OnAnimationProgressionReached(stateID, callbackID, progress);
        if (callbackID == WATER_RESURFACE_ANIM_CALLBACK_ID)
        {
            TriggerWaterSplash();
        }
    }

    private void OnIntroDone(TimelinePlayer player)
    {
        m_ChickenGameplayIntro.Stopped -= OnIntroDone;
        m_ChickenInPool = true;
        TryStartPlaying();
    }
}

/// <summary>Takes a mouthful of apples each time, which count as one.</summary>
public sealed class AppleEatingContestCowAI : AppleEatingContestOpponentAI
{
    private const string SHAKE_HEAD_ANIM_STATE_ID = "ShakeHead";
    private const float DunkDelay = 0.5f;

    [Authored]
    private List<SceneObject> m_GrabbedApples = [];

    /// <summary>A place for each of them.</summary>
    [Authored]
    private List<Transform> m_AppleContainers = [];

    [Authored]
    private List<ParticleEmitter> m_ShakeHeadParticleSystems = [];

    private AnimationController m_Heard;

    public override void Initialize(BaseTapContestController controller, Action onAppleReachedBasket)
    {
        base.Initialize(controller, onAppleReachedBasket);
        m_Heard = Moves;
        m_Heard.OnAnimationEntered += OnAnimationEntered;
    }

    public override void StartContest() => TriggerGrabApple();

    public override void Dispose()
    {
        IfAlive(m_Heard)?.OnAnimationEntered -= OnAnimationEntered;
        base.Dispose();
        Flight.Stop();
        m_GrabbedApples.ForEach(static apple => IfAlive(apple)?.SetActive(false));
    }

    /// <summary>Called by timelines.</summary>
    public void TriggerAppleReachedBasket() => OnAppleReachedBasket();

    protected override void GrabApple()
    {
        base.GrabApple();
        for (var i = 0; i < m_GrabbedApples.Count; i++)
        {
            ThrownItem.PutInto(m_GrabbedApples[i], m_AppleContainers[i]);
            SinkApple();
        }
    }

    protected override void ThrowApple()
    {
        m_GrabbedApples.ForEach(apple => ThrownItem.TakeFrom(apple, Transform));
        Flight.Throw(OnAppleReachedBasket);
        SFX.Play("ZARQ_AC_CowThrowApple");
    }

    protected override void TriggerWaterSplash()
    {
        base.TriggerWaterSplash();
        AudioManager.Instance?.PlaySFX("ZARQ_AC_CowDunk", delay: DunkDelay);
    }

    private void OnAnimationEntered(string stateID)
    {
        if (stateID == SHAKE_HEAD_ANIM_STATE_ID)
        {
            m_ShakeHeadParticleSystems.ForEach(static drops => drops.Play());
        }
    }
}
