using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>Asks whether the pup wants to give up.</summary>
public sealed class CancelState : NPCMissionState
{
    private string m_CameFrom;

    public override void OnBegin()
    {
        base.OnBegin();
        m_CameFrom = CurrentMissionContext?.PreviousStateId;
        if (Panel is { } panel)
        {
            panel.SetActiveIconColorRamp(false);
            panel.ShowCancelStateVisual();
            panel.OnCancelTapped += OnCancelTapped;
            panel.OnCancellingCancelTapped += OnCancellingCancelTapped;
        }
        Listen();
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (Panel is { } panel)
        {
            panel.HideCancelStateVisual();
            panel.OnCancelTapped -= OnCancelTapped;
            panel.OnCancellingCancelTapped -= OnCancellingCancelTapped;
        }
    }

    protected override void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED)
        {
            GoTo(eNPCMissionStateID.ACCEPT_MISSION);
        }
        else if (IsGoalTapped(mission))
        {
            GoTo(eNPCMissionStateID.COMPLETE_SEARCH);
        }
    }

    // Nobody asks again at once.
    private void OnCancelTapped()
    {
        if (CurrentMissionService is { } missions)
        {
            missions.CancelCurrentMission(setDataOnly: false);
            missions.StartMissionGenerationTimer(restart: true);
        }
    }

    private void OnCancellingCancelTapped() => CurrentMissionContext?.SetState(m_CameFrom);
}
