using Engine.Objects;
using Roded.FrameHooks;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Ftux;

/// <summary>Xelto has lost his hen, and tells whoever has come.</summary>
public sealed class FtuxXeltoMissionState : FtuxState
{
    private const float END_STATE_DELAY = 1;
    private const string TIMER_ID = "FtuxXeltoMissionStateTimer";

    // In seconds: if Xelto hasn't told his mission by then, the lesson goes on without him.
    private const float Patience = 15;

    private float m_Waited;
    private bool m_IsTold;

    [AliveOrNull]
    private static NPCController Xelto => Locator.Get<WorldObjectService>()?.GetNPC(eNPCType.XELTO);

    public override void OnBegin()
    {
        base.OnBegin();
        (m_Waited, m_IsTold) = (0, false);
        SetTouches(false);
        Hear<NPCMissionGameEvent>(OnMissionEvent);
        Xelto?.MissionBriefingVOOverride = eVoiceOverData.FTUX_XELTO_MISSION_INTRO;
        if (Locator.Get<NPCMissionService>() is { } missions)
        {
            missions.GenerateMissionForNpc(eNPCType.XELTO);
            missions.StartMissionGenerationTimer(restart: false);
        }
        // The town has only just come back, and switches touches on.
        DelayCall.ByOneFrame(() =>
        {
            if (Alive(this) && IsRunning)
            {
                SetTouches(false);
                Locator.Get<NPCMissionService>()?.TryAutoStartCurrentMission();
            }
        });
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_Waited += deltaTime;
        if (IsRunning && !m_IsTold && m_Waited > Patience)
        {
            OnEnd();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            Xelto?.MissionBriefingVOOverride = eVoiceOverData.NONE;
        }
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_DONE)
        {
            m_IsTold = true;
            GetFtuxController<FtuxController>()?.TakeButtonAway(eUIHandlerType.WORLD_MAP);
            StartTimer(TIMER_ID, END_STATE_DELAY, OnEnd);
        }
    }
}
