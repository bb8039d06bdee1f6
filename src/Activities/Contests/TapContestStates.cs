using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Walks the pup to a tap contest, and lets it hop onto its podium.</summary>
public abstract class BaseTapContestNavigateToBehaviour : StageEntranceBehaviour
{
    private const float JumpTime = 0.81f;

    [Authored]
    private Transform m_PupTargetAnchor;

    /// <summary>Lirra is smaller than the others.</summary>
    [Authored]
    private Transform m_LirraTargetAnchor;

    [Authored]
    private CharacterHintPopupController m_CharacterHintPopupController;

    private TweenSequence m_PupJumpToPodiumSequence;

    private Transform TargetOf(Character pup) => pup.CharacterName == CharacterName.LIRRA && Alive(m_LirraTargetAnchor) ? m_LirraTargetAnchor : m_PupTargetAnchor;

    public void TriggerJumpOnPodium() => TriggerBehavior();

    private protected override void Enter(Character pup)
    {
        if (CurrentWorldObject?.GetController<BaseTapContestController>() is not { } contest)
        {
            return;
        }
        pup.GetCharacterController<BasePickupController>()?.TryDropItem(
            new KeyValuePair<string, object>("DropOutActivityType", "interaction"),
            new KeyValuePair<string, object>("drop_out_activity_detail", CurrentWorldObject?.WorldObjectData?.TelemetryName));
        pup.StopMovement(stopMovementHint: true);
        var target = TargetOf(pup);
        Stage.Enter(contest, pup, target);
        if (pup.GetCharacterController<CharacterAnimationController>() is { } moves)
        {
            moves.UpdateAnimationRunners = false;
        }
        m_PupJumpToPodiumSequence = Stage.Hop(pup.Transform, target, JumpTime).OnCompleted(OnDogJumpDone);
        AtEnd(() => m_PupJumpToPodiumSequence.Kill());
        Stage.Animate(pup, eAnimationEvent.APPLE_EATING_CONTEST_IDLE);
        contest.GameplayCamera?.SetEnabled(true);
    }

    private void OnDogJumpDone()
    {
        if (Pup is { } pup)
        {
            var target = TargetOf(pup);
            pup.Transform.SetPose(target.Position, target.Rotation);
        }
        IfAlive(m_CharacterHintPopupController)?.Hide(snap: false);
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>A state of a tap contest during which a timeline of the opponent runs. It stands still with the game.</summary>
public abstract class TapContestTimelineBehaviour : WorldObjectBehavior
{
    [AliveOrNull]
    private protected BaseTapContestController Contest => CurrentWorldObject?.GetController<BaseTapContestController>();

    [AliveOrNull]
    private protected abstract TimelinePlayer Player { get; }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        TimelineUtility.AdvanceTimeline(Player, deltaTime, loop: false, hold: false);
    }

    private protected void Play(TimelineAsset asset)
    {
        if (Player is not { } player || !Alive(asset))
        {
            OnTimelineDone();
            return;
        }
        player.Stop();
        player.Stopped += OnStopped;
        AtEnd(() => player.Stopped -= OnStopped);
        player.Play(asset);
    }

    private protected abstract void OnTimelineDone();

    private void OnStopped(TimelinePlayer player) => OnTimelineDone();
}

/// <summary>The opponent comes, and boasts.</summary>
public abstract class BaseTapContestIntroBehaviour : TapContestTimelineBehaviour
{
    [Authored]
    private TimelinePlayer m_IntroTimeline;

    [AliveOrNull]
    private protected override TimelinePlayer Player => IfAlive(m_IntroTimeline);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Contest is { } contest)
        {
            contest.LoadUI();
            contest.SetCurrentOpponent();
            SandboxActivityGameEvent.SendEvent(CurrentWorldObject?.WorldObjectData, SandboxActivityGameEvent.eSandboxActivityStatus.STARTED,
                SandboxActivityGameEvent.eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
            if (contest.CurrentOpponentData.m_IntroVO.Length > 0)
            {
                VOController.PlayVoiceOver(contest.CurrentOpponentData.m_IntroVO);
            }
            Play(contest.CurrentOpponentData.m_IntroTimeline);
        }
    }

    private protected override void OnTimelineDone()
    {
        Contest?.ShowCurrentOpponent();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <summary>Three, two, one.</summary>
public abstract class BaseTapContestCountdownBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject?.GetController<BaseTapContestController>()?.LoadableCountdownUIHandler?.WhenLoaded(ShowCountdown);
    }

    private void ShowCountdown(UIHandler handler)
    {
        if (IsOn && handler is CountdownUIHandler countdown)
        {
            countdown.Show(snap: true);
            countdown.OnCountdownTimerDoneAction += OnCountdownDone;
            AtEnd(() => countdown.OnCountdownTimerDoneAction -= OnCountdownDone);
        }
    }

    private void OnCountdownDone() => CurrentWorldObject?.ForceEndCurrentState();
}

