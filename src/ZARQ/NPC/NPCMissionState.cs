using Engine.Objects;
using ZARQ.Services;
using ZARQ.StateMachines;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.NPC;

/// <summary>The base of all states of a mission.</summary>
public abstract class NPCMissionState : MachineState
{
    /// <summary>The name of an <see cref="eNPCMissionStateID"/>.</summary>
    [Authored]
    protected string m_CharacterStateID = "";

    [AliveOrNull]
    protected NPCMissionContext CurrentMissionContext => IfAlive(m_MachineContext) as NPCMissionContext;

    [AliveOrNull]
    protected NPCMissionService CurrentMissionService => CurrentMissionContext?.MissionService;

    [AliveOrNull]
    protected static NPCMissionUIHandler Panel => Locator.Get<UIService>()?.GetUIHandler<NPCMissionUIHandler>();

    public override void Initialize(MachineContext machineContext)
    {
        base.Initialize(machineContext);
        StateId = m_CharacterStateID;
    }

    public override void OnEnd()
    {
        base.OnEnd();
        ProcessStateEnded(isCleanUp: false);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        ProcessStateEnded(isCleanUp: false);
    }

    public override void Dispose()
    {
        base.Dispose();
        if (IsRunning)
        {
            ProcessStateEnded(isCleanUp: true);
            IsRunning = false;
        }
    }

    /// <param name="isCleanUp">The town is closing, and nobody looks any more.</param>
    protected virtual void ProcessStateEnded(bool isCleanUp)
    {
    }

    protected void Listen() => Hear<NPCMissionGameEvent>(OnMissionEvent);

    /// <summary>Shows the resident or the missing thing at the edge of the screen.</summary>
    protected void ShowIcon(eNPCType npcType, eNPCMissionGoalType goalType)
    {
        if (Panel is { } panel)
        {
            panel.ChangeCharacterSprite(npcType, goalType);
            panel.ShowPanel();
            ListenToIcon();
        }
    }

    protected void ListenToIcon()
    {
        Panel?.OnIconTapped += OnIconTapped;
        AtEnd(() => Panel?.OnIconTapped -= OnIconTapped);
    }

    protected virtual void OnIconTapped()
    {
    }

    /// <summary>Asks whether to give the mission up, if it can be given up at all.</summary>
    protected void AskWhetherToGiveUp(eNPCMissionStateID state)
    {
        if (CurrentMissionService?.CurrentMissionData?.MissionData is { IsMissionCancellable: true })
        {
            GoTo(state);
        }
    }

    protected virtual void OnMissionEvent(NPCMissionGameEvent mission)
    {
    }

    protected void GoTo(eNPCMissionStateID state) => CurrentMissionContext?.SetState(state);

    protected bool IsGoalTapped(NPCMissionGameEvent mission)
        => mission.GameEventType == NPCMissionGameEvent.eGameEventType.NPC_TAPPED && mission.MissionGoalType == CurrentMissionService?.CurrentMissionGoal;
}
