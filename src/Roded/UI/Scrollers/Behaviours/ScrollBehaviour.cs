using System;
using Engine;
using Engine.Numbers;
using Roded.Pausing;

namespace Roded.UI.Scrollers.Behaviours;

/// <summary>
/// Moves the containers of a list with a finger or by itself. A container that leaves at one end comes in again at the other with the next
/// entry. "Upwards" is the direction in which later entries appear: up, or to the left. This behaviour stops where the finger leaves it.
/// </summary>
public class ScrollBehaviour
{
    // Kept as an object, as it is sent so often that each new one would make garbage.
    private static readonly object s_itemSnapped = ScrollItemNotifyState.ItemSnapped;
    private static readonly object s_scrollFinished = ScrollItemNotifyState.ScrollFinished;
    private static readonly object s_scrollStarted = ScrollItemNotifyState.ScrollStarted;

    /// <summary>On its way to an entry it may pass that once.</summary>
    protected bool IgnoreScrollOnIndex;

    protected bool IsWithinDragAngle;
    protected bool ItemContainerTouched;

    // The two last places of the finger, and when it was there.
    protected Vector3 PreviousPosition;
    protected double PreviousTime;
    protected Vector3 ScrollStartPosition;
    protected double ScrollStartTime;

    /// <summary>Which way it moves by itself along its axis: 1 or -1.</summary>
    protected float ScrollDirectionModifier = -1;

    protected int ScrollingToIndex;
    protected ScrollItemController ScrollItemController;
    private float _snapSpeed;

    public ScrollBehaviour(ScrollItemController controller)
    {
        ScrollItemController = controller;
        ScrollVelocity = CurrentVelocity = controller.ScrollVelocity;
        SnapSpeed = controller.SnapSpeed;
    }

    public float SnapSpeed
    {
        get => _snapSpeed;
        set => _snapSpeed = MathF.Max(0, value);
    }

    public bool IsScrolling { get; protected set; }

    /// <summary>Its entries have moved since it was last at rest, so they don't take taps.</summary>
    public bool IsScrollControllerMoved { get; protected set; }

    public bool IsInitialized { get; protected set; }

    public float ScrollVelocity { get; set; } = 1136;

    /// <summary>The container at the beginning, and the one at the end.</summary>
    public int TopIndex { get; protected set; }

    public int BottomIndex { get; protected set; }

    /// <summary>An entry is being taken out of the list.</summary>
    public bool IsItemContainerDragged { get; protected set; }

    public bool IsScrollLooping { get; protected set; }

    /// <summary>Whether there are more entries than room.</summary>
    public virtual bool IsScrollable { get; set; } = true;

    /// <summary>Whether the list stands still while the game is paused.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public float CurrentVelocity { get; protected set; }

    /// <summary>How far it moves by itself in this frame.</summary>
    public virtual float Displacement => Clock.Delta * ScrollDirectionModifier * MathF.Abs(CurrentVelocity);

    public bool IsWinthinDragAngle => IsWithinDragAngle;

    public bool IsItemContainerTouched => ItemContainerTouched;

    public int ScrollDirection => (int)ScrollDirectionModifier;

    public int ScrollToIndex => ScrollingToIndex;

    protected bool IsVertical => ScrollItemController.IsVertical;

    protected int Axis => IsVertical ? 1 : 0;

    /// <summary>Comes to rest with an entry in the middle, and takes its time for that.</summary>
    protected bool SnapsSlowly => SnapSpeed > 0 && ScrollItemController.SnapItems;

    private int EntryCount => ScrollItemController.ScrollData.ComponentList.Count;

    public virtual void Initialize(ScrollItemController controller)
    {
        if (!IsInitialized)
        {
            (IsInitialized, ScrollItemController) = (true, controller);
            ResetScrollState();
            (TopIndex, BottomIndex) = (controller.GetTopIndex(), controller.GetBottomIndex());
        }
    }

    public virtual void Update()
    {
        if (IsScrolling && !(IsHandlingPauseManager && PauseManager.Existing is { IsPaused: true }))
        {
            Scroll();
        }
    }