/// <summary>"Finish!", unless the player has left.</summary>
public abstract class BaseTapContestFinishBehaviour : WorldObjectBehavior
{
    private const string FINISH_LOCALIZED_KEY = "INTERACTION_FINISH";

    private readonly LentControl<TextUIHandler> m_TextLoadableUIhandler = new(eUIHandlerType.TEXT);
    private readonly ManualUpdateTimer m_TextTimer = new(1.5f) { IsHandlingPauseManager = true };

    protected BaseTapContestFinishBehaviour() => Run(m_TextTimer, OnTimerDone);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (CurrentWorldObject?.GetController<BaseTapContestController>() is not { DidCancel: false })
        {
            CurrentWorldObject?.ForceEndCurrentState();
            return;
        }
        m_TextLoadableUIhandler.Load(OnTextLoaded);
        AtEnd(m_TextLoadableUIhandler.Release);
    }

    private void OnTextLoaded(UIHandler handler)
    {
        if (handler is not TextUIHandler text)
        {
            return;
        }
        text.SetLocalizedKey(FINISH_LOCALIZED_KEY);
        text.StatusChangeAction += OnStatusChange;
        AtEnd(() => text.StatusChangeAction -= OnStatusChange);
        text.Show(snap: false);
        VOController.PlayVoiceOver(eVoiceOverData.ZONE_CITYHALL_COMPETITION_END);
    }

    private void OnStatusChange(EliteUIPanel.ePanelStatus status)
    {
        if (status == EliteUIPanel.ePanelStatus.SHOWN)
        {
            m_TextTimer.Start();
        }
        else if (status == EliteUIPanel.ePanelStatus.HIDDEN)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }

    private void OnTimerDone() => m_TextLoadableUIhandler.Control?.Hide(snap: false);
}

/// <summary>After the player has left, the pup hops off the podium, and the opponent gets ready to go.</summary>
public abstract class BaseTapContestPrepareForPayoffBehaviour : TapContestTimelineBehaviour
{
    private const float JumpTime = 0.61f;

    [Authored]
    private TimelinePlayer m_OpponentTimeline;

    /// <summary>Beside the podium.</summary>
    [Authored]
    private Transform m_PupTargetAnchor;

    private TweenSequence m_PupJumpOffPodiumSequence;
    private bool m_PupReady;
    private bool m_CritterReady;

    [AliveOrNull]
    private protected override TimelinePlayer Player => IfAlive(m_OpponentTimeline);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Contest is not { } contest)
        {
            return;
        }
        if (!contest.DidCancel || Pup is not { } pup)
        {
            Stage.Animate(Pup, eAnimationEvent.SNAP_TO_IDLE);
            CurrentWorldObject?.ForceEndCurrentState();
            return;
        }
        (m_PupReady, m_CritterReady) = (false, false);
        contest.GameplayCamera?.SetEnabled(false);
        contest.PayoffCamera?.SetEnabled(true);
        Play(contest.CurrentOpponentData.m_PrepareForPayoffTimeline);
        m_PupJumpOffPodiumSequence = Stage.Hop(pup.Transform, m_PupTargetAnchor, JumpTime).OnCompleted(() =>
        {
            m_PupReady = true;
            TryEnd();
        });
        AtEnd(() => m_PupJumpOffPodiumSequence.Kill());
        Stage.Animate(pup, eAnimationEvent.IDLE);
    }

    private protected override void OnTimelineDone()
    {
        IfAlive(Contest?.CurrentOpponentData.m_Animator)?.SetTrigger("Idle");
        m_CritterReady = true;
        TryEnd();
    }

    private void TryEnd()
    {
        if (m_PupReady && m_CritterReady)
        {
            (m_PupReady, m_CritterReady) = (false, false);
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}

/// <summary>Winner and loser side by side.</summary>
public abstract class BaseTapContestPayoffBehaviour : WorldObjectBehavior
{
    public const float PAYOFF_DURATION = 3;

    private static readonly string[] VICTORY_PUP_ANIMS = [eAnimationEvent.BARK, eAnimationEvent.DOUBLE_BARK_HAPPY];
    private static readonly string[] LOSS_PUP_ANIMS = [eAnimationEvent.BARK_ANGRY, eAnimationEvent.DOUBLE_BARK_ANGRY];

    [Authored]
    protected Animator m_VictoryVFXAnimator;

    [Authored]
    protected Transform m_PuppyAnchor;

    [Authored]
    protected Transform m_OpponentAnchor;

    /// <summary>Triggered when the pup has won: the end of the winner and of the loser.</summary>
    [Authored]
    protected List<WorldObjectBehavior> m_TriggerWhenWon = [];

    /// <inheritdoc cref="m_TriggerWhenWon"/>
    [Authored]
    protected List<WorldObjectBehavior> m_TriggerWhenLost = [];

    private readonly ManualUpdateTimer m_PayoffTimer = new(PAYOFF_DURATION) { IsHandlingPauseManager = true };

    protected BaseTapContestPayoffBehaviour() => Run(m_PayoffTimer, OnTimerDone);

    /// <summary>Empty for none.</summary>
    protected virtual string CONTEST_WIN_VO => "";

    /// <inheritdoc cref="CONTEST_WIN_VO"/>
    protected virtual string CONTEST_LOSE_VO => "";

    [AliveOrNull]
    private protected BaseTapContestController Contest => CurrentWorldObject?.GetController<BaseTapContestController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Contest is not { DidCancel: false } contest)
        {
            CurrentWorldObject?.ForceEndCurrentState();
            return;
        }
        var opponent = contest.CurrentOpponentData;
        Pup?.Transform.SetPose(m_PuppyAnchor.Position, m_PuppyAnchor.Rotation);
        opponent.m_Animator.Transform.SetPose(m_OpponentAnchor.Position, m_OpponentAnchor.Rotation);
        var won = contest.DidPlayerWin;
        if ((won ? CONTEST_WIN_VO : CONTEST_LOSE_VO) is { Length: > 0 } line)
        {
            VOController.PlayVoiceOver(line);
        }
        if ((won ? opponent.m_LossVO : opponent.m_VictoryVO) is { Length: > 0 } comment)
        {
            VOController.PlayVoiceOver(comment);
        }
        TriggerAll(won ? m_TriggerWhenWon : m_TriggerWhenLost);
        if (won)
        {
            IfAlive(m_VictoryVFXAnimator)?.SetTrigger("Stage_03");
        }
        else if (opponent.m_VictorySfx.Length > 0)
        {
            SFX.Play(opponent.m_VictorySfx);
        }
        opponent.m_Animator.SetTrigger(won ? opponent.m_LossAnimTrigger : opponent.m_VictoryAnimTrigger);
        Stage.Animate(Pup, (won ? VICTORY_PUP_ANIMS : LOSS_PUP_ANIMS).GetRandomValue(null));
        ZARQAudioManager.Existing?.PlaySFXWithMusicDucking(won ? "ZARQ_Jingle_ACWinner" : "ZARQ_Jingle_ACGuitarSting");
        m_PayoffTimer.Start();
        contest.GameplayCamera?.SetEnabled(false);
        contest.PayoffCamera?.SetEnabled(true);
    }

    protected virtual void OnTimerDone() => CurrentWorldObject?.ForceEndCurrentState();
}

