/*
 * Sums up what happens while one pup is active and reports it when the next one comes. Events and
 * UpdateTracker feed the counters, and OnCharacterChanged sends them and sets them back to zero.
 * The visited places are kept apart for each character and outlast both the change and the
 * sandbox: they are loaded in Initialize and saved in SandboxStopGame. Changes of area are heard
 * only between SandboxStartGame and SandboxStopGame, so the two have to be called in pairs.
 */
using System;
using System.Collections.Generic;
using Roded.Analytics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;

namespace ZARQ.Telemetry;

/// <summary>Reports each change of pup, with the activities of the last pup and the places that it has visited.</summary>
public sealed class CharacterTelemetryTracker : TelemetryTracker
{
    private const char LOCATION_SEPARATOR = ',';

    /// <summary>
    /// Each list holds a place once, in the order of the first visit, and never Location.None;
    /// AddVisitedLocation keeps these rules.
    /// </summary>
    private readonly Dictionary<CharacterName, List<Location>> m_VisitedLocationsPerCharacter = [];

    private int m_TotalTreatsCollected;
    private int m_TotalTreatsEarned;
    private int m_TotalRewardWon;
    private float m_TotalDuration;
    private bool m_IsAppLaunchTray;
    private CharacterService m_CharacterService;

    /// <summary>The pup that comes is the first of this run.</summary>
    public bool IsAppLaunchTray { get => m_IsAppLaunchTray; set => m_IsAppLaunchTray = value; }

    public override void Initialize()
    {
        base.Initialize();
        // Loading clears the dictionary, so it is done here once and not at each start of the
        // sandbox, where it would drop places that haven't been saved yet.
        LoadVisitedLocations();
        Hear<CharacterChangeGameEvent>(OnCharacterChanged);
        Hear<TreatCollectedGameEvent>(OnTreatCollected);
        Hear<RewardReceivedGameEvent>(OnRewardReceived);
    }

    public override void UpdateTracker(float deltaTime) => m_TotalDuration += deltaTime;

    public override void SandboxStartGame()
    {
        ResetCounts();
        m_CharacterService = Locator.Get<CharacterService>();
        // Has to be taken back in SandboxStopGame, or a second start would leave the handler
        // attached twice.
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged += OnCurrentAreaChanged;
    }

    public override void SandboxStopGame()
    {
        SaveVisitedLocations();
        ResetCounts();
        m_CharacterService = null;
        Locator.Get<SandboxAreaService>()?.CurrentAreaChanged -= OnCurrentAreaChanged;
    }

    private void OnTreatCollected(TreatCollectedGameEvent treat)
    {
        if (treat.IsCollected)
        {
            m_TotalTreatsCollected++;
        }
        else
        {
            m_TotalTreatsEarned++;
        }
    }

    private void OnRewardReceived(RewardReceivedGameEvent reward) => m_TotalRewardWon++;

    private void OnCurrentAreaChanged(Location oldLocation, Location newLocation)
    {
        if (IfAlive(m_CharacterService)?.CurrentCharacter is { } pup)
        {
            // The old place is added too, since the pup may have been there from the beginning
            // without any change of area that would have recorded it.
            AddVisitedLocation(pup.CharacterName, oldLocation);
            AddVisitedLocation(pup.CharacterName, newLocation);
        }
    }

    private void OnCharacterChanged(CharacterChangeGameEvent change)
    {
        // Without the area service nothing is reported, and the counters run on into the next
        // report.
        if (Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        // Done before the list is read below, so that the report includes the place of the change
        // even if the pup never left it. The new pup starts in the same place, so it gets it as
        // well.
        AddVisitedLocation(change.PreviousCharacterName, areas.CurrentLocation);
        AddVisitedLocation(change.NewCharacterName, areas.CurrentLocation);
        var visited = m_VisitedLocationsPerCharacter.GetValueOrDefault(change.PreviousCharacterName) ?? [];
        IncrementProperty(eCustomUserProperties.TOTAL_TIMES_CHARACTER_CHANGE, 1, CharacterName.NONE);
        // With two places A and B on the list, the count is "2" and the detail "A,B". These cover
        // all visits known for the previous pup, including those from earlier runs, whereas the
        // treats, rewards and duration cover only the time since the last reset.
        global::Telemetry.ChangeHero(
            change_point: Lower(change.ChangePointType),
            previous_hero: m_IsAppLaunchTray ? "start_session" : Lower(change.PreviousCharacterName),
            active_hero: Lower(change.NewCharacterName),
            nb_total_treats_collected: Whole(m_TotalTreatsCollected),
            nb_total_treats_earned: Whole(m_TotalTreatsEarned),
            nb_total_rewards: Whole(m_TotalRewardWon),
            total_duration: Whole(m_TotalDuration),
            nb_total_locations: Text(visited.Count),
            detail_total_locations: string.Join(LOCATION_SEPARATOR, visited));
        HoundSquadTelemetryService.Find<SandboxActivitiesTracker>()?.ResetSandboxActivityProperties(SandboxActivitiesTracker.eResetEvent.HERO);
        HeroMissionTelemetryTracker.ClearHeroNonCumulativeUserProperties();
        NPCMissionTelemetryTracker.ClearHeroNonCumulativeUserProperties();
        // Has to come after the report, which reads these values. It also clears
        // m_IsAppLaunchTray, so the next change names the previous pup instead of "start_session".
        ResetCounts();
    }

    private void ResetCounts()
    {
        (m_TotalTreatsCollected, m_TotalTreatsEarned, m_TotalRewardWon, m_TotalDuration) = (0, 0, 0, 0);
        m_IsAppLaunchTray = false;
    }

    private void AddVisitedLocation(CharacterName character, Location location)
    {
        // The entry is created even if the place is then refused, so a character that was passed
        // in has a list from then on.
        if (!m_VisitedLocationsPerCharacter.TryGetValue(character, out var visited))
        {
            m_VisitedLocationsPerCharacter[character] = visited = [];
        }
        if (location != Location.None && !visited.Contains(location))
        {
            visited.Add(location);
        }
    }

    private void LoadVisitedLocations()
    {
        m_VisitedLocationsPerCharacter.Clear();
        foreach (var character in GameConstants.AllCharacters)
        {
            // NONE has no saved places, and a character that is listed twice is read only once.
            if (character == CharacterName.NONE || !m_VisitedLocationsPerCharacter.TryAdd(character, []))
            {
                continue;
            }
            // Has to split at the same character with which SaveVisitedLocations joins.
            foreach (var name in TelemetryMemory.Load(SaveManagerKeys.VISITED_LOCATIONS_PER_CHARACTER_PREFIX + character, "").Split(LOCATION_SEPARATOR))
            {
                // Numbers would parse as well.
                if (Enum.TryParse<Location>(name, out var location) && location.ToString() == name)
                {
                    AddVisitedLocation(character, location);
                }
            }
        }
    }

    private void SaveVisitedLocations()
    {
        foreach (var (character, visited) in m_VisitedLocationsPerCharacter)
        {
            // Replaces the whole saved text, which loses nothing because the list began with the
            // places loaded from it.
            TelemetryMemory.Save(SaveManagerKeys.VISITED_LOCATIONS_PER_CHARACTER_PREFIX + character, string.Join(LOCATION_SEPARATOR, visited));
        }
    }

    private static class SaveManagerKeys
    {
        public const string VISITED_LOCATIONS_PER_CHARACTER_PREFIX = "VisitedLocationsPerCharacter_";
    }
}
