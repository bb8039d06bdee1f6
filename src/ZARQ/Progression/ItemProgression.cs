using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>Which items unlock, by whom and in which order.</summary>
public abstract class ItemProgression : DataAsset
{
    public abstract int LockedGroupsCount { get; }

    /// <summary>The lock id that stands for nobody.</summary>
    public abstract int NONE { get; }

    /// <summary>Who still locks an item.</summary>
    public int ItemIsLockedBy(string itemId) => NONE;

    /// <summary>The id of the next item, and what is shown of it in the gift.</summary>
    public virtual string GetNextItemToUnlock(int lockID, out string loadingVisualKey)
    {
        loadingVisualKey = null;
        return null;
    }

    public virtual bool HasUnlockedAllRewards(int lockID) => true;

    /// <summary>How many items are unlocked.</summary>
    public abstract int GetUnlockStatus(int lockID);

    public abstract LockedItems GetGroupByIndex(int index);

    public LockedItems GetGroupByID(int lockID) => null;

    public bool IsTypeLocked(LockedItemController.LockedByType type) => false;

    public LockedItemController.LockedByType GetLockedByType(string prizeId, out int lockID)
    {
        lockID = NONE;
        return LockedItemController.LockedByType.NONE;
    }

    public void UnlockItem(string itemId)
    {
    }

    public string GetTelemetryName(string itemId) => null;

    /// <summary>The items of one lock, in the order in which they unlock.</summary>
    [Serializable]
    public abstract class LockedItems
    {
        public string Name = "";

        public List<LockedItemID> ItemProgression = [];

        /// <summary>Its text names the saved status.</summary>
        public abstract object SaveKey { get; }

        public abstract int LockedByID { get; }

        public bool UnlockItem(string itemId) => false;
    }

    [Serializable]
    public sealed class LockedItemID
    {
        public string TelemetryName = "";

        /// <summary>The id of the item's place and of its badge.</summary>
        public string Guid = "";

        public LockedItemController.LockedByType LockedByType;

        /// <summary>What is seen in the gift while it opens; empty for nothing.</summary>
        public string LoadingVisualKey = "";
    }
}
