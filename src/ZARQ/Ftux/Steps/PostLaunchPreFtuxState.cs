using Engine.Numbers;
using Engine.Objects;
using ZARQ.GameScene;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Worlds;
using static ZARQ.Utilities.FtuxGameEvent;

namespace ZARQ.Ftux;

/// <summary>Waits for a good moment: at the start of the game, after a mission, or when the pup comes near the gate by itself.</summary>
public sealed class PostLaunchPreFtuxState : FtuxState
{
    public const float DEFAULT_START_FTUX_WAIT_TIME = 2;
    public const float AT_LAUNCH_START_FTUX_WAIT_TIME = 2.5f;

    [Authored, Needed]
    private Transform m_DinoGateRadiusCenter;

    [Authored]
    private float m_DinoGateRadius = 50;

    [Authored]
    private eEntryPointType m_HarborvaleFtuxEntry = eEntryPointType.SAUR_VALE_HARBOR_VALE_FTUX;

    [Authored]
    private eEntryPointType m_HeroMissionEntry = eEntryPointType.SAUR_VALE_HERO_MISSION;

    [Authored]
    private eEntryPointType m_ExplorationFtuxEntry = eEntryPointType.SAUR_VALE_EXPLORATION;

    private readonly ManualUpdateTimer m_StartFtuxDelayTimer = new(DEFAULT_START_FTUX_WAIT_TIME) { IsHandlingPauseManager = true };
    private bool m_TryEndState;
    private eEntryPointType m_EntryPointType;
    private float m_StartFtuxWaitTime = DEFAULT_START_FTUX_WAIT_TIME;

    private bool IsTownIdle => Lesson?.FtuxService?.SandboxSceneView is { } town && town.IsInIdleSandboxMode(town.GetDefaultIdleCheckData());

    public override void OnBegin()
    {
        base.OnBegin();
        m_StartFtuxDelayTimer.OnDone = OnStartFtuxDelayTimerDone;
        m_TryEndState = CanStartFtux(isAtBegin: true);
        m_StartFtuxWaitTime = m_TryEndState ? AT_LAUNCH_START_FTUX_WAIT_TIME : DEFAULT_START_FTUX_WAIT_TIME;
        Locator.Get<SandboxTeleportService>()?.OnTeleportStarted += OnTeleportStarted;
        AtEnd(() => Locator.Get<SandboxTeleportService>()?.OnTeleportStarted -= OnTeleportStarted);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (Lesson is not { IsFtuxDone: false })
        {
            return;
        }
        if (Locator.Get<SandboxAreaService>()?.CurrentWorldType == World.SAUR_VALE)
        {
            // The player has found the valley on the map.
            LeaveOut();
            return;
        }
        if (!m_TryEndState && CanStartFtux(isAtBegin: false))
        {
            (m_TryEndState, m_StartFtuxWaitTime) = (true, DEFAULT_START_FTUX_WAIT_TIME);
        }
        if (m_TryEndState && m_StartFtuxDelayTimer is not { IsStarted: true, IsDone: false } && IsTownIdle)
        {
            m_StartFtuxDelayTimer.Start(m_StartFtuxWaitTime);
        }
        m_StartFtuxDelayTimer.UpdateTimer(deltaTime);
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        m_StartFtuxDelayTimer.Stop();
    }

    private bool CanStartFtux(bool isAtBegin)
    {
        if (Locator.Get<SandboxAreaService>() is { } areas && !areas.IsLocationDownloaded(Location.Saurvale_Swamp))
        {
            // The gate leads nowhere yet, and in this lesson nothing else answers.
            return false;
        }
        if (isAtBegin && !FtuxService.FtuxCompletedThisSession.Contains(eFtuxType.HARBOR_VALE))
        {
            m_EntryPointType = m_HarborvaleFtuxEntry;
            return true;
        }
        if (isAtBegin && (HeroModeService.IsMissionPayoffPending || Locator.Get<HeroModeService>() is { IsInPayoff: true }))
        {
            m_EntryPointType = m_HeroMissionEntry;
            return true;
        }
        if (CurrentPup is not { } pup || Vector3.DistanceSquared(pup.Transform.Position, m_DinoGateRadiusCenter.Position) > m_DinoGateRadius * m_DinoGateRadius)
        {
            return false;
        }
        m_EntryPointType = m_ExplorationFtuxEntry;
        return true;
    }

    private void OnStartFtuxDelayTimerDone()
    {
        if (!IsTownIdle || !Alive(GetFtuxController<PostLaunchFtuxController>()?.KestanAssetVisual))
        {
            m_StartFtuxWaitTime = DEFAULT_START_FTUX_WAIT_TIME;
            m_StartFtuxDelayTimer.Start(m_StartFtuxWaitTime);
            return;
        }
        IfAlive(Display(eUIHandlerType.WORLD_MAP) as WorldMapUIHandler)?.GoToWorldMapOnButtonFired = false;
        SetNavigation(false);
        CurrentPup?.ForceSetIdle();
        Locator.Get<UIService>()?.HideAll(false);
        if (Display(eUIHandlerType.CHARACTER_TRAY) is { } tray)
        {
            tray.Hide(false);
            tray.Lock();
        }
        Locator.Get<NPCMissionService>()?.DisableService();
        Locator.Get<HeroModeService>()?.DisableService();
        SendEvent(eEventType.FTUX_STARTED, eFtuxType.SAUR_VALE, m_EntryPointType);
        OnEnd();
    }

    private void OnTeleportStarted(SandboxTeleportData journey)
    {
        if (GameConstants.GetWorld(journey.DestinationLocationID) == World.SAUR_VALE)
        {
            LeaveOut();
        }
    }

    // A player who has found the valley needs no lesson that leads there.
    private void LeaveOut()
    {
        Locator.Get<SandboxTeleportService>()?.OnTeleportStarted -= OnTeleportStarted;
        if (GetFtuxController<PostLaunchFtuxController>() is { } lesson)
        {
            lesson.SkipFtuxReason = eEntryPointType.MAP;
            lesson.SkipFtux();
            lesson.TryCompleteFtux();
        }
    }
}
