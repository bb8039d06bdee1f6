namespace ZARQ.Utilities;

/// <summary>Kestan calls the squad.</summary>
public sealed class HeroMissionActivatedGameEvent : BaseGameEvent
{
    private HeroMissionActivatedGameEvent()
    {
    }

    public static void SendEvent() => GameEventDispatcher.DispatchEvent(new HeroMissionActivatedGameEvent());
}
