/*
 * Lays a list's entries out between two clipping points and passes touches and frames on to a
 * scroll behaviour that does the moving. Initialize makes the behaviour and two tables, indexed by
 * container, that hold the entry shown and the container's offset. InitContainers then fills the
 * tables, works out the padding, places the containers, brings the start entry to its place and
 * chooses the container nearest the middle. From then on OnFrame lays the list out again if its
 * ends moved, and lets the behaviour go on. The tables must keep the length of ItemContainers, so
 * they are made anew when that changes.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Debugging;
using Roded.Patterns.Observer;
using Roded.UI.Scrollers.Behaviours;

namespace Roded.UI.Scrollers;

/// <summary>
/// InitBehaviour turns the first three into a new ScrollBehaviour, MomentumScrollBehaviour or
/// OneSlideScrollBehaviour; the last keeps the object that is already there.
/// </summary>
public enum ScrollItemBehaviour
{
    Standard = 0,
    Momentum = 1,
    Oneslide = 2,

    /// <summary>Whatever <see cref="ScrollItemController.CurrentScrollBehaviour"/> was given.</summary>
    Custom = 3,
}

/// <summary>
/// A list that scrolls between two points, from top to bottom or from left to right. Its few containers are laid out one
/// after another, and those that leave at one end come in again at the other with the next entry. How it moves is up to its
/// behaviour.
/// </summary>
public class ScrollItemController : BaseItemController
{
    private const float LeastThreshold = 0.01f;

    // Of its length, in units of the interface.
    private const float LeastChange = 0.5f;

    // Told so often that each would leave garbage.
    private static readonly object s_itemSelected = ScrollItemNotifyState.ItemSelected;

    /// <summary>A finger that moves further off the list's way doesn't push it.</summary>
    public float MaxScrollableAngleInDegrees = 30;

    /// <summary>
    /// Null until InitBehaviour has run or one was given, and again after OnDestroyed, so calls to
    /// it check for null first. The settings below are passed on to it as they change.
    /// </summary>
    private ScrollBehaviour _scrollBehaviour;

    [Authored]
    private bool _isLoopable;

    [Authored]
    private bool _snapItems;

    [Authored]
    private ScrollItemBehaviour _scrollBehaviourType;

    [Authored]
    private bool _forceAlignToCenter;

    [Authored]
    private float _scrollVelocity = 1136;

    [Authored]
    private float _snapSpeed;

    [Authored]
    private float _decceleration = 5000;

    [Authored]
    private bool _ignoreTapOnScrollingMomentum;

    [Authored]
    private bool _areLimitItemsCentered;

    [Authored]
    private float _velocityThreshold = 1136;

    [Authored]
    private float _scrollThreshold = 0.25f;

    [Authored]
    private bool _useFixedSpacing = true;

    [Authored]
    private bool _evenlySpaceNonScrollable = true;

    // Between its ends, when its entries were laid out.
    private float _laidOutLength;

    /// <summary>For each container the place of its entry in the list.</summary>
    [NotAuthored]
    public int[] ScrollItemReferenceIndex;

    /// <summary>For each container its way from the point that the finger drags.</summary>
    [NotAuthored]
    public Vector3[] ScrollItemContainersOffset;

    /// <summary>
    /// Tangent of MaxScrollableAngleInDegrees, worked out in Initialize. A later change of the
    /// angle has no effect here until Initialize is forced.
    /// </summary>
    [NotAuthored]
    public float MaxScrollableAngleRatio;

    /// <summary>
    /// Set by AssignPadding at each layout, and then replaced in InitContainers when a list that
    /// can't scroll is spread evenly.
    /// </summary>
    [NotAuthored]
    public float PaddingPerItem;

    /// <summary>
    /// Written together with CurrentDataItemIndex when another container is chosen. It is the entry
    /// that the former container shows at that moment, read from the table then.
    /// </summary>
    public int PreviousDataItemIndex { get; protected set; }

    public int CurrentDataItemIndex { get; protected set; }

    /// <summary>Giving it one makes the kind <see cref="ScrollItemBehaviour.Custom"/>.</summary>
    public ScrollBehaviour CurrentScrollBehaviour
    {
        get => _scrollBehaviour;
        set
        {
            (_scrollBehaviour, _scrollBehaviourType) = (value, ScrollItemBehaviour.Custom);
            // The kind is already Custom here, so InitBehaviour initializes the given behaviour
            // instead of replacing it. Before the list is initialized nothing more is done, as
            // Initialize gets there by itself.
            if (IsInitialized)
            {
                InitBehaviour();
            }
        }
    }

    /// <summary>After the last entry comes the first one again.</summary>
    public bool IsLoopable
    {
        get => _isLoopable;
        set => _isLoopable = value;
    }

    /// <summary>Comes to rest with an entry exactly in the middle.</summary>
    public bool SnapItems
    {
        get => _snapItems;
        set => _snapItems = value;
    }

    public ScrollItemBehaviour ScrollBehaviourType
    {
        get => _scrollBehaviourType;
        // Just stores the kind. A behaviour that already runs stays until InitBehaviour is called
        // again, for example by a forced Initialize.
        set => _scrollBehaviourType = value;
    }

    /// <summary>For those who use the list; it pays no heed to it itself.</summary>
    public bool ForceAlignToCenter
    {
        get => _forceAlignToCenter;
        set => _forceAlignToCenter = value;
    }

    // All speeds in units of the interface a second.

    /// <summary>On the way to an entry.</summary>
    public float ScrollVelocity
    {
        get => _scrollVelocity;
        set
        {
            // The sign is dropped, so -1136 becomes 1136; a speed here says nothing about the
            // direction.
            _scrollVelocity = MathF.Abs(value);
            _scrollBehaviour?.ScrollVelocity = _scrollVelocity;
        }
    }

    /// <summary>On the last bit of the way into the middle; 0 jumps.</summary>
    public float SnapSpeed
    {
        get => _snapSpeed;
        set
        {
            // A negative speed counts as 0, which means a jump.
            _snapSpeed = MathF.Max(0, value);
            _scrollBehaviour?.SnapSpeed = _snapSpeed;
        }
    }

    /// <summary>How much speed a list that was flung loses in a second.</summary>
    public float Decceleration
    {
        get => _decceleration;
        set
        {
            _decceleration = MathF.Abs(value);
            (_scrollBehaviour as MomentumScrollBehaviour)?.Decceleration = _decceleration;
        }
    }

    /// <summary>A tap that stops a flung list does nothing else.</summary>
    public bool IgnoreTapOnScrollingMomentum
    {
        get => _ignoreTapOnScrollingMomentum;
        set
        {
            _ignoreTapOnScrollingMomentum = value;
            (_scrollBehaviour as MomentumScrollBehaviour)?.IgnoreTapOnScrollingMomentum = value;
        }
    }

    /// <summary>One-slide lists stop with their first and last entry in the middle.</summary>
    public bool AreLimitItemsCentered
    {
        get => _areLimitItemsCentered;
        set
        {
            _areLimitItemsCentered = value;
            (_scrollBehaviour as OneSlideScrollBehaviour)?.AreLimitItemsCentered = value;
        }
    }

    /// <summary>From here on a one-slide list was flung.</summary>
    public float VelocityThreshold
    {
        get => _velocityThreshold;
        set
        {
            _velocityThreshold = MathF.Abs(value);
            (_scrollBehaviour as OneSlideScrollBehaviour)?.VelocityThreshold = _velocityThreshold;
        }
    }

    /// <summary>The share of an entry that a one-slide list must be pushed to go on; 0.01 to 0.5.</summary>
    public float ScrollThreshold
    {
        get => _scrollThreshold;
        set
        {
            // Values outside are pulled to the nearer limit: 0 becomes 0.01.
            _scrollThreshold = Math.Clamp(value, LeastThreshold, OneSlideScrollBehaviour.MaxScrollThreshold);
            (_scrollBehaviour as OneSlideScrollBehaviour)?.ScrollThreshold = _scrollThreshold;
        }
    }

    /// <summary>Entries have <see cref="BaseItemController.FixedPadding"/> between them; else they fill the list.</summary>
    public bool UseFixedSpacing
    {
        get => _useFixedSpacing;
        set => _useFixedSpacing = value;
    }

    /// <summary>Few entries spread over the whole list.</summary>
    public bool EvenlySpaceNonScrollable
    {
        get => _evenlySpaceNonScrollable;
        set => _evenlySpaceNonScrollable = value;
    }

    public bool IsScrolling => _scrollBehaviour is { IsScrolling: true };

    public bool IsScrollable => _scrollBehaviour is { IsScrollable: true };

    public override bool IsItemControllerMoved => _scrollBehaviour is { IsScrollControllerMoved: true };

    public override bool IsItemContainerDragged => _scrollBehaviour is { IsItemContainerDragged: true };

    public override bool IsScrollingMomentum => _scrollBehaviour is MomentumScrollBehaviour { IsScrollingMomentum: true };

    /// <summary>
    /// 0 when there is no living ScrollData, so range checks against it fail without a test for
    /// null.
    /// </summary>
    private int EntryCount => Alive(ScrollData) ? ScrollData.ComponentList.Count : 0;

    /// <summary>
    /// Measured anew at each call, because the ends can move while the list is in use.
    /// </summary>
    private float Length => (BeginClippingPoint.Position - EndClippingPoint.Position).Length;

    /// <summary>
    /// An index that CanScrollToIndex refuses is dropped without a warning, so callers may ask for
    /// one past either end.
    /// </summary>
    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (_scrollBehaviour is not null && CanScrollToIndex(index))
        {
            _scrollBehaviour.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        }
    }

    public virtual void ScrollTo(float velocity, string itemID, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        // GetIndex answers -1 for an id it doesn't find, and then there is a warning instead of a
        // movement.
        if (Alive(ScrollData) && ScrollData.GetIndex(itemID) is not -1 and var index)
        {
            ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        }
        else
        {
            Devorni.LogWarning("Invalid index to scroll to", this);
        }
    }

    public virtual void ScrollToNext() => ScrollBy(1);

    public virtual void ScrollToPrevious() => ScrollBy(-1);

    public virtual void ScrollToNearest() => ScrollBy(0);

    /// <summary>
    /// Takes two containers or more. A loopable list accepts numbers beyond its ends, such as -1 or
    /// the entry count, and the behaviour gets them unwrapped; any other list refuses them.
    /// </summary>
    public virtual bool CanScrollToIndex(int index) => ItemContainers.Count > 1 && Alive(ScrollData) && (_isLoopable || (index >= 0 && index < EntryCount));

    /// <summary>At once, without any movement.</summary>
    public override void SnapToItem(int index)
    {
        // May be called before the list was set up; without this the tables that the layout writes
        // to wouldn't exist yet.
        Initialize(false);
        if (index >= 0 && index < EntryCount)
        {
            // The old scroll state must go before the layout, or the behaviour would carry a
            // movement over into the new positions.
            ClearScrollController();
            InitContainers(index, true);
        }
    }

    public override void SnapToItem(string itemID)
    {
        if (Alive(ScrollData) && ScrollData.GetIndex(itemID) is not -1 and var index)
        {
            SnapToItem(index);
        }
        else
        {
            Devorni.LogWarning("SnapToItem: Invalid index to snap to, requested name was: " + itemID, this);
        }
    }

    /// <summary>Round and round until it is stopped.</summary>
    public virtual void ScrollLoop(float velocity, bool upward)
    {
        if (_isLoopable)
        {
            // A speed of 0 stands for the list's own ScrollVelocity. The sign of any other is
            // dropped, since upward gives the direction.
            _scrollBehaviour?.ScrollLoop(velocity == 0 ? _scrollVelocity : MathF.Abs(velocity), upward);
        }
    }

    public virtual void StopScroll() => _scrollBehaviour?.StopScroll();

    /// <summary>Shows the whole list once, as if it was flung.</summary>
    public override void Scroll360Momentum() => (_scrollBehaviour as MomentumScrollBehaviour)?.Scroll360();

    /// <summary>Shows it anew from its beginning, after entries came or went.</summary>
    public virtual void ResetScrollController()
    {
        Initialize(false);
        if (Alive(ScrollData))
        {
            ClearScrollController();
            AdjustNbItemContainer(-1);
            InitContainers(0, false);
        }
    }

    public override void ClearScrollController()
    {
        // The behaviour lets go of its scroll state before the base class clears the containers.
        _scrollBehaviour?.ResetScrollState();
        base.ClearScrollController();
    }

    /// <summary>
    /// Goes from the chosen container through the table to its entry, choosing one first if
    /// SelectedIndex is -1. Null if that container has no valid entry or the entry is no longer
    /// alive.
    /// </summary>
    [AliveOrNull]
    public override ScrollDataItem GetSelectedComponent()
    {
        Initialize(false);
        if (SelectedIndex == -1)
        {
            FindSelectedComponent();
        }
        return DataIndexOf(SelectedIndex) is >= 0 and var index && index < EntryCount ? IfAlive(ScrollData.ComponentList[index]) : null;
    }

    /// <summary>
    /// Gives the place in the list, not the number of the container. It reads the table without a
    /// range check, so there must be at least one container.
    /// </summary>
    public virtual int GetSelectedComponentIndex()
    {
        Initialize(false);
        if (SelectedIndex == -1)
        {
            FindSelectedComponent();
        }
        return ScrollItemReferenceIndex[SelectedIndex];
    }

    /// <summary>Which container shows an entry; the first one when none does.</summary>
    public virtual int GetItemContainerIndex(int dataIndex) => Math.Max(0, Array.IndexOf(ScrollItemReferenceIndex, dataIndex, 0, ItemContainers.Count));

    // The containers stand in a ring, and so do the entries.

    public virtual int GetPreviousIndex(int index) => index > 0 ? index - 1 : ItemContainers.Count - 1;

    /// <summary>
    /// With four containers 3 is followed by 0.
    /// </summary>
    public virtual int GetNextIndex(int index) => index + 1 < ItemContainers.Count ? index + 1 : 0;

    /// <summary>
    /// Before the first entry comes the last: with ten entries 0 leads to 9. Without living
    /// ScrollData there is nothing to wrap around, and 0 gives -1.
    /// </summary>
    public virtual int GetPreviousDataIndex(int index) => index > 0 || !Alive(ScrollData) ? index - 1 : EntryCount - 1;

    public virtual int GetNextDataIndex(int index) => index + 1 < EntryCount ? index + 1 : 0;

    /// <summary>The container next to the beginning.</summary>
    public virtual int GetTopIndex() => FindOutermost(IsVertical ? 1 : -1);

    /// <summary>
    /// Vertical lists run towards smaller Y and horizontal ones towards larger X, hence the
    /// opposite signs.
    /// </summary>
    public virtual int GetBottomIndex() => FindOutermost(IsVertical ? -1 : 1);

    public virtual float GetSelectedItemSpace()
    {
        // The collider's length, how far the container's own position is off the collider's
        // middle, and half a padding, all doubled. A collider of 100 centred on its container with
        // a padding of 20 gives 2 * (100 + 0 + 10) = 220.
        var bounds = BoundsOf(SelectedIndex);
        return 2 * (bounds.Size[Axis] + (ItemContainers[SelectedIndex].Transform.Position[Axis] - bounds.Center[Axis]) + PaddingPerItem * 0.5f);
    }

    /// <summary>Those that come before a point of the world.</summary>
    public List<SceneObject> GetItemContainersBefore(Vector3 point) => ItemContainers.FindAll(container => Alive(container) && IsBefore(container, point));

    /// <summary>
    /// The comparison is strict, so a container exactly at the point is neither before nor after
    /// it.
    /// </summary>
    public List<SceneObject> GetItemContainersAfter(Vector3 point) => ItemContainers.FindAll(container => Alive(container) && IsBefore(point, container));

    /// <summary>The nearest of them, but for one entry.</summary>
    [AliveOrNull]
    public ItemContainer GetItemContainerBefore(Vector3 point, string excludedID) => FindNearest(GetItemContainersBefore(point), point, container => container.ItemID == excludedID);

    /// <inheritdoc cref="GetItemContainerBefore"/>
    [AliveOrNull]
    public ItemContainer GetItemContainerAfter(Vector3 point, string excludedID)
        => FindNearest(GetItemContainersAfter(point), point, container => Alive(container.ScrollDataItem) && container.ScrollDataItem.ItemID == excludedID);

    /// <summary>One container takes the place of another.</summary>
    public virtual void UpdateItemContainersList(SceneObject newContainer, SceneObject oldContainer)
    {
        Initialize(false);
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            if (ItemContainers[i] == oldContainer)
            {
                // The tables aren't touched: the new container takes over the entry index and the
                // offset of its slot.
                ItemContainers[i] = newContainer;
            }
        }
    }

    /// <summary>
    /// False when there is no behaviour to take the touch.
    /// </summary>
    public override bool OnTouchStart(ScrollTouchController area) => _scrollBehaviour is not null && _scrollBehaviour.OnScrollTouchStart(area);

    public override void OnTouchMoved(ScrollTouchController area) => _scrollBehaviour?.OnScrollTouchMoved(area);

    public override void OnTouchEnd(ScrollTouchController area)
    {
        // A touch that became a scroll is finished by the behaviour. One that failed or went
        // outside is handed to the observers instead, with the touch area as the argument.
        if (_scrollBehaviour is not null && area.TouchSubState == ScrollTouchSubStates.TouchScroll)
        {
            _scrollBehaviour.OnScrollTouchEnd(area);
        }
        else
        {
            NotifyObservers(area);
        }
    }

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (subject is ItemContainer container)
        {
            HandleItemContainerTouchEvents(container, argument);
        }
    }

    /// <summary>
    /// Does nothing the second time unless forced. Forcing it replaces a built-in behaviour with a
    /// new one and empties both tables, so the list needs a layout afterwards.
    /// </summary>
    public override void Initialize(bool force)
    {
        if (IsInitialized && !force)
        {
            return;
        }
        // A missing end is reported in development builds, and setting up goes on. The layout
        // reads the positions of both, so they must be there by then.
        if (Debugging.BuildInfo.IsDevelopmentBuild && !(Alive(BeginClippingPoint) && Alive(EndClippingPoint)))
        {
            EngineLog.Warning("Need to setup a BeginClippingPoint as well as a EndClippingPoint in the ScrollController!", this);
        }
        base.Initialize(force);
        InitBehaviour();
        // After base.Initialize, so that the tables are as long as the list of containers it
        // leaves behind.
        MakeTables();
        // 30 degrees give about 0.577.
        MaxScrollableAngleRatio = MathF.Tan(MaxScrollableAngleInDegrees * Maths.RadiansPerDegree);
    }

    /// <param name="startIndex">The first entry shown; the last ones of a list come all together.</param>
    public override void UpdateAllContainerImages(int startIndex)
    {
        if (!_isLoopable)
        {
            // Keeps the containers from running past the end. With ten entries, four containers
            // and a start at 8 just two entries would be left, so it begins at 6 and shows 6 to 9.
            startIndex = EntryCount - startIndex < ItemContainers.Count ? EntryCount - ItemContainers.Count : startIndex >= EntryCount ? 0 : startIndex;
        }
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            // Past the last entry a loopable list goes on with the first: five entries from 4 on
            // give 4, 0, 1. The Math.Max avoids a division by zero when there are no entries.
            ScrollItemReferenceIndex[i] = (startIndex + i) % Math.Max(1, EntryCount);
            UpdateContainerImage(i);
        }
    }

    /// <summary>
    /// Shows what the table says, so ScrollItemReferenceIndex must be written before this is
    /// called.
    /// </summary>
    public override void UpdateContainerImage(int containerIndex) => Bind(containerIndex, DataIndexOf(containerIndex), _useFixedSpacing);

    /// <summary>
    /// The order of the steps matters: padding needs the entries in their containers, the test for
    /// scrolling needs the padding, and placing needs both. Without entries or containers it ends
    /// early and the former layout data stay.
    /// </summary>
    public override void InitContainers(int startIndex, bool isSnapping)
    {
        EnableItemContainers(true);
        if (!HasEntries || ItemContainers.Count == 0)
        {
            return;
        }
        // Forgets the former choice, so that FindSelectedComponent at the end sets the current and
        // previous entry again even if the same container wins.
        SelectedIndex = -1;
        // FollowItsEnds compares with this to notice that the ends have moved.
        _laidOutLength = Length;
        UpdateAllContainerImages(startIndex);
        AssignPadding();
        DetectIsScrollable();
        if (!IsScrollable && _evenlySpaceNonScrollable)
        {
            // One gap more than there are containers, as there is one before the first and one
            // after the last. Three of 100 on a length of 600 get (600 - 300) / 4 = 75.
            PaddingPerItem = (Length - GetTotalColliderSpace()) / (ItemContainers.Count + 1);
        }
        AdjustItemContainerPosition();
        _scrollBehaviour?.Initialize(this);
        _scrollBehaviour?.ResetBounds();
        // Uses the offsets that AdjustItemContainerPosition has just stored, and moves the
        // containers through the behaviour. That makes the offsets stale, so they are taken again
        // right after.
        CenterItemContainers(startIndex);
        ResetScrollItemContainerOffset();
        FindSelectedComponent();
    }

    /// <summary>Chooses the container next to the middle. Of two that are as near, the one chosen before stays.</summary>
    public override void FindSelectedComponent()
    {
        var before = SelectedIndex;
        // With nothing chosen yet, container 0 is the one to beat.
        SelectedIndex = Math.Max(0, before);
        var middle = CenterPoint.Position[Axis];
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            if (Alive(ItemContainers[i]) && DistanceTo(middle, i) < DistanceTo(middle, SelectedIndex))
            {
                SelectedIndex = i;
            }
        }
        // Still the same container: the two indexes stay as they are and nobody is told.
        if (SelectedIndex == before)
        {
            return;
        }
        // If nothing was chosen before, container 0 counts as the former one. Choosing it then
        // sets both indexes but makes no sound and tells no observer.
        before = Math.Max(0, before);
        (CurrentDataItemIndex, PreviousDataItemIndex) = (DataIndexOf(SelectedIndex), DataIndexOf(before));
        if (SelectedIndex != before)
        {
            NotifyObservers(s_itemSelected);
            if (SFXSelectionItems.Count > 0)
            {
                PlayRandomSelectionSFX();
            }
        }
    }

    /// <summary>
    /// With fixed spacing it adds up all living entries of the list, in a container or not, each
    /// with one padding: three of 100 with 10 between them make 330. Otherwise it takes the
    /// colliders of the containers and a padding between each two shown entries.
    /// </summary>
    public virtual float CalculateScrollerDistance()
    {
        if (!_useFixedSpacing)
        {
            return GetTotalColliderSpace() + PaddingPerItem * (GetVisibleCount() - 1);
        }
        var sum = 0f;
        foreach (var item in ScrollData.ComponentList)
        {
            if (Alive(item))
            {
                Vector3 size = default, center = default;
                GetScrollDataItemColliderInfo(item, item.ToBeDisplayed, ref size, ref center);
                // The size of an entry's own collider is multiplied by its scale in the world;
                // without such a collider the size counts as it is.
                sum += (Alive(item.ItemCollider) ? item.ItemCollider.Transform.LossyScale[Axis] : 1) * size[Axis] + PaddingPerItem;
            }
        }
        return sum;
    }

    public uint GetVisibleCount() => (uint)ScrollData.ComponentList.FindAll(static item => item.ShowInTray).Count;

    /// <summary>How far an entry stands off the line of the list.</summary>
    public float GetScrollItemContainerAdjustment(int containerIndex)
    {
        // Centred entries and containers without a living entry stay on the line.
        if (GetContainer(containerIndex) is not { } container || !Alive(container.ScrollDataItem) || container.ScrollDataItem.Alignment == ScrollDataItemAlignment.Center)
        {
            return 0;
        }
        // 1 - Axis is the direction across the list. Half the collider's width is added so that
        // its edge, not its middle, keeps the padding: a padding of 10 and a width of 80 give 50,
        // or -50 for RightOrTop.
        var off = container.ScrollDataItem.AlignmentPadding + BoundsOf(containerIndex).Extents[1 - Axis];
        return container.ScrollDataItem.Alignment == ScrollDataItemAlignment.LeftOrBottom ? off : -off;
    }

    /// <summary>
    /// In world coordinates, like the positions it is reckoned with. The container must have a
    /// BoxCollider.
    /// </summary>
    internal Bounds BoundsOf(int containerIndex) => ItemContainers[containerIndex].GetComponent<BoxCollider>().Bounds;

    /// <summary>Puts a container where its collider has its middle at a place of the list's way, and on the list's line.</summary>
    internal void Place(int containerIndex, float middle)
    {
        var (transform, bounds) = (ItemContainers[containerIndex].Transform, BoundsOf(containerIndex));
        var position = transform.Position;
        // How far the container's own position is off its collider's middle. If it is 5 and the
        // middle should be at 100, the container goes to 105.
        var off = position - bounds.Center;
        position[Axis] = middle + off[Axis];
        transform.Position = position;
        // Read after the world position was set, else writing it back would undo the move along
        // the list. Across the list it is the local position that counts, with the parent's zero
        // as the line.
        var local = transform.LocalPosition;
        local[1 - Axis] = GetScrollItemContainerAdjustment(containerIndex) + off[1 - Axis];
        transform.LocalPosition = local;
    }

    protected override void OnFrame()
    {
        // Before the behaviour's update, so that it moves containers of the new layout rather than
        // the old one.
        FollowItsEnds();
        _scrollBehaviour?.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (InitialScrollData, ScrollItemReferenceIndex, ScrollItemContainersOffset, _scrollBehaviour) = (null, null, null, null);
    }

    protected override void AdjustContainerSize(int count)
    {
        // With an unchanged count the tables keep what they hold; making them anew would lose
        // which entry each container shows.
        if (count != ItemContainers.Count)
        {
            base.AdjustContainerSize(count);
            MakeTables();
        }
    }

    protected override void IncreaseContainerSize(int count)
    {
        base.IncreaseContainerSize(count);
        // False while there is no table yet; Initialize makes the first ones.
        if (ScrollItemReferenceIndex?.Length < count)
        {
            MakeTables();
        }
    }

    /// <summary>
    /// A list that fits exactly doesn't scroll. PaddingPerItem must be set before, as it is part of
    /// the distance.
    /// </summary>
    protected virtual void DetectIsScrollable() => _scrollBehaviour?.IsScrollable = CalculateScrollerDistance() > Length;

    protected virtual float GetTotalColliderSpace()
    {
        var sum = 0f;
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            // Containers whose entry isn't found or isn't shown in the tray add nothing.
            if (GetContainer(i) is { } container && ScrollData.GetScrollDataItemItemByItemID(container.ItemID) is { ShowInTray: true })
            {
                sum += BoundsOf(i).Size[Axis];
            }
        }
        return sum;
    }

    protected virtual void InitBehaviour()
    {
        switch (_scrollBehaviourType)
        {
            case ScrollItemBehaviour.Standard:
                _scrollBehaviour = new ScrollBehaviour(this);
                break;
            case ScrollItemBehaviour.Momentum:
                _scrollBehaviour = new MomentumScrollBehaviour(this);
                break;
            case ScrollItemBehaviour.Oneslide:
                _scrollBehaviour = new OneSlideScrollBehaviour(this);
                break;
            // Custom: the behaviour came from outside and is kept. If none was given, there is
            // none.
            default:
                _scrollBehaviour?.Initialize(this);
                break;
        }
    }

    /// <summary>
    /// Without fixed spacing the room left over is shared among the shown entries: 600 less three
    /// of 100 leaves 100 for each. It turns negative when the colliders are longer than the list,
    /// and they then overlap.
    /// </summary>
    protected virtual void AssignPadding() => PaddingPerItem = _useFixedSpacing ? FixedPadding : (Length - GetTotalColliderSpace()) / GetVisibleCount();

    protected override void AdjustItemContainerPosition()
    {
        // Lists run down or to the right.
        var direction = IsVertical ? -1 : 1;
        var edge = BeginClippingPoint.Position[Axis];
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            var half = BoundsOf(i).Extents[Axis];
            // The near edge lies one padding past the former container's far edge. From 0 to the
            // right, with a padding of 10 and colliders of 100, the middles come to 60 and 170; in
            // a vertical list to -60 and -170.
            Place(i, edge + direction * (PaddingPerItem + half));
            edge = BoundsOf(i).Center[Axis] + direction * half;
            ScrollItemContainersOffset[i] = ItemContainers[i].Transform.Position;
        }
    }

    /// <summary>Brings the entry with which the list begins to where it belongs.</summary>
    protected virtual void CenterItemContainers(int startDataIndex)
    {
        if (_scrollBehaviour is null)
        {
            return;
        }
        // Not necessarily the first container, since near its end a list that doesn't loop starts
        // with an earlier entry.
        var index = GetItemContainerIndex(startDataIndex);
        var way = Vector3.Zero;
        if (!FirstItemAtBegin)
        {
            way[Axis] = CenterPoint.Position[Axis] - ScrollItemContainersOffset[index][Axis];
            // Upwards means towards the beginning: to larger Y in a vertical list, to smaller X in
            // a horizontal one.
            if (IsVertical ? way.Y >= 0 : way.X < 0)
            {
                _scrollBehaviour.MoveUpwards(way);
            }
            else
            {
                _scrollBehaviour.MoveDownwards(way);
            }
        }
        else if (EntryCount - startDataIndex < ItemContainers.Count)
        {
            var direction = IsVertical ? -1 : 1;
            // From the container's present place to where the layout put the first one. With ten
            // entries, four containers and a start at 8, the third container shows 8 and is pulled
            // to the beginning.
            way[Axis] = BeginClippingPoint.Position[Axis] + direction * (PaddingPerItem + BoundsOf(index).Extents[Axis]) - ItemContainers[index].Transform.Position[Axis];
            _scrollBehaviour.MoveUpwards(way);
        }
        // These moves belong to the layout, so the behaviour shouldn't go on as if someone had
        // scrolled.
        _scrollBehaviour.ResetScrollState();
    }

    protected virtual void ResetScrollItemContainerOffset()
    {
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            // Takes just the part along the list; the rest stays as AdjustItemContainerPosition
            // stored it.
            ScrollItemContainersOffset[i][Axis] = ItemContainers[i].Transform.Position[Axis];
        }
    }

    protected override void OnItemContainerTouchStart(ItemContainer container) => _scrollBehaviour?.OnItemContainerTouchStart(container);

    protected override void OnItemContainerTouchMoved(ItemContainer container) => _scrollBehaviour?.OnItemContainerTouchMoved(container);

    protected override void OnItemContainerTouchEnd(ItemContainer container) => _scrollBehaviour?.OnItemContainerTouchEnd(container);

    // The ends move when the window is pulled to another shape, and then other entries are in sight.
    private void FollowItsEnds()
    {
        // Waits until the list was laid out once and while an entry is dragged, so that it isn't
        // moved under the finger. With a limit of 0.5, going from 600 to 600.4 changes nothing,
        // but 601 does.
        if (_laidOutLength > 0 && !IsItemContainerDragged && MathF.Abs(Length - _laidOutLength) > LeastChange)
        {
            // Keeps the topmost entry where it is if the list starts at its beginning, else the
            // chosen one. The new layout stores the new length, which ends the difference.
            SnapToItem(FirstItemAtBegin && _scrollBehaviour is not null ? DataIndexOf(_scrollBehaviour.TopIndex) : GetSelectedComponentIndex());
        }
    }

    // -1 for a container without an entry.
    private int DataIndexOf(int containerIndex)
        => ScrollItemReferenceIndex is not null && containerIndex >= 0 && containerIndex < ScrollItemReferenceIndex.Length ? ScrollItemReferenceIndex[containerIndex] : -1;

    /// <summary>
    /// New tables are all zeros, so every container points to the first entry until
    /// UpdateAllContainerImages has filled them.
    /// </summary>
    private void MakeTables() => (ScrollItemReferenceIndex, ScrollItemContainersOffset) = (new int[ItemContainers.Count], new Vector3[ItemContainers.Count]);

    private void ScrollBy(int entries)
    {
        if (DataIndexOf(SelectedIndex) < 0)
        {
            FindSelectedComponent();
        }
        // The sum isn't wrapped: from 9 of ten entries the next is 10, which a loopable list
        // accepts and any other drops in ScrollTo.
        ScrollTo(_scrollVelocity, DataIndexOf(SelectedIndex) + entries, true, false);
    }

    /// <summary>
    /// The factor turns the search for the smallest into one for the largest: at 10 and 50 with -1,
    /// -10 beats -50. Of equals the lower index stays, and without containers the answer is 0.
    /// </summary>
    private int FindOutermost(int direction)
    {
        var found = 0;
        for (var i = 1; i < ItemContainers.Count; i++)
        {
            if (ItemContainers[i].Transform.Position[Axis] * direction > ItemContainers[found].Transform.Position[Axis] * direction)
            {
                found = i;
            }
        }
        return found;
    }

    /// <summary>
    /// Infinitely far for a container that is gone or an index past the end, so it can't beat a
    /// living one, and a stale choice loses to any of them.
    /// </summary>
    private float DistanceTo(float place, int containerIndex)
        => containerIndex < ItemContainers.Count && Alive(ItemContainers[containerIndex]) ? MathF.Abs(ItemContainers[containerIndex].Transform.Position[Axis] - place) : float.PositiveInfinity;

    private bool IsBefore(SceneObject container, Vector3 point) => IsVertical ? container.Transform.Position.Y > point.Y : container.Transform.Position.X < point.X;

    private bool IsBefore(Vector3 point, SceneObject container) => IsVertical ? container.Transform.Position.Y < point.Y : container.Transform.Position.X > point.X;

    /// <summary>
    /// Null if none is left. Objects without an ItemContainer and excluded ones are passed over,
    /// and of two as near the first in the list wins.
    /// </summary>
    [AliveOrNull]
    private ItemContainer FindNearest(List<SceneObject> among, Vector3 point, Predicate<ItemContainer> isExcluded)
    {
        var (found, nearest) = (default(ItemContainer), float.PositiveInfinity);
        foreach (var thing in among)
        {
            var distance = MathF.Abs(thing.Transform.Position[Axis] - point[Axis]);
            if (distance < nearest && thing.GetComponent<ItemContainer>() is { } container && !isExcluded(container))
            {
                (found, nearest) = (container, distance);
            }
        }
        return found;
    }
}
