using Roded.Saving;
using ZARQ.Missions;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>
/// Kestan calls, and the answer leads from the town into a minigame. So this step never ends: when the player comes home, the lesson
/// goes on at the next step, which looks whether the mission was done.
/// </summary>
public sealed class FtuxFirstHeroMissionState : FtuxState
{
    private const string TIMER_KEY = "FtuxFirstHero";
    private const float TIMER_DURATION = 5.5f;
    private const string DARKEN_TIMER_ID = "FirstHeroMissionDarkenTimer";
    private const float DARKEN_TIMER_DELAY = 2.5f;

    // In seconds. A treat that takes longer isn't coming.
    private const float LongestWait = 12;

    // In seconds without a treat or gift before Kestan calls: between a gift and its treat there is a short pause.
    private const float Quiet = 0.5f;

    private bool m_HasCalled;
    private float m_WaitedFor;
    private float m_QuietFor;

    protected override string Task => IsShowing ? eVoiceOverData.FTUX_HEROMISSION_CALL : eVoiceOverData.NONE;

    // A treat or gift from the step before comes first: it fills the picture, and the call would be over by then.
    private static bool IsSomethingToCelebrate => ItemProgressionService.PayoffInProgress(checkTreatReachedMeter: true) || Progression is { TreatsUnderWay: > 0 };

    public override void OnBegin()
    {
        base.OnBegin();
        SaveManager.Existing?.Save(HeroModeService.FTUX_MISSION_COMPLETED, false);
        SetNavigation(false);
        (m_HasCalled, m_WaitedFor, m_QuietFor) = (false, 0, 0);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsRunning && !m_HasCalled)
        {
            m_WaitedFor = ItemProgressionService.IsAnyPayoffPlaying ? 0 : m_WaitedFor + deltaTime;
            m_QuietFor = IsSomethingToCelebrate ? 0 : m_QuietFor + deltaTime;
            if (m_QuietFor > Quiet || m_WaitedFor > LongestWait)
            {
                m_HasCalled = true;
                Call();
            }
        }
    }

    public override void ShowAtOnce()
    {
        if (m_HasCalled)
        {
            ShowCall();
        }
    }

    private void Call()
    {
        if (Locator.Get<UIService>() is { } display)
        {
            display.HideAll(false);
            display.GetUIHandler(eUIHandlerType.MISSION_SLOTS)?.Show(true);
        }
        if (Locator.Get<HeroModeService>() is { } missions)
        {
            missions.TryEnableService(World.HARBOR_VALE);
            missions.TriggerCallToAction();
            missions.OnHeroModeButtonFired += OnCallAnswered;
            AtEnd(() => Locator.Get<HeroModeService>()?.OnHeroModeButtonFired -= OnCallAnswered);
            AllowCall(missions);
        }
        StartTimer(TIMER_KEY, TIMER_DURATION, ShowCall);
        StartTimer(DARKEN_TIMER_ID, DARKEN_TIMER_DELAY, Darken);
    }

    private static void Darken()
    {
        Display(eUIHandlerType.TREAT_COUNTER)?.Hide(false);
        Display(eUIHandlerType.DARKEN_BACKGROUND)?.Show(false);
    }

    // Called when the button has flown to the edge of the picture.
    private void ShowCall()
    {
        if (IsRunning && Locator.Get<HeroModeService>() is { } missions)
        {
            // A celebration may have hidden the button.
            Display(eUIHandlerType.MISSION_SLOTS)?.Show(false);
            PlayHandHint(() => missions.CTAButtonPosition, HINT_TIMER_DURATION, isWorldPosition: false);
            VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_HEROMISSION_CALL);
        }
    }

    private void OnCallAnswered()
    {
        Locator.Get<HeroModeService>()?.OnHeroModeButtonFired -= OnCallAnswered;
        StopHandHintTimer();
        Display(eUIHandlerType.DARKEN_BACKGROUND)?.Hide(false);
        if (GetNextState() is FtuxState next)
        {
            Lesson?.TrySaveAsCurrentStep(next.FtuxStep);
        }
    }
}
