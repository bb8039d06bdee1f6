using Engine.Drawing;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>Shows the boost pads, which make a pup fast that drives over them.</summary>
public sealed class FtuxUseBoostPadsState : FtuxState, ICharacterNotification
{
    private const float START_HINT_DELAY = 2;
    private const string TIMER_ID = "FtuxUseBoostPadsStateTimer";

    // In seconds: the camera needs the first time to find the badge, and then the pad that takes its place is shown for the second.
    private const float BadgeShown = 1.8f;
    private const float PrizeShown = 2;
    private const int ShownPriority = 20;

    [Authored]
    private AreaBounds m_VOHintAreaBounds = new();

    /// <summary>In its middle it lies.</summary>
    [Authored, Needed]
    private AreaBounds m_UseBoostPadAreaBounds = new();

    /// <summary>Sees it from near by.</summary>
    [Authored]
    private VirtualCamera m_VirtualCamera;

    private readonly CompassTarget m_CompassTarget = new();
    private PickupTargetEntityData[] m_Target = [];
    private CompassController m_Compass;

    public override void OnBegin()
    {
        base.OnBegin();
        if (GetFtuxController<FtuxController>() is { } lesson)
        {
            lesson.SpireholdToBridgeBarricades?.SetActive(false);
            lesson.PetSalonToResidentialStreetBarricades?.SetActive(true);
            lesson.PetSalonToBeachBarricades?.SetActive(true);
        }
        Hear<WorldObjectInteractionGameEvent>(OnInteraction);
        if (m_UseBoostPadAreaBounds.AreaCenter is { } pad)
        {
            m_Target = [new PickupTargetEntityData(GetUniqueID(""), pad.Position, pad.Euler, WorldObjectPickupBehaviour.ePickupType.None, Location.Spirehold)];
            m_CompassTarget.Show(pad);
            AtEnd(m_CompassTarget.Hide);
        }
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        AtEnd(() => Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this));
        PointWith(CurrentPup);
        AtEnd(StopPointing);
        // The area of the badge needn't be kept for this any longer: the pup is near by.
        AtEnd(() => Locator.Get<SandboxAreaService>()?.KeptAreas.GiveBack(Lesson));
        if (Alive(m_VirtualCamera))
        {
            SetTouches(false);
            CurrentPup?.StopMovement(stopMovementHint: true);
            m_VirtualCamera.Priority = ShownPriority;
            AtEnd(LookBack);
            StartTimer(TIMER_ID, BadgeShown, Win);
        }
        else
        {
            Win();
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (IsRunning && CurrentPup is { } pup)
        {
            m_VOHintAreaBounds.TryPlayVO(pup.Transform.Position);
        }
    }

    public void OnCurrentCharacterChanged(Character newCharacter) => PointWith(newCharacter);

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_LIRRA_TAP_BOOST_RINGS_HINT);
    }

    private void PointWith(Character pup)
    {
        if (IfAlive(pup)?.GetCharacterController<CompassController>() is { } compass && compass != m_Compass)
        {
            StopPointing();
            m_Compass = compass;
            compass.StartCompass([.. m_Target]);
        }
    }

    private void StopPointing()
    {
        IfAlive(m_Compass)?.StopCompass();
        m_Compass = null;
    }

    // Lirra's treats have paid for the boost pad: her badge turns into it.
    private void Win()
    {
        GetWorldObjectwithTag(eWorldObjectTag.FTUX_LIRRA_BOOST_PAD_BADGE)?.GetController<LockBadgeController>()?.RefreshLockedStatus(setToUnlocked: true);
        if (Alive(m_VirtualCamera))
        {
            VOController.PlayVoiceOver(eVoiceOverData.FTUX_LIRRA_BOOST_RINGS_APPEAR);
            StartTimer(TIMER_ID, PrizeShown, OnSeen);
        }
        else
        {
            OnSeen();
        }
    }

    private void OnSeen()
    {
        LookBack();
        SetTouches(true);
        StartTimer(TIMER_ID, START_HINT_DELAY, ShowPad);
    }

    private void LookBack() => IfAlive(m_VirtualCamera)?.Priority = 0;

    private void ShowPad()
    {
        if (m_UseBoostPadAreaBounds.AreaCenter is not { } pad)
        {
            return;
        }
        CurrentPup?.StopMovement(stopMovementHint: false);
        TouchManager.Existing?.CancelAllTouches();
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_LIRRA_TAP_BOOST_RINGS_HINT);
        LeadTo(pad, () =>
        {
            SetNavigation(false);
            PlayHandHint(pad, HINT_TIMER_DURATION, isWorldPosition: true);
        });
    }

    private void OnInteraction(WorldObjectInteractionGameEvent happened)
    {
        if (happened.EventType == WorldObjectInteractionGameEvent.eEventType.BEGIN && IfAlive(happened.WorldObject)?.HasTag(eWorldObjectTag.BOOST_PADS) == true)
        {
            OnEnd();
        }
    }
}
