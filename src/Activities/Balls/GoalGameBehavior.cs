using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The base of games with goals: a goalkeeper who gets faster, and the celebration of a goal.</summary>
[EndsActivity]
public abstract class GoalGameBehavior : WorldObjectBehavior, ISpeaker
{
    public const float RESPAWN_TIME_DEFAULT = 1.5f;

    protected const string Victory = "ZONE_PETSALON_SOCCER_VICTORY";

    [Authored]
    protected LeftRightBehavior m_LeftRightBehaviour;

    /// <summary>With each goal the keeper gains so much of its usual speed.</summary>
    [Authored]
    protected float m_SpeedIncreasePercentage = 0.25f;

    /// <summary>The effects at the place where the ball went in. Without the first, a goal has neither effects nor sounds.</summary>
    [Authored]
    protected Transform m_BallFloorVFX;

    [Authored]
    protected Transform m_BallMiddleVFX;

    [Authored]
    protected Transform m_BallFireworksVFX;

    [Authored]
    protected List<ParticleEmitter> m_FirstScoreVFXS = [];

    [Authored]
    protected Animator m_ScoreAnimator;

    /// <summary>The spectators' reaction to a goal.</summary>
    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnGoal;

    /// <summary>One for each goal, and then again from the first.</summary>
    [Authored]
    protected List<string> m_GoalSFX = [];

    [Authored]
    protected string m_IntroVO = "NONE";

    [Authored]
    protected List<string> m_GoalVO = [];

    protected int m_ScoreCount;
    protected float m_SpeedIncrease;
    protected bool m_PlayedIntroVO;
    protected UIService m_UIService;

    /// <summary>Goals in this game.</summary>
    public int Score => m_ScoreCount;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_UIService = Locator.Get<UIService>();
        if (Alive(m_LeftRightBehaviour))
        {
            m_SpeedIncrease = m_LeftRightBehaviour.DefaultSpeed * m_SpeedIncreasePercentage;
        }
    }

    /// <summary>Lets the flying pup come down to the ball, and go up again afterwards.</summary>
    protected static void TryChangeLirraHeight(bool isUp, Character pup = null)
    {
        var who = IfAlive(pup) ?? PupToCome;
        if (IfAlive(who)?.GetCharacterController<LirraLowerHelicopterController>() is not { } flier)
        {
            return;
        }
        if (isUp)
        {
            flier.RaiseCharacter();
        }
        else
        {
            flier.LowerCharacter();
        }
    }

    /// <summary>The current pup, or the one that is just being chosen.</summary>
    [AliveOrNull]
    protected static Character PupToCome => Locator.Get<CharacterService>() is { } pups ? pups.IncomingCharacter ?? pups.CurrentCharacter : null;

    protected void PlayIntro()
    {
        if (!m_PlayedIntroVO && !string.IsNullOrEmpty(m_IntroVO) && m_IntroVO != eVoiceOverData.NONE)
        {
            m_PlayedIntroVO = true;
            VOController.PlayVoiceOver(m_IntroVO);
        }
    }

    protected void CountGoal()
    {
        IfAlive(Pup)?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SANDBOX_ACTIVITY_PAYOFF);
        m_ScoreCount++;
        IfAlive(m_LeftRightBehaviour)?.SetSpeed(m_LeftRightBehaviour.DefaultSpeed + m_SpeedIncrease * m_ScoreCount);
    }

    protected void Celebrate(BallBehavior ball, string stage)
    {
        IfAlive(m_BehaviourToTriggerOnGoal)?.TriggerBehavior();
        if (!Alive(m_BallFloorVFX))
        {
            return;
        }
        m_BallFloorVFX.Position = ball.Place - Vector3.Up;
        foreach (var shown in (Transform[])[m_BallMiddleVFX, m_BallFireworksVFX])
        {
            IfAlive(shown)?.Position = ball.Place;
        }
        m_FirstScoreVFXS.ForEach(static particles => IfAlive(particles)?.Play());
        OnCelebrated();
        IfAlive(m_ScoreAnimator)?.SetTrigger(stage);
        if (m_GoalSFX.Count > 0)
        {
            SFX.Play(m_GoalSFX[(m_ScoreCount - 1) % m_GoalSFX.Count]);
        }
        if (m_GoalVO.Count > 0)
        {
            VOController.PlayVoiceOver(m_GoalVO[(m_ScoreCount - 1) % m_GoalVO.Count]);
        }
    }

    protected virtual void OnCelebrated()
    {
    }

    protected void Tell(SandboxActivityGameEvent.eSandboxActivityStatus status, SandboxActivityGameEvent.eCompleteDetail detail, int percent)
        => SandboxActivityGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData, status, detail, popupEnabled: false, forceEnd: false, percent);

    protected void MarkCompleted(bool isCompleted) => IfAlive(CurrentWorldObject?.WorldObjectData)?.CompletedActivity = isCompleted;

    protected static void HideMarkers() => Locator.Get<TouchNavigationService>()?.UpdateDestinationVisual(isMoving: false, newTouch: true, Vector3.Zero, isInteraction: false);
}
