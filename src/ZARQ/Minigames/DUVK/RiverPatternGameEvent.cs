using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>Tells that a pattern on the river has appeared or gone, or that the boat heads for its ramp.</summary>
public sealed class RiverPatternGameEvent : BaseGameEvent
{
    private RiverPatternGameEvent()
    {
    }

    public enum eGameEventType
    {
        NONE = 0,
        SPAWNED = 1,
        DESTROYED = 2,

        /// <summary>Told in each frame in which the boat is near a ramp that leads over a dam.</summary>
        HEADING_TOWARDS_BEAVER_DAM_JUMP = 3,
    }

    public eGameEventType GameEventType { get; private init; }

    public RiverPattern RiverPattern { get; private init; }

    public static void SendEvent(eGameEventType gameEventType, RiverPattern riverPattern)
        => GameEventDispatcher.DispatchEvent(new RiverPatternGameEvent { GameEventType = gameEventType, RiverPattern = riverPattern });
}