/// <summary>The pup is the player's again, and the opponent goes home.</summary>
public abstract class BaseTapContestOutroBehaviour : TapContestTimelineBehaviour
{
    private const float JumpTime = 0.61f;

    private TweenSequence m_PupJumpOffPodiumSequence;

    [Authored]
    private TimelinePlayer m_Timeline;

    /// <summary>Where the pup hops to from its podium; it stays where it is when there is none.</summary>
    [Authored]
    private Transform m_PupExitAnchor;

    [Authored]
    private ParticleEmitter m_PlayerBasketResetParticleSystem;

    [Authored]
    private ParticleEmitter m_OpponentBasketResetParticleSystem;

    [AliveOrNull]
    private protected override TimelinePlayer Player => IfAlive(m_Timeline);

    public override void Dispose()
    {
        m_PupJumpOffPodiumSequence?.Kill();
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Contest is not { } contest)
        {
            return;
        }
        AtEnd(contest.UnloadUI);
        contest.PayoffCamera?.SetEnabled(false);
        if (contest.DidCancel || Pup is not { } pup || !Alive(m_PupExitAnchor))
        {
            GivePupBack();
        }
        else
        {
            m_PupJumpOffPodiumSequence = Stage.Hop(pup.Transform, m_PupExitAnchor, JumpTime).OnCompleted(GivePupBack);
        }
        var opponent = contest.CurrentOpponentData;
        if (contest.AllPlayerItemsCollected())
        {
            IfAlive(m_PlayerBasketResetParticleSystem)?.Play();
        }
        if (contest.AllNPCItemsCollected())
        {
            IfAlive(m_OpponentBasketResetParticleSystem)?.Play();
        }
        TidyUp(contest);
        if (contest.DidPlayerWin && !contest.DidCancel)
        {
            CurrentWorldObject?.GetBehaviour<TreatPayoffBehaviour>()?.TriggerBehavior();
        }
        Play(contest.DidCancel ? opponent.m_CancelTimeline : opponent.m_OutroTimeline);
    }

    private void GivePupBack()
    {
        if (Contest is not { } contest)
        {
            return;
        }
        if (Pup?.GetCharacterController<CharacterAnimationController>() is { } moves)
        {
            moves.UpdateAnimationRunners = true;
        }
        Stage.Leave(contest, Pup);
    }

    /// <summary>Makes it as it was.</summary>
    private protected virtual void TidyUp(BaseTapContestController contest)
    {
    }

    private protected override void OnTimelineDone()
    {
        IfAlive(Contest?.CurrentOpponentData.m_Animator)?.SetTrigger("Idle");
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
