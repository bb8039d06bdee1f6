using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>
/// Asks whether the player wants to give the mission up. Without an answer the mission goes on, as no other resident can
/// call during the question.
/// </summary>
public sealed class CancelState : NPCMissionState
{
    private const float PATIENCE = 12;

    private readonly ManualUpdateTimer m_PatienceTimer = new(PATIENCE) { IsHandlingPauseManager = true };
    private string m_CameFrom;

    public CancelState() => Run(m_PatienceTimer, OnCancellingCancelTapped);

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
        m_PatienceTimer.Start(PATIENCE);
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
            BringHome();
        }
    }

    // The timer starts anew, so that no other resident calls at once.
    private void OnCancelTapped()
    {
        if (CurrentMissionService is { } missions)
        {
            missions.CancelCurrentMission(setDataOnly: false);
            missions.StartMissionGenerationTimer(restart: true);
        }
    }

    private void OnCancellingCancelTapped() => CurrentMissionContext?.SetState(m_CameFrom);

    // That state leads the pup back.
    private void BringHome()
    {
        GoTo(eNPCMissionStateID.IN_PROGRESS);
        IfAlive(CurrentMissionContext?.CurrentMachineState as InProgressState)?.BringHome();
    }
}
