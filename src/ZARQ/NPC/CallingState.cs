using ZARQ.Ftux;
using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>Somebody waves, until a pup comes.</summary>
public sealed class CallingState : NPCMissionState
{
    public override void OnBegin()
    {
        base.OnBegin();
        if (CurrentMissionService is { } missions)
        {
            NPCMissionGameEvent.SendEvent(NPCMissionGameEvent.eGameEventType.CONTEXT_CALLING_STATE_STARTED, missions.CurrentMissionGiver, missions.CurrentMissionGoal);
        }
        // Whoever heard it may have led on already.
        if (IsRunning)
        {
            ShowIcon(CurrentMissionService?.CurrentMissionGiver ?? eNPCType.NONE, eNPCMissionGoalType.NONE);
            Listen();
        }
    }

    // Who touches the face is led there.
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
