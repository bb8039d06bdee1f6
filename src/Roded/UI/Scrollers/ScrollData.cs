using System.Collections.Generic;
using Engine.Objects;

namespace Roded.UI.Scrollers;

/// <summary>The entries of a list in their order.</summary>
public class ScrollData : SceneComponent
{
    public List<ScrollDataItem> ComponentList = [];

    /// <summary>Takes all entries that stand below it.</summary>
    public bool AutoFeedComponentList = true;

    /// <summary>By their names, then.</summary>
    public bool ShouldSortComponentList = true;

    /// <summary>Of one entry, or null.</summary>
    public string HighlightedItemId { get; protected set; }

    public bool IsInitialized { get; protected set; }

    /// <returns>-1 when there is none.</returns>
    public virtual int GetIndex(string itemID)
    {
        // Asked for in each frame while a list moves.
        for (var i = 0; i < ComponentList.Count; i++)
        {
            if (ComponentList[i].ItemID == itemID)
            {
                return i;
            }
        }
        return -1;
    }

    [AliveOrNull]
    public ScrollDataItem GetScrollDataItemItemByItemID(string itemID) => GetIndex(itemID) is >= 0 and var index ? IfAlive(ComponentList[index]) : null;

    /// <summary>Before another one, or at the end. One that is in the list already is taken out of it.</summary>
    public virtual void InsertBefore(ScrollDataItem item, ScrollDataItem nextItem)
    {
        if (!Alive(item) || ComponentList.Remove(item))
        {
            return;
        }
        var place = Alive(nextItem) ? GetIndex(nextItem.ItemID) : -1;
        ComponentList.Insert(place < 0 ? ComponentList.Count : place, item);
    }

    /// <summary>Behind another one, or at the beginning, wherever it stood before.</summary>
    public virtual void InsertAfter(ScrollDataItem item, ScrollDataItem previousItem)
    {
        ComponentList.Remove(item);
        if (Alive(item))
        {
            ComponentList.Insert(Alive(previousItem) ? GetIndex(previousItem.ItemID) + 1 : 0, item);
        }
    }

    /// <summary>Finds its entries and hides them until a list shows them.</summary>
    public virtual void Initialization(bool force)
    {
        if (IsInitialized && !force)
        {
            return;
        }
        if (AutoFeedComponentList)
        {
            ComponentList.Clear();
            FeedComponentList();
        }
        foreach (var item in ComponentList)
        {
            SetComponentVisible(item, false);
        }
        IsInitialized = true;
    }

    public virtual void FeedComponentList()
    {
        RefreshComponentList();
        if (ShouldSortComponentList)
        {
            ComponentList.Sort(static (a, b) => a.CompareTo(b));
        }
    }

    public virtual void RefreshComponentList() => ComponentList = GetComponentsInChildren<ScrollDataItem>(includeInactive: true);

    /// <summary>Only one entry at a time.</summary>
    public virtual void HighlightItem(string itemID)
    {
        if (string.IsNullOrEmpty(itemID) || itemID == HighlightedItemId)
        {
            return;
        }
        HighlightedItemId = itemID;
        foreach (var item in ComponentList)
        {
            if (IsShown(item))
            {
                ShowHighlight(item);
            }
        }
    }

    public virtual void UnHighlightItem()
    {
        if (HighlightedItemId is null)
        {
            return;
        }
        foreach (var item in ComponentList)
        {
            if (IsShown(item) && item.ItemID == HighlightedItemId)
            {
                UnhighlightData(item);
            }
        }
        HighlightedItemId = null;
    }

    public virtual void SetComponentVisible(ScrollDataItem item, bool visible)
    {
        if (Alive(item) && Alive(item.ToBeDisplayed))
        {
            item.ToBeDisplayed.SetActive(visible);
            ShowHighlight(item);
        }
    }

    public virtual void HighlightData(ScrollDataItem item) => item.HighlightItem(true);

    public virtual void UnhighlightData(ScrollDataItem item) => item.HighlightItem(false);

    protected override void OnCreated() => Initialization(false);

    protected override void OnDestroyed()
    {
        ComponentList?.Clear();
        ComponentList = null;
    }

    private static bool IsShown(ScrollDataItem item) => Alive(item) && Alive(item.ToBeDisplayed) && item.ToBeDisplayed.ActiveInHierarchy;

    private void ShowHighlight(ScrollDataItem item)
    {
        if (item.ItemID == HighlightedItemId)
        {
            HighlightData(item);
        }
        else
        {
            UnhighlightData(item);
        }
    }
}
