using ZARQ.Entity;
using ZARQ.Worlds;

namespace ZARQ.Utilities;

/// <summary>A prize is on its way.</summary>
public sealed class RewardReceivedGameEvent : BaseGameEvent
{
    private RewardReceivedGameEvent()
    {
    }

    public bool IsSuperTreat { get; private init; }

    public Location RewardLocation { get; private init; }

    /// <summary>Which item it is stays with the sender.</summary>
    public static void SendEvent(bool isSuperTreat, LockedItemEntityData lockedItemData, Location rewardLocation)
        => GameEventDispatcher.DispatchEvent(new RewardReceivedGameEvent { IsSuperTreat = isSuperTreat, RewardLocation = rewardLocation });
}
