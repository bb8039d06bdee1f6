/*
 * Gathers figures on the visit in progress (treats, rewards, time, pups) and sends them as one
 * ExitLocation event when the area service reports a change of place. The game events heard from
 * Initialize feed the counters, while the area, character and teleport callbacks are attached in
 * SandboxStartGame and detached in SandboxStopGame. OnLocationChanged drives the rest: it works
 * out how the player travelled, reports the visit, adds a WorldTransport event if the world
 * changed too, then clears the counters. That order matters, because reading a transfer flag
 * clears it and ClearVariables wipes what the report needs.
 */
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.Debugging;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Progression;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;
using eEventType = ZARQ.Utilities.WorldObjectInteractionGameEvent.eEventType;

namespace ZARQ.Telemetry;

/// <summary>Reports each visit to a place: the activities there, the pups that did them, and the next place.</summary>
public sealed class SandboxLocationTelemetryTracker : TelemetryTracker, ICharacterNotification
{
    private const string CHARACTER_LIST_FORMAT = "{0}, {1}";

    /// <summary>
    /// In order of first use, without duplicates or NONE, because TryAddToList is the only way in.
    /// </summary>
    private readonly List<CharacterName> m_CharactersUsed = [];

    // The ways to other places, and whether each was used since the last change of place.
    private readonly Dictionary<eEventType, bool> m_TransferObjectUsed = new()
    {
        [eEventType.GATE_USED] = false, [eEventType.BILLBOARD_USED] = false, [eEventType.HOLOGRAM_USED] = false,
    };

    private int m_TotalTreatsCollected;
    private int m_TotalTreatsEarned;
    private int m_TotalRewardWon;
    private float m_TimeAtLocation;
    /// <summary>
    /// Runs on across moves within one world and returns to zero only when a world change is
    /// reported. With 60 seconds in one place and 40 in the next of the same world, leaving that
    /// world reports 40 for the place and 100 for the world.
    /// </summary>
    private float m_TimeAtWorld;
    private Location m_CurrentLocation;
    /// <summary>
    /// After a move without a current pup this is NONE, until OnCurrentCharacterChanged supplies
    /// the first one.
    /// </summary>
    private CharacterName m_InitialAreaCharacter;
    /// <summary>
    /// NOT_APPLICABLE means that no view has claimed the journey, which lets TryProcessWorldChanged
    /// derive the value from the transit reason.
    /// </summary>
    private string m_WorldTransportEntryPoint = ParameterValues.NOT_APPLICABLE;

    public override void Initialize()
    {
        base.Initialize();
        Hear<TreatCollectedGameEvent>(OnTreatsCollected);
        Hear<RewardReceivedGameEvent>(OnRewardReceived);
        Hear<SeasonalTreatCollectedGameEvent>(OnSeasonalTreatCollected);
        Hear<WorldObjectInteractionGameEvent>(OnTransportObjectUsed);
    }

    public override void UpdateTracker(float deltaTime)
    {
        m_TimeAtLocation += deltaTime;
        m_TimeAtWorld += deltaTime;
    }

    public override void SandboxStartGame()
    {
        // Must be known before ClearVariables, which resets the seasonal treat property of this
        // place. The current pup is added only after that call, since it empties the list.
        m_CurrentLocation = Locator.Get<SandboxAreaService>()?.CurrentLocation ?? Location.None;
        ClearVariables(Location.None);
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged += OnLocationChanged;
        if (Locator.Get<CharacterService>() is { } pups)
        {
            pups.RegisterNotificationReceiver(this);
            TryAddCurrentCharacterToList(pups);
        }
        Locator.Get<SandboxTeleportService>()?.OnTeleportStarted += OnTeleportStarted;
    }

    public override void SandboxStopGame()
    {
        DetachSandboxCallbacks();
        ClearVariables(Location.None);
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
        var name = IfAlive(newCurrentCharacter)?.CharacterName ?? CharacterName.NONE;
        TryAddToList(name);
        // Fills a gap and never replaces: if pup A comes first and pup B later, A stays the
        // initial one.
        if (m_InitialAreaCharacter == CharacterName.NONE)
        {
            m_InitialAreaCharacter = name;
        }
    }

