using ZARQ.Characters;

namespace ZARQ.Utilities;

/// <summary>A racer enters a place for tricks, or leaves it.</summary>
public sealed class RacingZoneEvent : BaseGameEvent
{
    public enum eRacingZoneEvent
    {
        NONE = 0,
        ENTERED_TRICK = 1,
        EXIT_TRICK = 2,
    }

    private RacingZoneEvent()
    {
    }

    public Character TriggeredCharacter { get; private init; }

    public eRacingZoneEvent RaceZoneEvent { get; private init; }

    public static void SendEvent(Character triggeredCharacter, eRacingZoneEvent raceZoneEvent)
        => GameEventDispatcher.DispatchEvent(new RacingZoneEvent { TriggeredCharacter = triggeredCharacter, RaceZoneEvent = raceZoneEvent });
}
