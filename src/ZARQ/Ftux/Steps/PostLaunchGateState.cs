using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;
using ZARQ.Zones;
using static ZARQ.Utilities.WorldObjectInteractionGameEvent;

namespace ZARQ.Ftux;

/// <summary>Kestan stands by the gate to the valley. Touched, it leads there.</summary>
public sealed class PostLaunchGateState : FtuxState
{
    private const float HAND_HINT_DELAY_TIME = 4.5f;
    private const float HAND_HINT_REPEAT_WAIT_TIME = 8.5f;
    private const float AUTO_END_STATE_WAIT_TIME = 25;

    [Authored, Needed]
    private CameraZone m_ApproachingCameraZone;

    [Authored]
    private eWorldObjectTag m_GateTag = eWorldObjectTag.DINO_GATE;

    [Authored]
    private List<Location> m_LocationsToLoad = [Location.Saurvale_Hub, Location.Saurvale_Swamp, Location.Saurvale_Volcano, Location.Saurvale_Waterfall];

    private readonly ManualUpdateTimer m_HandHintDelayTimer = new(HAND_HINT_DELAY_TIME);
    private readonly ManualUpdateTimer m_AutoEndStateTimer = new(AUTO_END_STATE_WAIT_TIME);
    private bool m_AddToAllowableTouchesAfterTray;

    public PostLaunchGateState()
    {
        Run(m_HandHintDelayTimer, () => PlayHandHint(Gate, HAND_HINT_REPEAT_WAIT_TIME));
        Run(m_AutoEndStateTimer, TouchGate);
    }

    [AliveOrNull]
    private WorldObject Gate => GetWorldObjectwithTag(m_GateTag);

    [AliveOrNull]
    private SceneObject Kestan => GetFtuxController<PostLaunchFtuxController>()?.KestanAssetVisual;

    private static bool IsTrayOpen => FlowManager.Existing?.CurrentView?.Key == FlowConstants.FlowScenes.CHARACTER_TRAY;

    public override void OnBegin()
    {
        base.OnBegin();
        m_AddToAllowableTouchesAfterTray = false;
        m_ApproachingCameraZone.Initialize();
        m_ApproachingCameraZone.SetEnabled(true);
        AtEnd(() => IfAlive(m_ApproachingCameraZone)?.SetEnabled(false));
        Kestan?.SetActive(true);
        Locator.Get<UIService>()?.HideAll(false);
        Allow(Gate);
        Hear<WorldObjectInteractionGameEvent>(OnInteraction);
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_SAURVALE_GATE_TAP_SEQUENCE);
        m_HandHintDelayTimer.Start();
        m_AutoEndStateTimer.Start();
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsTrayOpen != m_AddToAllowableTouchesAfterTray)
        {
            m_AddToAllowableTouchesAfterTray = !m_AddToAllowableTouchesAfterTray;
            AllowAll();
            if (!m_AddToAllowableTouchesAfterTray)
            {
                Allow(Gate);
            }
        }
    }

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_SAURVALE_TAP_GATE);
    }

    // The timer starts anew, so that the gate is touched again if it doesn't open.
    private void TouchGate()
    {
        m_AutoEndStateTimer.Start();
        Gate?.WorldObjectTouchReceiver?.FakeTap();
    }

    private void OnInteraction(WorldObjectInteractionGameEvent happened)
    {
        // Some gates send MOVE_TO when a pup sets off to them, others BEGIN when they open.
        if (happened.EventType is not (eEventType.MOVE_TO or eEventType.BEGIN) || IfAlive(happened.WorldObject)?.HasTag(m_GateTag) != true)
        {
            return;
        }
        StopHandHintTimer();
        m_HandHintDelayTimer.Stop();
        // The valley may have to be downloaded first, and a parent may say no.
        m_AutoEndStateTimer.Start();
        Kestan?.GetComponentInChildren<Animator>()?.SetTrigger(PostLaunchFtuxController.ON_TAPPED_KESTAN_ANIMATOR_TRIGGER);
        Locator.Get<SandboxTeleportService>()?.OnTeleportStarted += OnTeleportStarted;
        AtEnd(() => Locator.Get<SandboxTeleportService>()?.OnTeleportStarted -= OnTeleportStarted);
    }

    private void OnTeleportStarted(SandboxTeleportData journey)
    {
        m_AutoEndStateTimer.Stop();
        AudioManager.Existing?.PauseSFX();
        journey.CanChangeToNoneCharacter = false;
        if (Locator.Get<SandboxTeleportService>() is { } travel)
        {
            travel.OnTeleportStarted -= OnTeleportStarted;
            travel.OnTeleportDone += OnTeleportDone;
            AtEnd(() => travel.OnTeleportDone -= OnTeleportDone);
        }
        if (!BenchmarkService.IsLowTierDevice && Locator.Get<SandboxAreaService>() is { } areas)
        {
            areas.AddLocationKeptInMemory([.. m_LocationsToLoad]);
            areas.SetAutoHandleAreaResources(false);
            areas.ManualUpdateAreasAroundPosition(journey.DestinationPosition, delayOnLoadedEventForLowEnd: false);
            Locator.Get<CharacterService>()?.CheckCharacterFormOnLateUpdate = false;
        }
    }

    private void OnTeleportDone() => OnEnd();
}