    /// <summary>Stops the list. False when there is nothing to scroll.</summary>
    public virtual bool OnScrollTouchStart(ScrollTouchController area)
    {
        ResetScrollState();
        ScrollStartPosition = PreviousPosition = area.DragPositionOffSet;
        ScrollStartTime = PreviousTime = Clock.Now;
        for (var i = 0; i < ScrollItemController.ItemContainers.Count; i++)
        {
            KeepOffset(i, PreviousPosition);
        }
        ScrollItemController.NotifyObservers(area);
        return IsScrollable;
    }

    public virtual void OnScrollTouchMoved(ScrollTouchController area)
    {
        IsWithinDragAngle = false;
        var finger = area.DragPositionOffSet;
        var way = finger - PreviousPosition;
        var along = way[Axis];
        if (IsScrollable && area.TouchSubState != ScrollTouchSubStates.TouchFail && along != 0
            && MathF.Abs(way[1 - Axis] / along) < ScrollItemController.MaxScrollableAngleRatio)
        {
            IsWithinDragAngle = true;
            MoveAlong(finger, along);
        }
        (ScrollStartPosition, ScrollStartTime) = (PreviousPosition, PreviousTime);
        (PreviousPosition, PreviousTime) = (finger, Clock.Now);
        ScrollItemController.FindSelectedComponent();
        if (IsScrollControllerMoved)
        {
            ScrollItemController.NotifyObservers(area);
        }
    }

    public virtual void OnScrollTouchEnd(ScrollTouchController area)
    {
        ScrollItemController.NotifyObservers(area);
        if (SnapsSlowly)
        {
            ScrollTo(SnapSpeed, ScrollItemController.GetSelectedComponentIndex(), true, false);
        }
        else
        {
            OnScrollFinished();
        }
    }

    public virtual void ResetScrollState()
        => ItemContainerTouched = IsScrolling = IsScrollControllerMoved = IsItemContainerDragged = IsScrollLooping = IgnoreScrollOnIndex = false;

    public virtual void ResetScrollPreviousPosition(Vector2 position) => PreviousPosition = position;

