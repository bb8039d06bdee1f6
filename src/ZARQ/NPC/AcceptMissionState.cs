using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>The resident tells what is wrong.</summary>
public sealed class AcceptMissionState : NPCMissionState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Panel?.HidePanel();
        Listen();
        Locator.Get<UIService>()?.HideAll(false);
        CurrentMissionService?.CurrentMissionData?.ActivateMission();
        VOController.SetVOTypeEnabled(eVOType.PICK_UP_ITEM_INTRO_CTA, false);
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Locator.Get<UIService>()?.ShowDefaults(false);
        }
    }

    protected override void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_DONE)
        {
            GoTo(eNPCMissionStateID.IN_PROGRESS);
        }
    }
}
