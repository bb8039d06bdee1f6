using Engine.Objects;
using ZARQ.Characters;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using eEventType = ZARQ.Utilities.WorldObjectInteractionGameEvent.eEventType;

namespace ZARQ.Ftux;

/// <summary>The seat of a bench lies somewhere else. The pup takes it along and puts it where it belongs.</summary>
public sealed class FtuxFirstBrokenBenchState : FtuxState
{
    private const int BENCH_INDEX = 2;
    private const string BENCH_PRIZE_ID = "bc0bbd48-5bc8-441b-a9be-407ce1317963";
    private const int FIRST_BENCH_SCORE = 1;
    private const string UI_ICON_SPRITE = "Minigame_Bench";

    [Authored]
    private bool m_ShowFtuxUI = true;

    // Pups put back what they carry when they leave their vehicle, as in the gardens.
    private bool m_IsSeatLost;

    private bool IsPupCarrying => CurrentPup?.GetCharacterController<BasePickupController>()?.PickupTarget is { };

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        InitializeCharacterToLockedItemLocation(BENCH_PRIZE_ID);
        UnlockPrizeLevel(BENCH_INDEX, -2);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        if (GetWorldObjectwithTag(eWorldObjectTag.FTUX_FIRST_BROKEN_BENCH_BOTTOM) is not { } bench || bench.GetController<RepairController>() is not { IsBroken: true })
        {
            // Whole already: whoever comes back here has done it.
            OnEnd();
            return;
        }
        CurrentPup?.CharacterProperties.CanDropItemOnTouch = false;
        if (m_ShowFtuxUI)
        {
            ShowFtuxUI(UI_ICON_SPRITE);
        }
        GameEventDispatcher.AddEventHandler<WorldObjectInteractionGameEvent>(OnInteraction);
        if (GetWorldObjectwithTag(eWorldObjectTag.FTUX_FIRST_BROKEN_BENCH_TOP) is { } seat)
        {
            LetBegin(seat, bench);
            VOController.PlayVoiceOver(eVoiceOverData.FTUX_BROKENBENCH_INTRO);
            LeadTo(seat.Transform, () => ShowSeat(seat));
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (m_IsSeatLost && !IsPupCarrying && GetWorldObjectwithTag(eWorldObjectTag.FTUX_FIRST_BROKEN_BENCH_TOP) is { } seat)
        {
            m_IsSeatLost = false;
            AllowAll();
            StopHandHintTimer();
            SetNavigation(true);
            LeadTo(seat.Transform, () => ShowSeat(seat));
        }
    }

    protected override void OnUIHandlerLoaded(UIHandler handler)
    {
        base.OnUIHandlerLoaded(handler);
        if (m_ShowFtuxUI)
        {
            ShowFtuxUI(UI_ICON_SPRITE);
        }
    }

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        if (!IsPupCarrying)
        {
            VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_BROKENBENCH_HINT_TAP);
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        if (!isCleanUp)
        {
            HideFtuxUI();
            CurrentPup?.CharacterProperties.CanDropItemOnTouch = true;
        }
        base.ProcessStateEnded(isCleanUp);
        GameEventDispatcher.RemoveEventHandler<WorldObjectInteractionGameEvent>(OnInteraction);
    }

    private void ShowSeat(WorldObject seat)
    {
        if (IsRunning && Alive(seat) && !IsPupCarrying)
        {
            SetNavigation(false);
            Allow(seat);
            VOController.PlayVoiceOverQueuedOnce(eVoiceOverData.FTUX_BROKENBENCH_HINT_TAP);
            PlayHandHint(seat, HINT_TIMER_DURATION);
        }
    }

    private void OnInteraction(WorldObjectInteractionGameEvent happened)
    {
        if (!Alive(happened.WorldObject))
        {
            return;
        }
        if (happened.EventType == eEventType.DROP && happened.WorldObject.HasTag(eWorldObjectTag.BROKE_BENCH_TOP))
        {
            m_IsSeatLost = true;
        }
        else if (happened.EventType == eEventType.PICKED_UP && happened.WorldObject.HasTag(eWorldObjectTag.BROKE_BENCH_TOP) && GetWorldObjectwithTag(eWorldObjectTag.FTUX_FIRST_BROKEN_BENCH_BOTTOM) is { } bench)
        {
            m_IsSeatLost = false;
            AllowAll();
            StopHandHintTimer();
            SetNavigation(true);
            VOController.PlayVoiceOver(eVoiceOverData.FTUX_BROKENBENCH_HINT_TAP_BROKEN);
            LeadTo(bench.Transform, () =>
            {
                SetNavigation(false);
                Allow(bench);
                PlayHandHint(bench, HINT_TIMER_DURATION);
            });
        }
        else if (happened.EventType == eEventType.REPAIRED && happened.WorldObject.HasTag(eWorldObjectTag.BROKE_BENCH_BOTTOM))
        {
            if (m_ShowFtuxUI)
            {
                UpdateFtuxUIScore(FIRST_BENCH_SCORE);
                VOController.PlayVoiceOver(eVoiceOverData.FTUX_BROKENBENCH_CAMERA_MOVEMENT);
            }
            OnEnd();
        }
    }
}