    /// <summary>
    /// Mirrors the registrations in SandboxStartGame. An event handler left attached would still
    /// run after the sandbox stops, and twice per event after the next start.
    /// </summary>
    private void DetachSandboxCallbacks()
    {
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged -= OnLocationChanged;
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        Locator.Get<SandboxTeleportService>()?.OnTeleportStarted -= OnTeleportStarted;
    }

    private void OnTreatsCollected(TreatCollectedGameEvent treat)
    {
        // Each event adds one to exactly one of the two totals, so neither includes the other.
        if (treat.IsCollected)
        {
            m_TotalTreatsCollected++;
        }
        else
        {
            m_TotalTreatsEarned++;
        }
    }

    private void OnRewardReceived(RewardReceivedGameEvent reward)
    {
        // A reward that belongs to another place is not counted, nor is any while the area service
        // is missing.
        if (Locator.Get<SandboxAreaService>() is { } areas && areas.CurrentLocation == reward.RewardLocation)
        {
            m_TotalRewardWon++;
        }
    }

    private void OnSeasonalTreatCollected(SeasonalTreatCollectedGameEvent treat) => IncrementSeasonalTreatProperty(m_CurrentLocation, treat.CurrencyType);

    private void OnTransportObjectUsed(WorldObjectInteractionGameEvent interaction)
    {
        // Without this test the assignment would add unrelated interaction types to the
        // dictionary.
        if (m_TransferObjectUsed.ContainsKey(interaction.EventType))
        {
            m_TransferObjectUsed[interaction.EventType] = true;
        }
    }

    private void OnTeleportStarted(SandboxTeleportData data)
    {
        if (data.SourceObject is null)
        {
            Devorni.LogError("[Teleport] Teleport data does not have source object! Source object is required!");
            return;
        }
        // A source that is no town view, or a view key without a name of its own, puts the entry
        // point back to NOT_APPLICABLE.
        m_WorldTransportEntryPoint = data.SourceObject is ITownView ? GetTransitReasonFromView(data.ViewKey, ParameterValues.NOT_APPLICABLE) : ParameterValues.NOT_APPLICABLE;
    }

    /// <summary>
    /// The caller chooses the default because an unlisted view means different things: "car" as a
    /// transit reason, "n/a" as an entry point.
    /// </summary>
    private static string GetTransitReasonFromView(string viewKey, string defaultReason) => viewKey switch
    {
        FlowConstants.FlowScenes.CONTENT_RELEASE_UPSELL_POPUP => ParameterValues.ContentUpsell,
        FlowConstants.FlowScenes.COLLECTION_SCREEN => ParameterValues.CollectionScreen,
        FlowConstants.FlowScenes.WORLD_MAP => ParameterValues.MAP,
        _ => defaultReason,
    };

