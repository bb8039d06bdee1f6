using System;
using System.Linq;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A game for as many goals as possible in a certain time, with several balls, before a dinosaur who cheers. Stars light up on the display.</summary>
public class EggSoccerGameBehavior : GoalGameBehavior
{
    /// <summary>The trigger of the dinosaur's animation for a new star.</summary>
    public const string TREX_NEW_STAR_ANIM_TRIGGER = "BigJoyCycle";

    /// <summary>Seconds without a goal until she calls out.</summary>
    public const float TREX_INACTIVITY_ANIM_TIMER_DURATION = 8;

    private const string CallOut = "Callout";
    private const string Stage = "Stage_01";

    // The button that ends the game takes their place.
    private static readonly string[] s_waysOut = [eUIHandlerType.CHARACTER_TRAY, eUIHandlerType.WORLD_MAP];

    private static readonly string[] ON_GOAL_TREX_ANIMS = ["Happy", "Affection"];

    private readonly ManualUpdateTimer m_GameTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_GameInactivityTimer = new(TREX_INACTIVITY_ANIM_TIMER_DURATION) { IsHandlingPauseManager = true };
    private readonly LentControl<HighscoreCounterUIHandler> m_HighscoreCounterLoadableUIHandler = new(eUIHandlerType.HIGHSCORE);

    /// <summary>Seconds.</summary>
    [Authored]
    protected float m_GameDuration = 35;

    [Authored]
    protected BallBehavior[] m_SoccerBalls = [];

    /// <summary>The state after the player has left.</summary>
    [Authored]
    protected WorldObjectState m_CancelState;

    [Authored]
    protected AnimationController m_TRexAnimationController;

    /// <summary>Places the effects of a goal.</summary>
    [Authored]
    protected LocalAssetBehaviour m_ScoreVFXInstantiator;

    [Authored]
    protected bool m_PlaySpawnSFXOnReset = true;

    /// <summary>Instead of the usual praise at the end.</summary>
    [Authored]
    protected string m_OverrideVictoryVO = "";

    /// <summary>Goals for each star.</summary>
    [Authored]
    protected string m_Stars = "2,4,7";

    /// <summary>The model that stands at the meter.</summary>
    [Authored]
    protected string m_Icon = "";

    private float m_ScoreRatio;
    private int m_TRexGoalAnimCount;

    public EggSoccerGameBehavior()
    {
        Run(m_GameTimer, OnGameTimerDone);
        Run(m_GameInactivityTimer, OnNothingHappens);
    }

