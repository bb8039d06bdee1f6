using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Half a minute at the catapult: each tap shoots. A player who waits is told what to do, and at the end all pterodactyls fly off.</summary>
public class DinoCatapultActivityBehaviour : WorldObjectBehavior, ISpeaker
{
    /// <summary>On every tap; the metronome among them lets the fruit fly.</summary>
    [Authored]
    protected List<WorldObjectBehavior> m_TriggerOnTap = [];

    [Authored]
    protected float m_GameDuration = 30;

    [Authored]
    protected float m_AfterGameTime = 5;

    [Authored]
    protected float m_HintCooldown = 12;

    [Authored, Needed]
    protected WorldObjectState m_CancelState;

    /// <summary>Seconds before the end when that is said.</summary>
    [Authored]
    protected float m_EndChronoTimeLeft = 2;

    [Authored]
    protected eVoiceOverData m_TapHintVO;

    [Authored]
    protected eVoiceOverData m_EndChronoVO;

    protected readonly ManualUpdateTimer m_GameTimer = new(0) { IsHandlingPauseManager = true };
    protected readonly ManualUpdateTimer m_HintTimer = new(0) { IsHandlingPauseManager = true };
    protected bool m_ChronoEnded;

    private readonly LentControl<TapUIHandler> m_TapUIHandler = new(eUIHandlerType.TAP);

    // It isn't released here: later states still read its stars and hide it.
    private readonly LentControl<HighscoreCounterUIHandler> m_HighscoreCounterUIHandler = new(eUIHandlerType.HIGHSCORE);

    public DinoCatapultActivityBehaviour()
    {
        Run(m_GameTimer);
        Run(m_HintTimer, OnHintTimerDone);
    }

    [AliveOrNull]
    private DinoCatapultController Catapult => IfAlive(CurrentWorldObject?.GetController<DinoCatapultController>());

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        ShowMinigameUI();
        AtEnd(CleanUpMinigame);
        m_GameTimer.OnDone = OnGameTimerDone;
        m_GameTimer.Start(m_GameDuration);
        m_HintTimer.Start(m_HintCooldown);
        m_ChronoEnded = false;
        Catapult?.OnGameTimerStarted();
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (!m_ChronoEnded && m_GameTimer.IsStarted && m_GameTimer.TimeLeft <= m_EndChronoTimeLeft)
        {
            m_ChronoEnded = true;
            Say(m_EndChronoVO);
        }
    }

    public void AddScore(int scoreChange)
    {
        if (IsOn)
        {
            m_HighscoreCounterUIHandler.Control?.OnScoreIncrease(scoreChange);
        }
    }

    protected virtual void OnMinigameDone() => Catapult?.OnMinigameFinished();

    protected virtual void OnMinigameCancel(UIHandler handler)
    {
        var thing = CurrentWorldObject;
        OnMinigameDone();
        m_Context.SetState(m_CancelState);
        IfAlive(IfAlive(thing)?.WorldObjectData)?.CompletedActivity = false;
    }

    protected virtual void ShowMinigameUI()
    {
        CancelControl?.Show(false);
        CancelControl?.UIButtonFired += OnMinigameCancel;
        m_TapUIHandler.Load(OnTapUILoaded);
        m_HighscoreCounterUIHandler.Load(OnHighscoreCounterUILoaded);
    }

    protected virtual void CleanUpMinigame()
    {
        CancelControl?.UIButtonFired -= OnMinigameCancel;
        m_TapUIHandler.Control?.UIButtonFired -= OnTap;
    }

    protected virtual void OnTap(UIHandler handler)
    {
        m_HintTimer.Start();
        TriggerAll(m_TriggerOnTap);
    }

    protected virtual void OnTapUILoaded(UIHandler handler)
    {
        if (!IsOn || m_TapUIHandler.Control is not { } tap)
        {
            return;
        }
        // With a hint of its own, the thing needs none from the button.
        tap.SetHintEnabled = string.IsNullOrEmpty(m_TapHintVO);
        tap.Show(false);
        tap.UIButtonFired += OnTap;
    }

    protected virtual void OnHighscoreCounterUILoaded(UIHandler handler)
    {
        if (IsOn)
        {
            m_HighscoreCounterUIHandler.Control?.Show(false);
        }
    }

    [AliveOrNull]
    private static UIHandler CancelControl => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL);

    private static void Say(eVoiceOverData line)
    {
        if (!string.IsNullOrEmpty(line) && line != eVoiceOverData.NONE)
        {
            VOController.PlayVoiceOver(line);
        }
    }

    private void OnHintTimerDone()
    {
        Say(m_TapHintVO);
        m_HintTimer.Start();
    }

    private void OnGameTimerDone()
    {
        m_GameTimer.OnDone = OnGameComplete;
        m_GameTimer.Start(m_AfterGameTime);
        Catapult?.OnMinigameAlmostDone();
    }

    private void OnGameComplete()
    {
        Catapult?.OnMinigameFinished();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
