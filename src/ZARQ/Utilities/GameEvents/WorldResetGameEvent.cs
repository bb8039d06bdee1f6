using ZARQ.Worlds;

namespace ZARQ.Utilities;

/// <summary>A place, or all of them, are as new again.</summary>
public sealed class WorldResetGameEvent : BaseGameEvent
{
    private WorldResetGameEvent()
    {
    }

    /// <summary>None for all locations.</summary>
    public Location ResetLocation { get; private init; }

    /// <summary>0 when everything was reset.</summary>
    public int TreatsCollectedInLocationSinceReset { get; private init; }

    public bool IsTriggeredByFtux { get; private init; }

    public bool IsFullReset => ResetLocation == Location.None;

    public static void SendEvent(Location resetLocation, int treatsCollectedInLocationSinceReset, bool isTriggeredByFtux)
        => GameEventDispatcher.DispatchEvent(new WorldResetGameEvent
        {
            ResetLocation = resetLocation,
            TreatsCollectedInLocationSinceReset = resetLocation == Location.None ? 0 : treatsCollectedInLocationSinceReset,
            IsTriggeredByFtux = isTriggeredByFtux,
        });
}