    [AliveOrNull]
    private HighscoreCounterUIHandler StarMeter => m_HighscoreCounterLoadableUIHandler.Control;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_GameTimer.StartTime = m_GameDuration;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        (m_ScoreCount, m_ScoreRatio) = (0, 0);
        m_HighscoreCounterLoadableUIHandler.Load(OnHighscoreCounterUILoaded);
        if (Locator.Get<UIService>() is { } display)
        {
            display.OnShowDefaults += ShowGame;
            Hold(display.KeptAway, s_waysOut);
        }
        AtEnd(HideGame);
        TryChangeLirraHeight(isUp: false);
        Hear<CharacterChangeGameEvent>(OnCharacterChanged);
        if (Locator.Get<HintService>() is { } hints)
        {
            Hold(hints.AreaHintsOff);
        }
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.STARTED, SandboxActivityGameEvent.eCompleteDetail.NONE, 0);
        PlayIntro();
        m_GameTimer.Start();
        m_GameInactivityTimer.Start();
        foreach (var ball in m_SoccerBalls.Where(Alive))
        {
            Action scored = () => OnGoal(ball);
            ball.OnGoal += scored;
            AtEnd(() => ball.OnGoal -= scored);
            ball.Respawn(snapIdle: true, playSpawnAudio: true);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        TryChangeLirraHeight(isUp: true);
        foreach (var ball in m_SoccerBalls.Where(Alive))
        {
            ball.Respawn(snapIdle: false, m_PlaySpawnSFXOnReset);
            ball.Freeze();
            ball.LayDown();
            ball.StartRandomIdleTimer();
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        if (Alive(caster) && Alive(caster.Character) && caster.Character.IsCurrentCharacter)
        {
            OnMinigameCancel();
        }
    }

    protected virtual void OnMinigameCancel()
    {
        if (!IsOn)
        {
            return;
        }
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.EXIT_AREA, (int)(100 * m_ScoreRatio));
        MarkCompleted(false);
        m_Context.SetState(m_CancelState);
    }

    // The next egg that the pup meets would begin the game again.
    private void GiveUp()
    {
        Pup?.ForceSetIdle();
        OnMinigameCancel();
    }

    protected virtual void OnHighscoreCounterUILoaded(UIHandler loaded)
    {
        if (StarMeter is not { } meter)
        {
            return;
        }
        meter.ProcessCommand(eUICommand.HIGHSCORE_SET_STARS_METER_VALUES, m_Stars);
        if (m_Icon.Length > 0)
        {
            meter.SetIconSprite(m_Icon);
        }
        if (m_ScoreCount > meter.CurrentScore)
        {
            meter.OnScoreIncrease(m_ScoreCount - meter.CurrentScore);
        }
        ShowGame();
    }

    // Called after a pause as well, which restores the usual display.
    private void ShowGame()
    {
        if (IsOn && StarMeter is { } meter)
        {
            meter.Show(snap: false);
            Locator.Get<UIService>()?.ShowWayOut(GiveUp);
        }
    }

    private void HideGame()
    {
        if (Locator.Get<UIService>() is { } display)
        {
            display.OnShowDefaults -= ShowGame;
            display.HideWayOut(GiveUp);
        }
        m_HighscoreCounterLoadableUIHandler.HideAndRelease();
    }

    protected virtual void OnGameTimerDone()
    {
        VOController.PlayVoiceOver(string.IsNullOrEmpty(m_OverrideVictoryVO) ? Victory : m_OverrideVictoryVO);
        IfAlive(m_LeftRightBehaviour)?.SetSpeed(m_LeftRightBehaviour.DefaultSpeed);
        HideMarkers();
        MarkCompleted(true);
        Tell(SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, SandboxActivityGameEvent.eCompleteDetail.TREATS, (int)(100 * m_ScoreRatio));
        CurrentWorldObject?.ForceEndCurrentState();
    }

    protected override void OnCelebrated() => IfAlive(m_ScoreVFXInstantiator)?.TriggerBehavior();

    private void OnGoal(BallBehavior ball)
    {
        if (StarMeter is not { } meter)
        {
            return;
        }
        CountGoal();
        var stars = meter.StarsReached;
        meter.OnScoreIncrease(1);
        m_ScoreRatio = meter.CurrentScoreRatio;
        IfAlive(m_TRexAnimationController)?.SetTrigger(meter.StarsReached > stars ? TREX_NEW_STAR_ANIM_TRIGGER : ON_GOAL_TREX_ANIMS[m_TRexGoalAnimCount++ % ON_GOAL_TREX_ANIMS.Length]);
        m_GameInactivityTimer.Start();
        Celebrate(ball, Stage);
        ball.SetRespawnTime(RESPAWN_TIME_DEFAULT);
        CurrentWorldObject?.SaveState();
    }

    private void OnNothingHappens()
    {
        if (!IsPlayedPupInZone)
        {
            // Whoever touched an egg from afar has gone elsewhere.
            OnMinigameCancel();
            return;
        }
        IfAlive(m_TRexAnimationController)?.SetTrigger(CallOut);
        m_GameInactivityTimer.Start();
    }

    private void OnCharacterChanged(CharacterChangeGameEvent change)
    {
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { BaseCharacterName: CharacterName.LIRRA } flier)
        {
            TryChangeLirraHeight(isUp: true, flier);
        }
        OnMinigameCancel();
    }
}
