using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Saving;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>
/// The order in which items unlock, in one group for each pup or kind of treat. The saved status of a group is the number
/// of its unlocked items, and so also the index of the next item.
/// </summary>
public abstract class ItemProgression : DataAsset
{
    public abstract int LockedGroupsCount { get; }

    /// <summary>The lock id that stands for nobody.</summary>
    public abstract int NONE { get; }

    /// <summary>The number of the group that still locks an item; 0 for an unlocked item.</summary>
    public int ItemIsLockedBy(string itemId)
        => Find(item => item.Guid == itemId, out var group, out var position) is not null && !IsUnlocked(group, position) ? group.LockedByID : NONE;

    /// <summary>The id of the next item, and the key of the picture that the gift shows.</summary>
    public virtual string GetNextItemToUnlock(int lockID, out string loadingVisualKey)
    {
        var next = GetGroupByID(lockID) is { } group && group.ItemProgression.Count > GetUnlockStatus(lockID)
            ? group.ItemProgression[Math.Max(GetUnlockStatus(lockID), 0)]
            : null;
        loadingVisualKey = next?.LoadingVisualKey;
        return next?.Guid;
    }

    public virtual bool HasUnlockedAllRewards(int lockID)
        => GetGroupByID(lockID) is not { } group || group.ItemProgression.Count - 1 < GetUnlockStatus(group.LockedByID);

    /// <summary>How many items are unlocked; more than there are means all.</summary>
    public abstract int GetUnlockStatus(int lockID);

    public abstract LockedItems GetGroupByIndex(int index);

    public LockedItems GetGroupByID(int lockID)
    {
        foreach (var group in Groups())
        {
            if (group.LockedByID == lockID)
            {
                return group;
            }
        }
        return null;
    }

    public bool IsTypeLocked(LockedItemController.LockedByType type)
        => Find(item => item.LockedByType == type, out var group, out var position) is not null && !IsUnlocked(group, position);

    public LockedItemController.LockedByType GetLockedByType(string prizeId, out int lockID)
    {
        var item = Find(item => item.Guid == prizeId, out var group, out _);
        lockID = group?.LockedByID ?? NONE;
        return item?.LockedByType ?? LockedItemController.LockedByType.NONE;
    }

    public void UnlockItem(string itemId)
    {
        foreach (var group in Groups())
        {
            if (group.UnlockItem(itemId))
            {
                return;
            }
        }
    }

    public string GetTelemetryName(string itemId) => Find(item => item.Guid == itemId, out _, out _)?.TelemetryName;

    public string GetLoadingVisualKey(string itemId) => Find(item => item.Guid == itemId, out _, out _)?.LoadingVisualKey;

    private bool IsUnlocked(LockedItems group, int position) => CharacterProgressionConfig.IsIndexUnlocked(GetUnlockStatus(group.LockedByID), position);

    private IEnumerable<LockedItems> Groups()
    {
        for (var i = 0; i < LockedGroupsCount; i++)
        {
            if (GetGroupByIndex(i) is { } group)
            {
                yield return group;
            }
        }
    }

    // The first group that lists such an item decides.
    private LockedItemID Find(Predicate<LockedItemID> isWanted, out LockedItems group, out int position)
    {
        foreach (var candidate in Groups())
        {
            position = candidate.ItemProgression.FindIndex(isWanted);
            if (position >= 0)
            {
                group = candidate;
                return candidate.ItemProgression[position];
            }
        }
        (group, position) = (null, -1);
        return null;
    }

    /// <summary>The items of one lock, in the order in which they unlock.</summary>
    [Serializable]
    public abstract class LockedItems
    {
        public string Name = "";

        public List<LockedItemID> ItemProgression = [];

        /// <summary>The name of the saved status is made from this value's text.</summary>
        public abstract object SaveKey { get; }

        public abstract int LockedByID { get; }

        /// <summary>Unlocks everything up to this item, and says whether it is one of these.</summary>
        public bool UnlockItem(string itemId)
        {
            var position = ItemProgression.FindIndex(item => item.Guid == itemId);
            if (position < 0)
            {
                return false;
            }
            SaveManager.Instance?.Save(string.Format(CharacterProgressionConfig.CHARACTER_UNLOCKS_SAVE_KEY_FORMAT, SaveKey), position + 1, true);
            return true;
        }
    }

    [Serializable]
    public sealed class LockedItemID
    {
        public string TelemetryName = "";

        /// <summary>The id of the item's place and of its badge.</summary>
        public string Guid = "";

        public LockedItemController.LockedByType LockedByType;

        /// <summary>The key of the picture that the open gift shows; empty for no picture.</summary>
        public string LoadingVisualKey = "";
    }
}
