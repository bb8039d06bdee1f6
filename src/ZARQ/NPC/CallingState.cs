using ZARQ.Ftux;
using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>A resident waves until a pup comes.</summary>
public sealed class CallingState : NPCMissionState
{
    public override void OnBegin()
    {
        base.OnBegin();
        if (CurrentMissionService is { } missions)
        {
            NPCMissionGameEvent.SendEvent(NPCMissionGameEvent.eGameEventType.CONTEXT_CALLING_STATE_STARTED, missions.CurrentMissionGiver, missions.CurrentMissionGoal);
        }
        // A handler may have changed the state already.
        if (IsRunning)
        {
            ShowIcon(CurrentMissionService?.CurrentMissionGiver ?? eNPCType.NONE, eNPCMissionGoalType.NONE);
            Listen();
        }
    }

    // A tap on the resident's face leads the pup to the resident.
    protected override void OnIconTapped() => GoTo(eNPCMissionStateID.TRACKING);

    protected override void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED)
        {
            if (Lessons.AreOver)
            {
                CurrentMissionService?.StartMissionGenerationTimer(restart: true);
            }
            GoTo(eNPCMissionStateID.ACCEPT_MISSION);
        }
    }
}
