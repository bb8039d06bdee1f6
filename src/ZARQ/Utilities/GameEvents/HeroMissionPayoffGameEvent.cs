namespace ZARQ.Utilities;

/// <summary>The thanks for a mission are over.</summary>
public sealed class HeroMissionPayoffGameEvent : BaseGameEvent
{
    private HeroMissionPayoffGameEvent()
    {
    }

    public static void SendEvent() => GameEventDispatcher.DispatchEvent(new HeroMissionPayoffGameEvent());
}
