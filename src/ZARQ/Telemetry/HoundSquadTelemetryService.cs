using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Telemetry;

/// <summary>Creates and updates all telemetry trackers.</summary>
public sealed class HoundSquadTelemetryService : IService
{
    private readonly List<TelemetryTracker> m_TelemetryTrackers = [];

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Telemetry;

    /// <summary>The running game's tracker of this class; null when there is none.</summary>
    public static T Find<T>() where T : TelemetryTracker => Locator.Get<HoundSquadTelemetryService>()?.GetTelemetryTracker<T>();

    /// <summary>The name that a pup is reported under, alone or with its companion.</summary>
    public static string TryGetCombinedCharacterName(CharacterName character) => CombinedCharacters.TryGetName(character);

    public void Initialize()
    {
        CreateTrackers();
        ForEachTracker(static tracker => tracker.Initialize());
    }

    public void UpdateService(float deltaTime)
    {
        foreach (var tracker in m_TelemetryTrackers)
        {
            Guard.Run(tracker, deltaTime, static (tracker, deltaTime) => tracker.UpdateTracker(deltaTime));
        }
    }

    public void LateUpdateService(float deltaTime) => TelemetryCustomUserPropertiesHandler.SendPendingProperties();

    public void Dispose()
    {
        ForEachTracker(static tracker => tracker.Dispose());
        m_TelemetryTrackers.Clear();
    }

    public void SandboxStartGame() => ForEachTracker(static tracker => tracker.SandboxStartGame());

    public void SandboxStopGame() => ForEachTracker(static tracker => tracker.SandboxStopGame());

    public void ProcessApplicationQuit()
    {
        ForEachTracker(static tracker => tracker.ProcessApplicationQuit());
        SaveManager.Existing?.Save();
    }

    /// <summary>The first that is a <typeparamref name="T"/>; null when there is none.</summary>
    public T GetTelemetryTracker<T>() where T : TelemetryTracker => m_TelemetryTrackers.OfType<T>().FirstOrDefault();

    // The trackers get the events of the game in this order.
    private void CreateTrackers()
    {
        m_TelemetryTrackers.Clear();
        m_TelemetryTrackers.AddRange(
        [
            new HeroMissionTelemetryTracker(), new FtuxTelemetryTracker(), new TreatsTelemetryTracker(), new RewardTelemetryTracker(),
            new NPCMissionTelemetryTracker(), new GetRewardTelemetryTracker(), new SandboxLocationTelemetryTracker(), new SandboxActivitiesTracker(),
            new CharacterTelemetryTracker(), new PickupItemTelemetryTracker(), new BringItemActivityTelemetryTracker(), new WorldResetTelemetryTracker(),
            new CharacterTrayTelemetryTracker(), new UserTelemetryTracker(), new SceneTriggerTelemetryTracker(), new SeasonalTelemetryTracker(),
            new CutsceneOverTelemetryTracker(), new RaceTelemetryTracker(), new FixableTelemetryTracker(), new CloseNewContentTelemetryTracker(),
        ]);
    }

    // A tracker that fails must not keep the others from their work.
    private void ForEachTracker(System.Action<TelemetryTracker> action)
    {
        foreach (var tracker in m_TelemetryTrackers.ToArray())
        {
            Guard.Run(tracker, action);
        }
    }
}
