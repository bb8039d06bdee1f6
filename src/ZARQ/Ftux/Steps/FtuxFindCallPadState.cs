using Engine.Numbers;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>The pup drives along the dots to Kestan's button, and gets its first treat for it.</summary>
public sealed class FtuxFindCallPadState : FtuxState
{
    private const string END_STATE_DELAY_TIMER_ID = "FindCallPadEndStateDelayTimer";

    [Authored]
    private AreaBounds m_VOHintAreaBounds = new();

    private bool m_IsTreatGiven;

    protected override string Task => GoesTo is null ? eVoiceOverData.NONE : eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_DOT;

    protected override Vector3? GoesTo
        => Locator.Get<NPCMissionService>() is { IsMissionBriefedByNPC: true, IsMissionGoalFound: false } ? CallPad?.Transform.Position : null;

    [AliveOrNull]
    private static WorldObject CallPad => Locator.Get<WorldObjectService>()?.GetNPCMissionGoal(eNPCMissionGoalType.CALL_PAD)?.WorldObject;

    public override void OnBegin()
    {
        base.OnBegin();
        m_IsTreatGiven = false;
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        Progression?.DoubleTreatRadius = true;
        PlayHandHint(FindWay, HINT_TIMER_DURATION);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (CurrentPup is { } pup)
        {
            m_VOHintAreaBounds.TryPlayVO(pup.Transform.Position);
        }
        // The pup may have found the button before this step began, or have got another mission: then the lesson goes on, too.
        if (IsRunning && !m_IsTreatGiven && Locator.Get<NPCMissionService>() is not { CurrentMissionGiver: eNPCType.Kestan })
        {
            OnTreatGiven();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Progression?.DoubleTreatRadius = false;
            Display(eUIHandlerType.DARKEN_BACKGROUND)?.Unlock();
            Display(eUIHandlerType.DARKEN_BACKGROUND)?.Hide(false);
            if (Display(eUIHandlerType.TREAT_COUNTER) is TreatCounterUIHandler meter)
            {
                meter.StopGiftBoxWiggle();
                meter.Unlock();
                if (m_IsTreatGiven)
                {
                    // From now on the meter hides by itself again.
                    meter.Show(false);
                }
            }
        }
    }

    // The bubble above the button, as soon as it is in the picture: Kestan says that it is to be tapped.
    private Vector3? FindWay()
        => GoesTo is not { } pad || FindWayTo(pad) is not { } way ? null
            : CallPad?.GetController<MissionCalloutUIController>()?.Transform.Position is { } bubble && WayAhead.IsInPicture(bubble, WayAhead.EdgeForGoals) ? bubble : way;

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        switch (mission.GameEventType)
        {
            case NPCMissionGameEvent.eGameEventType.PAYOFF_STARTED:
                VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_MISSION_REWARD);
                break;
            case NPCMissionGameEvent.eGameEventType.TREAT_GIVEN:
                OnTreatGiven();
                break;
        }
    }

    private void OnTreatGiven()
    {
        m_IsTreatGiven = true;
        ShowMeter();
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_10TREATS_INTRO_01);
        StartTimer(END_STATE_DELAY_TIMER_ID, VOController.GetClipLength(eVoiceOverData.FTUX_10TREATS_INTRO_01), OnEnd);
    }

    private static void ShowMeter()
    {
        if (Display(eUIHandlerType.DARKEN_BACKGROUND) is { } dark)
        {
            dark.Unlock();
            dark.Show(false);
            dark.Lock();
        }
        if (Display(eUIHandlerType.TREAT_COUNTER) is TreatCounterUIHandler meter)
        {
            meter.Unlock();
            meter.Show(false);
            meter.PlayGiftBoxWiggle();
            // Somebody speaks of the meter, so that it stays while all else is dark.
            meter.Lock();
        }
    }
}
