using ZARQ.Missions;

namespace ZARQ.Utilities;

/// <summary>The squad sets out on a mission.</summary>
public sealed class HeroMissionStartedGameEvent : BaseGameEvent
{
    private HeroMissionStartedGameEvent()
    {
    }

    /// <summary>The place or control from which the mission was started.</summary>
    public string EntryPoint { get; private init; }

    public HeroMissionData HeroMissionData { get; private init; }

    public static void SendEvent(string entryPoint, HeroMissionData heroMissionData)
        => GameEventDispatcher.DispatchEvent(new HeroMissionStartedGameEvent { EntryPoint = entryPoint, HeroMissionData = heroMissionData });
}
