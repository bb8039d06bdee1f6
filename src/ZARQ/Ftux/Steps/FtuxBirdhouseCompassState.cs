using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using static ZARQ.Utilities.WorldObjectInteractionGameEvent;

namespace ZARQ.Ftux;

/// <summary>Another bird house has fallen down somewhere.</summary>
public sealed class FtuxBirdhouseCompassState : FtuxCompassState
{
    private bool IsSecond => FtuxStep == eFtuxStep.SECOND_BIRD_HOUSE;

    protected override string Task => !IsShowing ? eVoiceOverData.NONE : IsSecond ? eVoiceOverData.FTUX_BIRDHOUSE_SECOND_COMPASS_HINT : eVoiceOverData.FTUX_BIRDHOUSE_THIRD_COMPASS_HINT;

    public override void OnBegin()
    {
        base.OnBegin();
        if (m_CompassTargets.Count == 0)
        {
            // No bird house is left to be mended.
            OnEnd();
            return;
        }
        if (IsSecond)
        {
            VOController.PlayVoiceOver(eVoiceOverData.FTUX_BIRDHOUSE_SECOND_COMPASS_HINT_02);
        }
    }

    protected override void OnWorldObjectInteractionGameEventReceived(WorldObjectInteractionGameEvent happened)
    {
        var isSecond = IsSecond;
        base.OnWorldObjectInteractionGameEventReceived(happened);
        if (IfAlive(happened.WorldObject)?.HasTag(eWorldObjectTag.BIRD_HOUSE) != true)
        {
            return;
        }
        if (happened.EventType == eEventType.BEGIN)
        {
            if (Display(eUIHandlerType.CANCEL) is { } cancel)
            {
                cancel.Hide(true);
                cancel.Lock();
            }
            VOController.PlayVoiceOver(isSecond ? eVoiceOverData.FTUX_BIRDHOUSE_MISSION_SECOND_FOUND : eVoiceOverData.FTUX_BIRDHOUSE_THIRD_FOUND);
        }
        else if (happened.EventType == eEventType.END && isSecond)
        {
            VOController.PlayVoiceOver(eVoiceOverData.FTUX_BIRDHOUSE_THIRD_COMPASS_HINT);
        }
    }

    protected override void CreateCompassTargets()
    {
        var houses = Locator.Get<WorldObjectService>()?.GetWorldObjectsWithTag(eWorldObjectTag.FTUX_BIRD_HOUSES) ?? [];
        Await([.. houses]);
        foreach (var house in houses)
        {
            if (IfAlive(house) is { WorldObjectData: not { CompletedActivity: true } } && house.GetController<WorldObjectAttachInteractionController>() is { IsInteractionAvailable: true } controller)
            {
                m_CompassTargets.Add(IfAlive(controller.CompassTargetAnchor) ?? house.Transform);
            }
        }
    }

    protected override void ProcessInteractionEnded()
    {
        if (m_EndStateWithUnlockItem)
        {
            HideFtuxUI();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Display(eUIHandlerType.CANCEL)?.Unlock();
        }
    }
}
