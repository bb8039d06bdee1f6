using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Goes on to the state for calling, for being found or for thanks when the resident's mission has come that far.</summary>
public sealed class NPCIdleBehaviour : NPCBaseBehaviour
{
    [Authored]
    private bool m_AnimateOnActivate = true;

    [Authored]
    private WorldObjectState m_MissionGiverCalloutState;

    /// <summary>The state of a thing that is being looked for.</summary>
    [Authored]
    private WorldObjectState m_MissionGoalState;

    [Authored]
    private WorldObjectState m_CompleteMissionState;

    private bool m_IsPlayingMissionGiverEffects;

    private bool IsCalling => IsNPCMissionCaller || (IsNPCMissionGiver && (IsMissionCalling || Missions.IsMissionTracked) && !IsNPCMissionBriefed);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsPlayingMissionGiverEffects = false;
        if (m_AnimateOnActivate)
        {
            SetTrigger("Idle");
        }
        Hear<NPCMissionGameEvent>(OnMissionEvent);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        UpdateMissionGiverEffects();
        TryChangeState();
    }

    private void UpdateMissionGiverEffects()
    {
        if (IsCalling == m_IsPlayingMissionGiverEffects || GetCurrentNPCController is not { } resident)
        {
            return;
        }
        m_IsPlayingMissionGiverEffects = !m_IsPlayingMissionGiverEffects;
        if (m_IsPlayingMissionGiverEffects)
        {
            resident.MissionGiverIdleParticle?.Play();
        }
        else
        {
            resident.MissionGiverIdleParticle?.Stop();
        }
        resident.SetNPCIndicatorStatus(m_IsPlayingMissionGiverEffects);
    }

    private void TryChangeState()
    {
        if (!IsOnSameState)
        {
            return;
        }
        var previous = m_Context.PreviousState;
        if (IsCalling && Alive(m_MissionGiverCalloutState))
        {
            UpdateMissionGiverEffects();
            GoTo(m_MissionGiverCalloutState);
        }
        if (IsMissionGoal && IsNPCMissionBriefed)
        {
            GoTo(m_MissionGoalState);
        }
        if (IsNPCMissionGiver && IsMissionGoalFound && previous != m_CompleteMissionState)
        {
            GoTo(m_CompleteMissionState);
        }
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        if (mission.GameEventType == NPCMissionGameEvent.eGameEventType.CONTEXT_CALLING_STATE_STARTED)
        {
            TryChangeState();
        }
    }
}
