using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>A thing can be picked up from now on, or no longer.</summary>
public sealed class PickupStateChangeGameEvent : BaseGameEvent
{
    private PickupStateChangeGameEvent()
    {
    }

    public WorldObjectPickupBehaviour.ePickupType PickupType { get; private init; }

    public bool AvailableToPickup { get; private init; }

    public bool PerformTrackerCleanup { get; private init; }

    public static void SendEvent(WorldObjectPickupBehaviour.ePickupType pickupType, bool availableToPickup, bool performTrackerCleanup)
        => GameEventDispatcher.DispatchEvent(new PickupStateChangeGameEvent { PickupType = pickupType, AvailableToPickup = availableToPickup, PerformTrackerCleanup = performTrackerCleanup });
}
