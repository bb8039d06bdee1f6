using ZARQ.Services;
using ZARQ.Utilities;
using Engine.Objects;

namespace ZARQ.NPC;

/// <summary>The pup is on its way to whoever called.</summary>
public sealed class TrackingState : NPCMissionState
{
    private const float DEFAULT_HINT_DURATION = 30;

    private readonly ManualUpdateTimer m_HintTimer = new(DEFAULT_HINT_DURATION) { IsHandlingPauseManager = true };

    public override void OnBegin()
    {
        base.OnBegin();
        if (Panel is { } panel)
        {
            panel.OnIconTapped += OnIconTapped;
            panel.SetActiveIconColorRamp(true);
        }
        Listen();
        m_HintTimer.OnDone = PlayHint;
        PlayHint();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_HintTimer.UpdateTimer(deltaTime);
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        Locator.Get<RadarService>()?.HideRadarPath();
        Panel?.OnIconTapped -= OnIconTapped;
        m_HintTimer.OnDone = null;
        m_HintTimer.Stop();
    }

    protected override void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED)
        {
            GoTo(eNPCMissionStateID.ACCEPT_MISSION);
        }
    }

    private void PlayHint()
    {
        VOController.TryPlayVoiceOver(eVoiceOverData.CHARACTER_MISSION_FOLLOW_DOTS);
        m_HintTimer.Start();
    }

    private void OnIconTapped()
    {
        if (CurrentMissionService?.CurrentMissionData?.MissionData is { IsMissionCancellable: true })
        {
            GoTo(eNPCMissionStateID.CANCEL_TRACKING);
        }
    }
}
