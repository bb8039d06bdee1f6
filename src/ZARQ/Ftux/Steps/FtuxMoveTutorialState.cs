using Engine.Numbers;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>The hand taps the road until somebody does the same.</summary>
public sealed class FtuxMoveTutorialState : FtuxState
{
    private const string TIMER_ID = "WaitTimer";
    private const float REPEAT_HINT_WAIT_TIMER = 8;

    protected override string Task => eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_HOLD;

    [AliveOrNull]
    private static HandHintUIHandler Hand => Locator.Get<UIService>()?.Hand;

    public override void OnBegin()
    {
        base.OnBegin();
        SetTouches(true);
        if (Hand is { } hand)
        {
            hand.OnTouchDetected += OnTouchDetected;
            AtEnd(() => Hand?.OnTouchDetected -= OnTouchDetected);
            hand.SetTouchDetectorStatus(true);
        }
        VOController.PlayVoiceOverQueuedOnce(eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_HOLD);
        ShowHand();
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Hand?.SetTouchDetectorStatus(false);
        }
    }

    // Points half way between the pup and Kestan's button.
    private void ShowHand()
    {
        if (Locator.Get<WorldObjectService>()?.GetNPCMissionGoal(eNPCMissionGoalType.CALL_PAD) is { } goal && CurrentPup is { } pup)
        {
            var halfWay = Vector3.Lerp(goal.Transform.Position, pup.Transform.Position, 0.5f);
            Hand?.PlayHintAtWorldPosition(WayAhead.IsInPicture(halfWay) ? halfWay : FindWayTo(goal.Transform.Position) ?? halfWay, null);
        }
        StartTimer(TIMER_ID, REPEAT_HINT_WAIT_TIMER, Remind);
    }

    private void Remind()
    {
        ShowHand();
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_HOLD);
    }

    private void OnTouchDetected()
    {
        Locator.Get<WorldObjectService>()?.GetNPC(eNPCType.Kestan)?.WorldObject?.GetController<AnimationController>()?.SetTrigger("Cheer");
        // It may still be waiting for the line before.
        VOController.CancelVO(eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_HOLD);
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_MISSION_HOLD_SUCCESS);
        OnEnd();
    }
}
