/*
 * Holds the common steps of showing a won prize, while subclasses decide when they run.
 * StartPayoff stores the callback and the prize's data and halts the pup. Nothing in this class
 * calls TeleportCharacter, SetupCamera or TriggerEndPayoff, so a subclass must. TeleportCharacter
 * leads to OnTeleportDone, which prepares the items behind the loading screen and then asks for it
 * to be hidden. TriggerEndPayoff leads to EndPayOff, at once or after a delay, which reports the
 * prize and releases the items.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Services.Core;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>Takes the player to a prize that has been won, and reveals the prize there. The progression service calls each step.</summary>
public abstract class BaseItemPayoff : SceneComponent
{
    public const int VIRTUAL_CAMERA_ON_PRIORITY = 100;
    public const string PAY_OFF_END_DELAY_TIMER_ID = "PayOffEndSequenceTimerDelay";

    [Authored]
    protected VirtualCamera m_VirtualCamera;

    [Authored, Needed]
    protected Transform m_VirtualCaneraLookAt;

    /// <summary>
    /// Filled in OnTeleportDone and emptied in EndPayOff, so it holds items only between arrival
    /// and end.
    /// </summary>
    protected readonly List<LockedItemController> m_ActiveItemPayoffs = [];

    protected ItemProgressionService m_ItemProgressionService;

    protected float m_EndPayoffDelay;

    /// <summary>The pup has arrived and the items are ready.</summary>
    protected bool m_PayoffAreaLoaded;

    /// <summary>
    /// One object is reused for every teleport, so TeleportCharacter sets all the options it
    /// depends on each time.
    /// </summary>
    private readonly SandboxTeleportData m_SandboxTeleportData = new();
    private Action<string> m_OnPayoffComplete;
    private Vector3 m_CharacterSpawnPosition;
    private Vector3 m_CharacterSpawnEuler;
    private string m_NextPrizeId;
    private bool m_SetVirtualCamera;
    private bool m_IsPlayingPayoff;

    public bool IsPlaying => m_IsPlayingPayoff;

    /// <summary>The pup is taken to the item.</summary>
    public bool MoveCharacter { get; set; } = true;

    /// <summary>The material that covers the prize until it is revealed.</summary>
    [AliveOrNull]
    public abstract Material PayoffRevealMaterial { get; }

    [AliveOrNull]
    protected static Character CurrentCharacter => Locator.Get<CharacterService>()?.CurrentCharacter;

    public virtual void Initialize(ItemProgressionService itemProgressionService) => m_ItemProgressionService = itemProgressionService;

    /// <summary>
    /// With the callback and the list cleared, an EndPayOff that still comes later reports to
    /// nobody and touches no items.
    /// </summary>
    public virtual void Dispose()
    {
        (m_ItemProgressionService, m_OnPayoffComplete) = (null, null);
        m_ActiveItemPayoffs.Clear();
        m_IsPlayingPayoff = false;
        StopWaitingForTeleport();
        m_SandboxTeleportData.Dispose();
    }

    public virtual void UpdatePayoff(float deltaTime)
    {
    }

    public virtual void LateUpdatePayoff(float deltaTime)
    {
    }

    /// <summary>Without an item it is a super treat to be eaten. The end is told once, with the id of the prize.</summary>
    public virtual void StartPayoff(LockedItemEntityData entity, Action<string> onPayoffComplete, bool isCollectedSuperTreat)
    {
        m_OnPayoffComplete = onPayoffComplete;
        m_IsPlayingPayoff = true;
        StopWaitingForTeleport();
        // For a super treat or a null entity the position, id and delay from an earlier prize stay
        // as they were.
        if (entity is not null && !isCollectedSuperTreat)
        {
            CacheEntityData(entity);
        }
        if (CurrentCharacter is { } pup)
        {
            // Stopped before the state changes, so that no walk already under way carries the pup
            // on.
            pup.GetCharacterController<NavigationController>()?.Stop();
            pup.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
        }
    }

    protected virtual void CacheEntityData(LockedItemEntityData entity)
    {
        (m_CharacterSpawnPosition, m_CharacterSpawnEuler) = (entity.CharacterSpawnPosition, entity.CharacterSpawnEuler);
        (m_NextPrizeId, m_EndPayoffDelay) = (entity.Id, entity.EndPayoffDelay);
        // A look-at point of exactly zero means that the prize has no camera shot. The camera then
        // isn't moved, and SetupCamera leaves its priority alone.
        m_SetVirtualCamera = entity.VirtualCameraLookAtPosition != Vector3.Zero;
        if (m_SetVirtualCamera)
        {
            m_VirtualCamera.Transform.Position = entity.VirtualCameraPosition;
            m_VirtualCaneraLookAt.Position = entity.VirtualCameraLookAtPosition;
        }
    }

    /// <summary>The progression goes on first, then the items show themselves.</summary>
    protected virtual void EndPayOff()
    {
        m_IsPlayingPayoff = false;
        if (Alive(m_VirtualCamera) && m_VirtualCamera.Priority > 0)
        {
            m_VirtualCamera.Priority = 0;
        }
        // The field is emptied before the call. A second EndPayOff then tells nothing, and a
        // callback that starts another payoff keeps the new callback it has just stored.
        var onPayoffComplete = m_OnPayoffComplete;
        m_OnPayoffComplete = null;
        onPayoffComplete?.Invoke(m_NextPrizeId);
        foreach (var item in m_ActiveItemPayoffs)
        {
            IfAlive(item)?.EndPayoff();
        }
        m_ActiveItemPayoffs.Clear();
    }

    protected virtual void SetupCamera()
    {
        if (m_SetVirtualCamera)
        {
            m_VirtualCamera.Priority = VIRTUAL_CAMERA_ON_PRIORITY;
        }
    }

    protected virtual void SetRewardTelemetryData(LockBadgeController badge)
    {
        // The badge must have at least one locked item, as the first one speaks for the whole
        // gift.
        var data = IfAlive(IfAlive(badge.LockedItems[0])?.WorldObject)?.WorldObjectData;
        var isKnown = Alive(data);
        // What isn't known is sent as null: a badge linked to no pup gives a null Pup, and missing
        // object data gives a null Name and Type.
        GameEventDispatcher.DispatchEvent(new GiftGameEvent
        {
            Pup = badge.GetLinkedCharacter() is not CharacterName.NONE and var pup ? pup : null,
            Name = isKnown ? data.TelemetryName : null,
            Type = isKnown ? data.ActivityType : null,
        });
    }

    /// <summary>The pup stands before the item, and nothing of it is seen yet.</summary>
    protected virtual void OnCharacterArrived(Character pup)
    {
    }

    protected virtual void TryHideLoadingScreen()
    {
        if (Locator.Get<LoadingScreenService>() is { } screens)
        {
            // OnLoadingScreenHidden is handed over as a callback, so without the service it isn't
            // called from here.
            screens.HideLoadingScreen(OnLoadingScreenHidden);
        }
    }

    protected virtual void OnLoadingScreenHidden()
    {
    }

    protected void TriggerEndPayoff()
    {
        // A delay of zero or less, or a missing timer service, ends the payoff at once, so the end
        // never depends on the timer being there.
        if (m_EndPayoffDelay > 0 && Locator.Get<TimerService>() is { } timers)
        {
            timers.StartTimer(PAY_OFF_END_DELAY_TIMER_ID, m_EndPayoffDelay, EndPayOff, keepPreviousCallbacks: false);
        }
        else
        {
            EndPayOff();
        }
    }

    protected void TeleportCharacter()
    {
        m_PayoffAreaLoaded = false;
        CurrentCharacter?.SetActiveStatus(false, forceSet: false);
        // When the pup stays where it is, or can't be teleported, the arrival step runs directly,
        // so both ways continue in OnTeleportDone.
        if (!MoveCharacter || Locator.Get<SandboxTeleportService>() is not { } teleport)
        {
            OnTeleportDone();
            return;
        }
        // Takes back the deactivation above, so that the pup is active when the teleport begins.
        CurrentCharacter?.SetActiveStatus(true, forceSet: true);
        // Subscribed before Teleport is called, so that a teleport that finishes immediately is
        // noticed too.
        teleport.OnTeleportDone += OnTeleportDone;
        m_SandboxTeleportData.SourceObject = this;
        m_SandboxTeleportData.SetDestination(m_CharacterSpawnPosition, m_CharacterSpawnEuler);
        // The loading screen is left to this class, which must hide the items before the town is
        // seen.
        m_SandboxTeleportData.ShowLoadingScreen = false;
        m_SandboxTeleportData.HideLoadingScreen = false;
        m_SandboxTeleportData.HandleUI = false;
        m_SandboxTeleportData.TriggerTeleportGameEvent = false;
        m_SandboxTeleportData.CanChangeToNoneCharacter = false;
        m_SandboxTeleportData.DelayLoadingAdjacentAreas = BenchmarkService.IsLowTierDevice;
        teleport.Teleport(m_SandboxTeleportData);
    }

    protected void OnTeleportDone()
    {
        // The event belongs to a shared service, so the handler leaves first and later teleports
        // by others don't run this again.
        StopWaitingForTeleport();
        CurrentCharacter?.SetActiveStatus(true, forceSet: false);
        m_ActiveItemPayoffs.Clear();
        m_PayoffAreaLoaded = true;
        if (Locator.Get<WorldObjectService>()?.GetLockedItem(m_NextPrizeId) is { } badge)
        {
            SetRewardTelemetryData(badge);
            // PrepareForPayoff supplies the items to reveal. They are hidden before
            // TryHideLoadingScreen, or the player would glimpse the prize too early.
            m_ActiveItemPayoffs.AddRange(badge.PrepareForPayoff(PayoffRevealMaterial));
            m_ActiveItemPayoffs.ForEach(static item => IfAlive(item)?.HideItemsBeforeLoadingScreen());
        }
        // Without a pup the arrival step is skipped, but the loading screen is still asked to go.
        if (CurrentCharacter is { } pup)
        {
            OnCharacterArrived(pup);
        }
        TryHideLoadingScreen();
    }

    private void StopWaitingForTeleport()
    {
        if (Locator.Get<SandboxTeleportService>() is { } teleport)
        {
            teleport.OnTeleportDone -= OnTeleportDone;
        }
    }
}