    private void OnLocationChanged(Location oldLocation, Location newLocation)
    {
        // Set ahead of the early return, so seasonal treats are booked to the new place even when
        // no report goes out.
        m_CurrentLocation = newLocation;
        // If one of these is missing, nothing is sent or cleared, and the counters run on into the
        // next visit.
        if (Locator.Get<CharacterProgressionService>() is not { } progression || Locator.Get<CharacterService>() is not { } pups || HoundSquadTelemetryService.Find<TreatsTelemetryTracker>() is null)
        {
            return;
        }
        // Asked once and passed on, because the answer can change: after a trip through a gate the
        // first call gives "world_gate" and uses up the flag, so a second could give "car".
        var reason = GetTransitReason(progression);
        var pup = pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        // Added before the report, so the pup that is current at the move is counted for the place
        // being left.
        TryAddToList(pup);
        IncrementProperty(eCustomUserProperties.TOTAL_LOCATIONS_CHANGE, 1, CharacterName.NONE);
        global::Telemetry.ExitLocation(
            transit_reason: reason,
            past_location: Lower(oldLocation),
            new_location: Lower(newLocation),
            active_hero_initial: Lower(m_InitialAreaCharacter),
            active_hero_arrived: pup == CharacterName.NONE ? "character_tray" : Lower(pup),
            nb_total_treats_collected: Whole(m_TotalTreatsCollected),
            nb_total_treats_earned: Whole(m_TotalTreatsEarned),
            nb_total_treats_available: "",
            percent_treats_collected: "",
            nb_total_treats_not_collected: "",
            nb_total_rewards: Whole(m_TotalRewardWon),
            duration: oldLocation == Location.None ? "0" : Whole(m_TimeAtLocation),
            nb_total_characters: Text(m_CharactersUsed.Count),
            detail_total_characters: GenerateCharacterList());
        TryProcessWorldChanged(oldLocation, newLocation, reason);
        HoundSquadTelemetryService.Find<SandboxActivitiesTracker>()?.ResetSandboxActivityProperties(SandboxActivitiesTracker.eResetEvent.LOCATION);
        HeroMissionTelemetryTracker.ClearLocationNonCumulativeUserProperties();
        NPCMissionTelemetryTracker.ClearLocationNonCumulativeUserProperties();
        // m_CurrentLocation is already the new place, so this resets the seasonal treat property
        // at both ends of the move. It also empties the pup list, hence the call that follows.
        ClearVariables(oldLocation);
        TryAddCurrentCharacterToList(pups);
        // Has to come after ClearVariables, which would set the count back to zero.
        if (reason == ParameterValues.TRANSIT_BY_ITEM_PAYOFF)
        {
            // The prize counts for the new place, to which it has led the player.
            m_TotalRewardWon++;
        }
        m_InitialAreaCharacter = pup;
    }

    /// <summary>
    /// The first match wins: a journey started from a town view, then a playing payoff, then a
    /// seasonal one, then the gate, billboard and hologram flags. If nothing matches, the player
    /// came by car.
    /// </summary>
    private string GetTransitReason(CharacterProgressionService progression)
    {
        if (Locator.Get<SandboxTeleportService>()?.CurrentTeleportData is { SourceObject: ITownView } journey)
        {
            return GetTransitReasonFromView(journey.ViewKey, ParameterValues.TRANSIT_BY_CAR);
        }
        return progression.IsPlayingPayoff ? ParameterValues.TRANSIT_BY_ITEM_PAYOFF
            : Locator.Get<SeasonalProgressionService>() is { IsPlayingPayoff: true } ? ParameterValues.TRANSIT_BY_SEASONAL_REWARD
            : WasUsed(eEventType.GATE_USED) ? ParameterValues.TRANSIT_BY_WORLD_GATE
            : WasUsed(eEventType.BILLBOARD_USED) ? ParameterValues.TRANSIT_BY_BILLBOARD
            : WasUsed(eEventType.HOLOGRAM_USED) ? ParameterValues.TRANSIT_BY_HOLOGRAM
            : ParameterValues.TRANSIT_BY_CAR;
    }

    /// <summary>
    /// Reading clears the flag, so one use doesn't explain a later journey as well. The transfer
    /// needs an entry in m_TransferObjectUsed, as the indexer throws on an unknown key.
    /// </summary>
    private bool WasUsed(eEventType transfer)
    {
        var wasUsed = m_TransferObjectUsed[transfer];
        m_TransferObjectUsed[transfer] = false;
        return wasUsed;
    }