    /// <param name="scrollToClosest">The shorter way round, in lists without an end.</param>
    /// <param name="ignoreCurrentIndex">Goes once round when it is there already.</param>
    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (!IsScrollable)
        {
            return;
        }
        var (first, last) = ScrollItemController.IsLoopable ? (EntryCount - 1, 0) : (0, EntryCount - 1);
        ScrollingToIndex = index < 0 ? first : index >= EntryCount ? last : index;
        (IsScrollLooping, CurrentVelocity, IsScrolling, IgnoreScrollOnIndex) = (false, velocity, true, ignoreCurrentIndex);
        CheckScrollDirection(scrollToClosest);
        if (IsScrolling)
        {
            ScrollItemController.NotifyObservers(s_scrollStarted);
        }
    }

    public virtual void ScrollLoop(float velocity, bool upward)
    {
        (IsScrollLooping, IsScrolling, CurrentVelocity) = (true, true, MathF.Abs(velocity));
        SetDirection(upward);
    }

    public virtual void OnItemContainerTouchStart(ItemContainer container)
    {
        ItemContainerTouched = true;
        ScrollItemController.NotifyObservers(container);
    }

    public virtual void OnItemContainerTouchMoved(ItemContainer container)
    {
        IsItemContainerDragged |= container.TouchSubState == ItemContainerTouchSubStates.TouchDrag;
        ScrollItemController.NotifyObservers(container);
    }

    public virtual void OnItemContainerTouchEnd(ItemContainer container)
    {
        ItemContainerTouched = IsItemContainerDragged = false;
        ScrollItemController.NotifyObservers(container);
    }

    /// <summary>Towards later entries, to where the point that it is dragged by is now; false at the end of the list.</summary>
    public virtual bool MoveUpwards(Vector3 position) => Move(position, upwards: true);

    /// <inheritdoc cref="MoveUpwards"/>
    public virtual bool MoveDownwards(Vector3 position) => Move(position, upwards: false);

    public virtual void StopScroll() => OnScrollFinished();

    public virtual void ResetBounds() => (TopIndex, BottomIndex) = (0, ScrollItemController.ItemContainers.Count - 1);

    protected virtual void MoveItemContainersByPositionOffset(Vector3 position)
    {
        IsScrollControllerMoved = true;
        var containers = ScrollItemController.ItemContainers;
        for (var i = 0; i < containers.Count; i++)
        {
            if (Alive(containers[i]))
            {
                var place = containers[i].Transform.Position;
                place[Axis] = position[Axis] + ScrollItemController.ScrollItemContainersOffset[i][Axis];
                containers[i].Transform.Position = place;
            }
        }
    }

    protected virtual void Scroll()
    {
        var way = Displacement;
        PreviousPosition[Axis] += way;
        MoveAlong(PreviousPosition, way);
        CheckScrollEnd();
    }

    protected virtual void OnScrollFinished()
    {
        if (ScrollItemController.SnapItems)
        {
            SnapToSelectedComponent();
        }
        ResetScrollState();
        ScrollItemController.NotifyObservers(s_scrollFinished);
    }

    /// <summary>Stops when it is where it should go.</summary>
    protected virtual void CheckScrollEnd()
    {
        if (!IsScrollLooping)
        {
            var selected = ScrollItemController.SelectedIndex;
            if (selected >= 0 && selected < ScrollItemController.ItemContainers.Count && ScrollItemController.ScrollItemReferenceIndex[selected] == ScrollingToIndex)
            {
                var past = ScrollItemController.ItemContainers[selected].Transform.Position[Axis] - ScrollItemController.CenterPoint.Position[Axis];
                if (past * ScrollDirectionModifier >= 0)
                {
                    IsScrolling = IgnoreScrollOnIndex;
                }
            }
            else
            {
                IgnoreScrollOnIndex = false;
            }
        }
        ScrollItemController.FindSelectedComponent();
        if (!IsScrolling)
        {
            OnScrollFinished();
        }
    }

    protected virtual void CheckScrollDirection(bool scrollToClosest)
    {
        ScrollItemController.FindSelectedComponent();
        var (from, to, half) = (ScrollItemController.GetSelectedComponentIndex(), ScrollingToIndex, EntryCount * 0.5f);
        if (from == to)
        {
            var off = ScrollItemController.CenterPoint.Position[Axis] - ScrollItemController.ItemContainers[ScrollItemController.SelectedIndex].Transform.Position[Axis];
            if (off == 0)
            {
                IsScrolling = IgnoreScrollOnIndex;
            }
            else
            {
                ScrollDirectionModifier = MathF.Sign(off);
            }
        }
        else if (!ScrollItemController.IsLoopable)
        {
            SetDirection(upwards: to > from);
        }
        else if (!scrollToClosest)
        {
            SetDirection(upwards: true);
        }
        else if (to > from)
        {
            SetDirection(upwards: to - from <= MathF.Floor(half));
        }
        // Both ways are as long when neither is true; then it goes on as it went.
        else if (from - to < MathF.Ceiling(half))
        {
            SetDirection(upwards: false);
        }
        else if (from - to > MathF.Floor(half))
        {
            SetDirection(upwards: true);
        }
    }

    protected virtual void SnapToSelectedComponent()
    {
        ScrollItemController.FindSelectedComponent();
        var selected = ScrollItemController.SelectedIndex;
        if (selected < 0 || selected >= ScrollItemController.ScrollItemReferenceIndex.Length)
        {
            return;
        }
        var off = ScrollItemController.ItemContainers[selected].Transform.Position - ScrollItemController.CenterPoint.Position;
        PreviousPosition -= off;
        if (IsVertical ? off.Y < 0 : off.X > 0)
        {
            MoveUpwards(PreviousPosition);
        }
        else
        {
            MoveDownwards(PreviousPosition);
        }
        OnSnapped();
    }

    protected virtual void OnSnapped() => ScrollItemController.NotifyObservers(s_itemSnapped);

    /// <summary>Whether the list has more on that side. One that went too far is brought back to where it ends.</summary>
    protected virtual bool CanMove(Vector3 position, bool upwards)
    {
        var (limit, count) = (upwards ? BottomIndex : TopIndex, ScrollItemController.ItemContainers.Count);
        if (ScrollItemController.IsLoopable || TopIndex < 0 || BottomIndex < 0 || TopIndex >= count || BottomIndex >= count)
        {
            return ScrollItemController.IsLoopable;
        }
        if (!HoldsLimit(limit, upwards))
        {
            return true;
        }
        return !StopAt(RestPlaceOf(limit, upwards), ScrollItemController.BoundsOf(limit).Center[Axis], position, upwards);
    }

    /// <summary>The container shows the last entry, or the first one on the way back.</summary>
    protected bool HoldsLimit(int container, bool upwards) => ScrollItemController.ScrollItemReferenceIndex[container] == (upwards ? EntryCount - 1 : 0);

    /// <summary>Where the middle of the last entry stands when the list ends, or that of the first one when it begins.</summary>
    protected float RestPlaceOf(int container, bool upwards)
    {
        var point = (upwards ? ScrollItemController.EndClippingPoint : ScrollItemController.BeginClippingPoint).Position[Axis];
        var inwards = upwards == IsVertical ? 1 : -1;
        return point + inwards * (ScrollItemController.PaddingPerItem + ScrollItemController.BoundsOf(container).Extents[Axis]);
    }

    /// <summary>True when it has come to its end, where it is brought exactly.</summary>
    protected bool StopAt(float limit, float place, Vector3 position, bool upwards)
    {
        var beyond = place - limit;
        if (upwards == IsVertical ? beyond < 0 : beyond > 0)
        {
            return false;
        }
        OffsetContainers(beyond, position);
        return true;
    }

    /// <summary>Moves everything back. From the point that it is dragged by now, it moves as soon as that turns round.</summary>
    protected virtual void OffsetContainers(float offset, Vector3 position)
    {
        for (var i = 0; i < ScrollItemController.ItemContainers.Count; i++)
        {
            if (Alive(ScrollItemController.ItemContainers[i]))
            {
                if (offset != 0)
                {
                    var transform = ScrollItemController.ItemContainers[i].Transform;
                    var place = transform.Position;
                    place[Axis] -= offset;
                    transform.Position = place;
                }
                KeepOffset(i, position);
            }
        }
    }

    /// <summary>Brings containers that have left the list in again at its other end.</summary>
    protected virtual void SwitchItemContainers(Vector3 position, bool upwards)
    {
        var list = ScrollItemController;
        // On a vertical list upwards is where numbers grow, on the other one where they shrink.
        var direction = upwards == IsVertical ? 1 : -1;
        for (var i = 0; i < list.ItemContainers.Count; i++)
        {
            var (leaving, last) = upwards ? (TopIndex, BottomIndex) : (BottomIndex, TopIndex);
            var edge = (upwards ? list.BeginClippingPoint : list.EndClippingPoint).Position[Axis];
            if ((list.ItemContainers[leaving].Transform.Position[Axis] - edge) * direction <= list.BoundsOf(leaving).Extents[Axis])
            {
                return;
            }
            var shown = list.ScrollItemReferenceIndex[last];
            var next = upwards ? list.GetNextDataIndex(shown) : list.GetPreviousDataIndex(shown);
            if (!list.IsLoopable && (upwards ? next <= shown : next >= shown))
            {
                return;
            }
            list.ScrollItemReferenceIndex[leaving] = next;
            list.UpdateContainerImage(leaving);
            var neighbour = list.BoundsOf(last);
            list.Place(leaving, neighbour.Center[Axis] - direction * (neighbour.Extents[Axis] + list.BoundsOf(leaving).Extents[Axis] + list.PaddingPerItem));
            KeepOffset(leaving, position);
            (TopIndex, BottomIndex) = upwards ? (list.GetNextIndex(leaving), leaving) : (leaving, list.GetPreviousIndex(leaving));
        }
    }

    protected void SetDirection(bool upwards) => ScrollDirectionModifier = upwards == IsVertical ? 1 : -1;

    private bool Move(Vector3 position, bool upwards)
    {
        if (CanMove(position, upwards))
        {
            MoveItemContainersByPositionOffset(position);
            SwitchItemContainers(position, upwards);
            if (CanMove(position, upwards))
            {
                return true;
            }
        }
        ResetScrollState();
        return false;
    }

    private void MoveAlong(Vector3 position, float way)
    {
        if (way == 0)
        {
            return;
        }
        if (way > 0 == IsVertical)
        {
            MoveUpwards(position);
        }
        else
        {
            MoveDownwards(position);
        }
    }

    private void KeepOffset(int container, Vector3 position)
        => ScrollItemController.ScrollItemContainersOffset[container][Axis] = ScrollItemController.ItemContainers[container].Transform.Position[Axis] - position[Axis];
}
