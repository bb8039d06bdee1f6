using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;
using ePickupType = ZARQ.WorldObjects.WorldObjectPickupBehaviour.ePickupType;

namespace ZARQ.Telemetry;

/// <summary>
/// Follows a carried thing from the place where it was picked up to its end, and reports it. If the pup puts the thing
/// down, it may pick it up again for a while.
/// </summary>
public class PickupItemTelemetryTracker : TelemetryTracker, ICharacterNotification
{
    // Optional parameters of the events for dropped and delivered things.
    public const string DROP_OUT_ACTIVITY_TYPE_KEY = "DropOutActivityType";
    public const string DROP_OUT_ACTIVITY_DETAIL_KEY = "drop_out_activity_detail";
    public const string NB_TREATS_WON_KEY = "PickupNbTreatsWon";
    public const string NB_TREATS_POSSIBLE_KEY = "PickupNbTreatsPossible";
    public const string DEFAULT_DROP_OUT_ACTIVITY_TYPE = "drop";
    public const string DEFAULT_DROP_OUT_ACTIVITY_DETAIL = "drop";
    public const string INTERACTION_ACTIVITY_TYPE = "interaction";

    private const float BUFFER_DURATION = 20;
    private const string CharacterSwitch = "character_switch";
    private const string HeroMission = "hero_mission";

    private readonly ManualUpdateTimer m_DropBufferTimer = new(BUFFER_DURATION);
    private readonly Dictionary<ePickupType, int> m_AvailableItemsToPickup = [];

    private WorldObject m_CurrentPickupItem;
    private float m_TimeAtEventStart;
    private float m_TimeAtEventStop;
    private bool m_DidCompletePickupEvent;
    private WorldObjectPickupBehaviour m_CurrentPickupBehaviour;
    private string m_DropOutActivityType = "";
    private string m_DropOutActivityDetail = "";
    private string m_PickupLocation = "";
    private string m_DropOutLocation = "";
    private string m_MainCharacter = "";
    private int m_NbTreatsWon;
    private int m_NbTreatsPossible;

    // The followed thing is held or delivered, so nobody else counts it.
    private bool m_CountPickedUpObject;

    protected virtual bool TrackPickupStateEvent => true;

    protected virtual bool TrackCharacterSwitch => true;

    [AliveOrNull]
    protected WorldObject CurrentPickupItem => IfAlive(m_CurrentPickupItem);

    private static string CurrentLocation => (Locator.Get<SandboxAreaService>()?.CurrentLocation ?? Location.None).ToString();

    private static string CurrentPup => Lower(Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.NONE);

    private static float Now => (float)Clock.SceneTime;

    public override void Initialize()
    {
        base.Initialize();
        Hear<HeroMissionStartedGameEvent>(OnHeroMissionStarted);
        Hear<WorldObjectInteractionGameEvent>(OnWorldObjectInteraction);
        Hear<WorldObjectDestructionGameEvent>(OnWorldObjectDestruction);
        if (TrackPickupStateEvent)
        {
            Hear<PickupStateChangeGameEvent>(OnPickupStateChange);
        }
        m_DropBufferTimer.IsHandlingPauseManager = true;
        m_DropBufferTimer.OnDone += OnBufferTimerDone;
    }

    public override void UpdateTracker(float deltaTime) => m_DropBufferTimer.UpdateTimer(deltaTime);

