using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.NPC;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>The base of behaviours for residents and the things that they miss. It asks the service how far the mission is.</summary>
public abstract class NPCBaseBehaviour : WorldObjectTouchableBehavior
{
    protected CharacterService m_CharacterService;

    [AliveOrNull]
    protected static NPCMissionService Missions => Locator.Get<NPCMissionService>();

    protected static bool IsNPCMissionAccepted => Missions is { IsMissionAccepted: true };

    protected static bool IsMissionCalling => Missions is { IsMissionCalling: true };

    protected static bool IsNPCMissionBriefed => Missions is { IsMissionBriefedByNPC: true };

    protected static bool IsMissionGoalFound => Missions is { IsMissionGoalFound: true };

    protected static eNPCMissionGoalType GetCurrentNPCMissionGoalType => Missions is { HasMission: true } missions ? missions.CurrentMissionGoal : eNPCMissionGoalType.NONE;

    [AliveOrNull]
    protected NPCController GetCurrentNPCController => CurrentWorldObject?.GetController<NPCController>();

    [AliveOrNull]
    protected NPCMissionGoalController GetMissionGoalController => CurrentWorldObject?.GetController<NPCMissionGoalController>();

    protected eNPCType GetCurrentNPCType => GetCurrentNPCController?.NPCType ?? eNPCType.NONE;

    protected eNPCMissionGoalType GetCurrentMissionGoalType => GetMissionGoalController?.MissionGoalType ?? eNPCMissionGoalType.NONE;

    /// <summary>He asked first.</summary>
    protected bool IsNPCMissionGiver => GetCurrentNPCType is not eNPCType.NONE and var resident && Missions?.CurrentMissionGiver == resident;

    /// <summary>He calls while the pup helps somebody else.</summary>
    protected bool IsNPCMissionCaller => GetCurrentNPCType is not eNPCType.NONE and var resident && Missions?.CallerMissionData?.MissionGiver == resident;

    /// <summary>It is being looked for, and lies where it was lost. It may still stand beside its owner as long as somebody sees it there.</summary>
    protected bool IsMissionGoal
        => GetMissionGoalController is { MissionGoalType: not eNPCMissionGoalType.NONE } thing && Missions is { } missions
            && missions.CurrentMissionGoal == thing.MissionGoalType && missions.CurrentMissionGoalEntityData == thing.AssignedEntityData;

    [AliveOrNull]
    protected AnimationController Moves => CurrentWorldObject?.GetController<AnimationController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_CharacterService = Locator.Get<CharacterService>();
    }

    protected void GoTo(WorldObjectState state)
    {
        if (Alive(state))
        {
            m_Context.SetState(state);
        }
    }

    /// <summary>Lets the pup come. Nothing that it passes takes it along, also when only the sign above was touched.</summary>
    protected void SendPupTo(Vector3 place)
    {
        if (IfAlive(m_CharacterService)?.CurrentCharacter?.TryManualMoveTo(place, isNewTouch: true, isTap: true) == true)
        {
            Locator.Get<SandboxCameraService>()?.Spotlight.Show(CurrentWorldObject, comes: true);
        }
    }

    protected void SetTrigger(string trigger) => Moves?.SetTrigger(trigger);
}
