using ZARQ.WorldObjects;

namespace ZARQ.Utilities;

/// <summary>All things of a type are unlocked.</summary>
public sealed class ItemTypeUnlockGameEvent : BaseGameEvent
{
    private ItemTypeUnlockGameEvent()
    {
    }

    public LockedItemController.LockedByType LockedByType { get; private init; }

    public static void SendEvent(LockedItemController.LockedByType lockedByType)
        => GameEventDispatcher.DispatchEvent(new ItemTypeUnlockGameEvent { LockedByType = lockedByType });
}
