using ZARQ.Missions;

namespace ZARQ.Utilities;

/// <summary>Kestan calls the squad.</summary>
public sealed class HeroMissionActivatedGameEvent : BaseGameEvent
{
    private HeroMissionActivatedGameEvent()
    {
    }

    /// <summary>The mission that he calls for; null when he has none.</summary>
    public HeroMissionData HeroMissionData { get; private init; }

    public static void SendEvent(HeroMissionData mission = null) => GameEventDispatcher.DispatchEvent(new HeroMissionActivatedGameEvent { HeroMissionData = mission });
}