    public override void SandboxStartGame() => Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);

    public override void SandboxStopGame()
    {
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        ClearCurrentPickupEvent();
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
        if (TrackCharacterSwitch && Alive(newCurrentCharacter) && newCurrentCharacter.CharacterName != CharacterName.NONE)
        {
            OnCharacterSwitch(newCurrentCharacter);
        }
    }

    /// <summary>Whether the event belongs to the activities that this tracker follows.</summary>
    protected virtual bool IsInterationValid(WorldObjectInteractionGameEvent interaction) => interaction.WorldObjectBehaviour is WorldObjectPickupBehaviour;

    protected virtual void OnStartNewEvent()
    {
    }

    protected virtual string GetItemsAvailableForPickup()
        => Alive(m_CurrentPickupBehaviour) && m_CurrentPickupBehaviour.PickupType != ePickupType.None && m_AvailableItemsToPickup.TryGetValue(m_CurrentPickupBehaviour.PickupType, out var count)
            ? Text(count + (m_CountPickedUpObject ? 1 : 0))
            : "1";

    private void OnWorldObjectInteraction(WorldObjectInteractionGameEvent interaction)
    {
        if (!IsInterationValid(interaction))
        {
            return;
        }
        switch (interaction.EventType)
        {
            case WorldObjectInteractionGameEvent.eEventType.PICKED_UP:
                OnItemPickedUp(interaction);
                break;
            case WorldObjectInteractionGameEvent.eEventType.DROP:
                m_DropOutActivityType = GetOptional(interaction, DROP_OUT_ACTIVITY_TYPE_KEY, DEFAULT_DROP_OUT_ACTIVITY_TYPE);
                m_DropOutActivityDetail = GetOptional(interaction, DROP_OUT_ACTIVITY_DETAIL_KEY, DEFAULT_DROP_OUT_ACTIVITY_DETAIL);
                OnItemDropped(isHeld: false);
                break;
            case WorldObjectInteractionGameEvent.eEventType.COMPLETE_PICKUP:
                OnItemReachedDestination(interaction);
                break;
        }
    }

    private void OnItemPickedUp(WorldObjectInteractionGameEvent interaction)
    {
        if (CurrentPickupItem is { } item && m_DropBufferTimer.IsStarted)
        {
            if (item == interaction.WorldObject)
            {
                OnPickupCurrentEvent();
                return;
            }
            SendCloseBringItemEvent();
        }
        Follow(interaction.WorldObject, interaction.WorldObjectBehaviour as WorldObjectPickupBehaviour);
    }

    private void Follow(WorldObject item, WorldObjectPickupBehaviour behaviour)
    {
        (m_CurrentPickupItem, m_CurrentPickupBehaviour) = (item, behaviour);
        m_TimeAtEventStart = Now;
        if (Alive(behaviour))
        {
            m_NbTreatsPossible = TreatPayoffBehaviour.GetTreatToReward(behaviour.RewardValueType, 1);
        }
        else if (IfAlive(item)?.GetBehaviour<TreatPayoffBehaviour>() is { } payoff)
        {
            m_NbTreatsPossible = TreatPayoffBehaviour.GetTreatToReward(payoff.RewardValueType, 1);
        }
        (m_MainCharacter, m_PickupLocation) = (CurrentPup, CurrentLocation);
        OnStartNewEvent();
    }

    private void OnItemDropped(bool isHeld)
    {
        (m_DropOutLocation, m_TimeAtEventStop) = (CurrentLocation, Now);
        m_CountPickedUpObject = isHeld;
        m_DropBufferTimer.Start(BUFFER_DURATION);
    }

    private void OnItemReachedDestination(WorldObjectInteractionGameEvent interaction)
    {
        if (interaction.OptionalParameters.GetValueOrDefault(NB_TREATS_POSSIBLE_KEY) is int possible)
        {
            m_NbTreatsPossible = possible;
        }
        m_NbTreatsWon = interaction.OptionalParameters.GetValueOrDefault(NB_TREATS_WON_KEY) is int won ? won : m_NbTreatsPossible;
        (m_MainCharacter, m_TimeAtEventStop) = (CurrentPup, Now);
        m_DidCompletePickupEvent = m_CountPickedUpObject = true;
        SendCloseBringItemEvent();
    }

    private void SendCloseBringItemEvent()
    {
        if (CurrentPickupItem is { } item)
        {
            global::Telemetry.CloseBringItem(
                bringItem_detail: item.WorldObjectData?.TelemetryName,
                bringItem_complete: m_DidCompletePickupEvent.ToString(),
                drop_out_activity_type: m_DropOutActivityType,
                drop_out_activity_detail: m_DropOutActivityDetail,
                drop_out_location: m_DropOutLocation,
                item_location_pickup: m_PickupLocation,
                item_location_final: m_DidCompletePickupEvent ? CurrentLocation : "",
                item_duration: m_TimeAtEventStart <= m_TimeAtEventStop ? Text((int)(m_TimeAtEventStop - m_TimeAtEventStart)) : "0",
                nb_total_possible_treats: Text(m_NbTreatsPossible),
                nb_total_won_treats: m_DidCompletePickupEvent ? Text(m_NbTreatsWon) : "0",
                pop_up_enabled: "false",
                main_character: m_MainCharacter,
                entry_point: "sandbox",
                nb_items_available: GetItemsAvailableForPickup());
        }
        else if (Roded.Debugging.BuildInfo.IsDevelopmentBuild)
        {
            Devorni.LogError("[PickupTelemetryTracker] Error sending CloseBringItem event, WorldObject is null");
        }
        ClearCurrentPickupEvent();
    }

    private void OnCharacterSwitch(Character newPup)
    {
        if (CurrentPickupItem is not null && Alive(m_CurrentPickupBehaviour) && !m_DropBufferTimer.IsStarted)
        {
            m_DropOutActivityType = m_DropOutActivityDetail = CharacterSwitch;
            OnItemDropped(isHeld: true);
        }
        if (newPup.GetCharacterController<BasePickupController>() is not { PickupTarget: { } carried } pickup)
        {
            return;
        }
        if (CurrentPickupItem is { } item)
        {
            if (item == carried)
            {
                OnPickupCurrentEvent();
            }
            else
            {
                SendCloseBringItemEvent();
            }
        }
        Follow(carried, pickup.PickupBehaviour);
    }

    // The thing has been picked up again, so the drop doesn't count.
    private void OnPickupCurrentEvent()
    {
        m_DropOutActivityType = m_DropOutActivityDetail = m_DropOutLocation = "";
        m_DropBufferTimer.Stop();
    }

    private void ClearCurrentPickupEvent()
    {
        (m_CurrentPickupItem, m_CurrentPickupBehaviour) = (null, null);
        (m_TimeAtEventStart, m_TimeAtEventStop) = (0, 0);
        m_CountPickedUpObject = m_DidCompletePickupEvent = false;
        m_DropOutActivityType = m_DropOutActivityDetail = m_PickupLocation = m_DropOutLocation = m_MainCharacter = "";
        (m_NbTreatsWon, m_NbTreatsPossible) = (0, 0);
        m_DropBufferTimer.Stop();
    }

    private void OnBufferTimerDone()
    {
        if (CurrentPickupItem is not null)
        {
            SendCloseBringItemEvent();
        }
    }

    private void OnWorldObjectDestruction(WorldObjectDestructionGameEvent destruction)
    {
        if (CurrentPickupItem is { } item && item == destruction.WorldObject)
        {
            SendCloseBringItemEvent();
        }
    }

    private void OnHeroMissionStarted(HeroMissionStartedGameEvent mission)
    {
        if (CurrentPickupItem is null)
        {
            return;
        }
        m_DropOutLocation = CurrentLocation;
        m_DropOutActivityType = m_DropOutActivityDetail = HeroMission;
        m_TimeAtEventStop = Now;
        m_CountPickedUpObject = true;
        SendCloseBringItemEvent();
    }

    private void OnPickupStateChange(PickupStateChangeGameEvent change)
    {
        if (change.PerformTrackerCleanup)
        {
            ClearCurrentPickupEvent();
            return;
        }
        m_AvailableItemsToPickup[change.PickupType] = m_AvailableItemsToPickup.GetValueOrDefault(change.PickupType) + (change.AvailableToPickup ? 1 : -1);
    }

    // A value that isn't a text counts as none.
    private static string GetOptional(WorldObjectInteractionGameEvent interaction, string key, string fallback)
        => interaction.OptionalParameters.TryGetValue(key, out var value) ? value as string : fallback;
}
