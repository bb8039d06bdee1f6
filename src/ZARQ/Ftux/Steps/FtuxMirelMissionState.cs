using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>The pup drives by itself to the salon, where Mirel asks for help.</summary>
public sealed class FtuxMirelMissionState : FtuxState
{
    private const int DORVO_UNLOCKED_INDEX = 2;
    private const int LIRRA_UNLOCKED_INDEX = 0;

    [Authored]
    private AreaBounds m_StartAutoMoveAreaBounds = new();

    [Authored]
    private Transform m_MoveToMirelDestination;

    [Authored]
    private Transform m_MirelHandHintAnchor;

    // In seconds.
    private const float LongestMove = 9;

    private Character m_MovingPup;
    private float m_MovingSeconds;
    private float m_BusySeconds;
    private SandboxAreaService m_SandboxAreaService;
    private bool m_HasAutoMoveStarted;
    private bool m_AreMudRampsDisabled;

    protected override string Task => FindGoal() is null ? eVoiceOverData.NONE : eVoiceOverData.FTUX_CALLPAD_MISSION_HINT_DOT;

    protected override Vector3? GoesTo => base.GoesTo ?? FindGoal();

    [AliveOrNull]
    public Transform LirraLoadAnchor => IfAlive(m_MoveToMirelDestination);

    [AliveOrNull]
    private static NPCController Mirel => Locator.Get<WorldObjectService>()?.GetNPC(eNPCType.MIREL);

    public override void InitializeGameToThisState()
    {
        base.InitializeGameToThisState();
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.OverrideSerializedData(CharacterName.LIRRA, m_MoveToMirelDestination.Position, m_MoveToMirelDestination.Euler);
            pups.InitialCurrentCharacterName = CharacterName.LIRRA;
        }
        UnlockPrizeLevel(DORVO_UNLOCKED_INDEX, LIRRA_UNLOCKED_INDEX);
        GetFtuxController<FtuxController>()?.PetSalonToResidentialStreetBarricades?.SetActive(true);
        GetFtuxController<FtuxController>()?.PetSalonToBeachBarricades?.SetActive(true);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        m_HasAutoMoveStarted = m_AreMudRampsDisabled = false;
        m_SandboxAreaService = Locator.Get<SandboxAreaService>();
        PlayHandHint(FindWay, HINT_TIMER_DURATION);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (!m_HasAutoMoveStarted && CurrentPup is { } pup && pup.CurrentStateID == eCharacterStateID.IDLE && m_StartAutoMoveAreaBounds.IsWithinArea(pup.Transform.Position)
            && IfAlive(m_SandboxAreaService) is { IsMergingNavigation: false } areas && Alive(areas.GetSandboxAreaHandler(Location.PetSalon)))
        {
            StartAutoMove(pup);
        }
        if (!m_HasAutoMoveStarted && CurrentPup is { } busy)
        {
            // The soap may have taken the pup to a thing that waits for a touch, and things don't answer now.
            m_BusySeconds = busy.CurrentStateID == eCharacterStateID.IDLE ? 0 : m_BusySeconds + deltaTime;
            if (m_BusySeconds > LongestMove)
            {
                m_BusySeconds = 0;
                busy.ForceSetIdle();
            }
        }
        if (Alive(m_MovingPup) && (m_MovingSeconds += deltaTime) > LongestMove)
        {
            // Something has held the pup up: the hand leads it on from here.
            OnArrived();
        }
        if (!m_AreMudRampsDisabled)
        {
            DisableMudRamps();
        }
    }

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        if (m_HasAutoMoveStarted && !Alive(m_MovingPup) && FindGoal() is null)
        {
            VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_MIREL_TAP_ON_MISSION_HINT);
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp && Mirel is { } mirel)
        {
            mirel.MissionBriefingVOOverride = eVoiceOverData.NONE;
        }
    }

    private Vector3? FindWay() => m_HasAutoMoveStarted ? null : FindWayTo(m_StartAutoMoveAreaBounds.AreaCenter?.Position ?? m_MoveToMirelDestination.Position);

    private void ShowMirel()
    {
        SetNavigation(false);
        Allow(Mirel);
        PlayHandHint(m_MirelHandHintAnchor, HINT_TIMER_DURATION, isWorldPosition: true);
    }

    private static Vector3? FindGoal()
        => Locator.Get<NPCMissionService>() is { IsMissionBriefedByNPC: true, IsMissionGoalFound: false, CurrentMissionGoalEntityData: { } goal } ? goal.WorldPosition : null;

    private Vector3? FindWayToGoal() => FindGoal() is { } goal ? FindWayTo(goal) : null;

    private void StartAutoMove(Character pup)
    {
        m_HasAutoMoveStarted = true;
        StopHandHintTimer();
        SetTouches(false);
        SetNavigation(false);
        LetBegin(Mirel?.WorldObject);
        Mirel?.MissionBriefingVOOverride = eVoiceOverData.FTUX_MIREL_MISSION_INTRO;
        pup.CharacterContext?.SetState(eCharacterStateID.IDLE);
        (m_MovingPup, m_MovingSeconds) = (pup, 0);
        pup.GetCharacterController<NavigationController>()?.OnMovementDone += OnArrived;
        AtEnd(ForgetMovingPup);
        pup.TryManualMoveTo(m_MoveToMirelDestination.Position, isNewTouch: true, isTap: true);
    }

    private void OnArrived()
    {
        ForgetMovingPup();
        SetTouches(true);
        Locator.Get<NPCMissionService>()?.GenerateMissionForNpc(eNPCType.MIREL);
        SetNavigation(true);
        LeadTo(m_MirelHandHintAnchor, ShowMirel);
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_MIREL_TAP_ON_MISSION_HINT);
        DisableMudRamps();
        Hear<NPCMissionGameEvent>(OnMissionEvent);
    }

    private void OnMissionEvent(NPCMissionGameEvent mission)
    {
        var lesson = IfAlive(GetFtuxController<FtuxController>());
        switch (mission.GameEventType)
        {
            case NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_STARTED:
                StopLeading();
                AllowAll();
                IfAlive(lesson)?.PetSalonToBridgeBarricades?.SetActive(true);
                SetNavigation(true);
                break;
            case NPCMissionGameEvent.eGameEventType.MISSION_BRIEFING_DONE:
                VOController.TryPlayVoiceOver(eVoiceOverData.CHARACTER_MISSION_FOLLOW_DOTS);
                PlayHandHint(FindWayToGoal, HINT_TIMER_DURATION);
                break;
            case NPCMissionGameEvent.eGameEventType.PAYOFF_STARTED:
                IfAlive(lesson)?.OpenRoads();
                break;
            case NPCMissionGameEvent.eGameEventType.TREAT_GIVEN:
                OnEnd();
                break;
        }
    }

    private void DisableMudRamps()
    {
        foreach (var ramp in Locator.Get<WorldObjectService>()?.GetWorldObjectsWithTag(eWorldObjectTag.PET_SALON_MUD_RAMP) ?? [])
        {
            IfAlive(ramp)?.SetObjectActive(false);
            m_AreMudRampsDisabled = true;
        }
    }

    private void ForgetMovingPup()
    {
        IfAlive(m_MovingPup)?.GetCharacterController<NavigationController>()?.OnMovementDone -= OnArrived;
        m_MovingPup = null;
    }
}