    private void TryProcessWorldChanged(Location oldLocation, Location newLocation, string reason)
    {
        // Arriving from None or leaving to it is no change of world, and the world time keeps
        // running through it.
        if (oldLocation == Location.None || newLocation == Location.None || GameConstants.GetWorld(oldLocation) == GameConstants.GetWorld(newLocation))
        {
            return;
        }
        IncrementProperty(eCustomUserProperties.TOTAL_WORLD_CHANGE, 1, CharacterName.NONE);
        // An entry point set by a teleport takes precedence. Otherwise a gate, billboard or
        // hologram gives its prefix plus the place left, such as "gate_GrandholmCity", and other
        // reasons leave "n/a".
        if (m_WorldTransportEntryPoint == ParameterValues.NOT_APPLICABLE)
        {
            m_WorldTransportEntryPoint = reason switch
            {
                ParameterValues.TRANSIT_BY_WORLD_GATE => ParameterValues.GATE_PREFIX + oldLocation,
                ParameterValues.TRANSIT_BY_BILLBOARD => ParameterValues.BILLBOARD_PREFIX + oldLocation,
                ParameterValues.TRANSIT_BY_HOLOGRAM => ParameterValues.HOLOGRAM_PREFIX + oldLocation,
                _ => m_WorldTransportEntryPoint,
            };
        }
        global::Telemetry.WorldTransport(UseLocationForTelemetry(oldLocation), UseLocationForTelemetry(newLocation), m_WorldTransportEntryPoint, duration: Whole(m_TimeAtWorld));
        m_TimeAtWorld = 0;
    }

    // The knights' places count as worlds of their own.
    private static string UseLocationForTelemetry(Location location)
        => location is Location.GrandholmCastle or Location.GrandholmCity or Location.GrandholmHighlands ? location.ToString() : GameConstants.GetWorld(location);

    /// <summary>
    /// The check for zero is needed because Aggregate without a seed throws on an empty sequence.
    /// Names a, b and c become "a, b" and then "a, b, c", while a single name is returned without a
    /// comma.
    /// </summary>
    private string GenerateCharacterList()
        => m_CharactersUsed.Count == 0 ? "N/A" : m_CharactersUsed.Select(Lower).Aggregate(static (list, name) => string.Format(CultureInfo.InvariantCulture, CHARACTER_LIST_FORMAT, list, name));

    private void TryAddCurrentCharacterToList(CharacterService pups) => TryAddToList(pups.CurrentCharacter?.CharacterName ?? CharacterName.NONE);

    private void TryAddToList(CharacterName name)
    {
        if (name != CharacterName.NONE && !m_CharactersUsed.Contains(name))
        {
            m_CharactersUsed.Add(name);
        }
    }

    /// <summary>
    /// Leaves m_TimeAtWorld alone, since that time spans several visits.
    /// </summary>
    private void ClearVariables(Location oldLocation)
    {
        (m_TotalRewardWon, m_TimeAtLocation, m_TotalTreatsCollected, m_TotalTreatsEarned) = (0, 0, 0, 0);
        m_CharactersUsed.Clear();
        ResetLocationSeasonal(m_CurrentLocation);
        ResetLocationSeasonal(oldLocation);
    }

    /// <summary>
    /// The property is reset for the currency that is current now, and nothing happens without a
    /// seasonal service.
    /// </summary>
    private static void ResetLocationSeasonal(Location location)
    {
        if (Locator.Get<SeasonalProgressionService>() is { } seasons)
        {
            ResetLocationSeasonalTreatProperty(location, (eSeasonalCurrency)seasons.CurrentLockedByID);
        }
    }

    /// <summary>
    /// The transit reasons serve as patterns in the switch of TryProcessWorldChanged, so they must
    /// stay compile-time constants and differ from each other there.
    /// </summary>
    private static class ParameterValues
    {
        public const string TRANSIT_BY_CAR = "car";
        public const string MAP = "map";
        public const string TRANSIT_BY_ITEM_PAYOFF = "reward_teletransport";
        public const string TRANSIT_BY_SEASONAL_REWARD = "seasonal_reward";
        public const string TRANSIT_BY_WORLD_GATE = "world_gate";
        public const string TRANSIT_BY_BILLBOARD = "world_billboard";
        public const string TRANSIT_BY_HOLOGRAM = "world_hologram";
        public const string GATE_PREFIX = "gate_";
        public const string BILLBOARD_PREFIX = "billboard_";
        public const string HOLOGRAM_PREFIX = "hologram_";
        public const string NOT_APPLICABLE = "n/a";
        public const string CollectionScreen = "collection_screen";
        public const string ContentUpsell = "newcontent_popup";
    }
}
