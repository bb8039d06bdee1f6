/*
 * Reports both the start and the end of a tutorial, so handlers must look at EventType before they
 * act. SendEvent is the only way for other classes to raise it, as the constructor is private.
 */
using ZARQ.Ftux;

namespace ZARQ.Utilities;

/// <summary>A tutorial began or ended.</summary>
public sealed class FtuxGameEvent : BaseGameEvent
{
    public enum eEventType
    {
        NONE = 0,
        FTUX_STARTED = 1,
        FTUX_COMPLETED = 2,
    }

    public enum eEntryPointType
    {
        NONE = 0,
        SAUR_VALE_HARBOR_VALE_FTUX = 1,
        SAUR_VALE_HERO_MISSION = 2,
        SAUR_VALE_EXPLORATION = 3,
        MAP = 4,
    }

    private FtuxGameEvent()
    {
    }

    public eEventType EventType { get; private init; }

    public eFtuxType FtuxType { get; private init; }

    /// <summary>The way into the tutorial, or past it.</summary>
    public eEntryPointType EntryPointType { get; private init; }

    /// <summary>
    /// The combination isn't checked: an event with NONE as its type or entry point is dispatched
    /// like any other.
    /// </summary>
    public static void SendEvent(eEventType eventType, eFtuxType ftuxType, eEntryPointType entryPointType)
        => GameEventDispatcher.DispatchEvent(new FtuxGameEvent { EventType = eventType, FtuxType = ftuxType, EntryPointType = entryPointType });
}
