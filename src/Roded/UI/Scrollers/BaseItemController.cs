/*
 * Shows the entries of a ScrollData by moving their display objects into a small set of
 * containers. Setting ScrollData starts the whole path: Initialize makes the containers once,
 * ClearScrollController hands the old objects back, AdjustNbItemContainer fits the number of
 * containers to the entries, and InitContainers binds, places and selects. Bind joins one
 * container to one entry. The methods share the container list, the current data and
 * SelectedIndex. Here container i simply shows entry i, while placing, snapping and touch handling
 * are empty methods for derived classes to fill.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Sound;
using Roded.Analytics;
using Roded.Audio;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.UI.Scrollers;

/// <summary>
/// Shows the entries of a <see cref="Scrollers.ScrollData"/> in a few containers, however many entries there are, and handles their
/// touches. Derived classes place the containers.
/// </summary>
public class BaseItemController : SubjectObserver
{
    public const string TelemetryItemSelected = "ItemSelected";

    /// <summary>
    /// The parent bears this name as it is; the containers below it add their index, as in
    /// ItemContainer0.
    /// </summary>
    private const string ContainerName = "ItemContainer";

    /// <summary>
    /// Handed to the ScrollData property in OnCreated, so it has to be set before then to have an
    /// effect.
    /// </summary>
    public ScrollData InitialScrollData;

    /// <summary>One of these sounds is played for each new choice.</summary>
    public List<SoundClip> SFXSelectionItems = [];

    /// <summary>As many as fill the list, and one or two more.</summary>
    public int NbItemContainer = 10;

    public bool HandleMultipleTouch = true;
    public float MoveThreshold;

    /// <summary>Tells telemetry of buttons in entries.</summary>
    public bool LogButtonEvents;

    /// <summary>
    /// Set by Initialize. After that, only Initialize(true) builds the containers anew.
    /// </summary>
    [NotAuthored]
    public bool IsInitialized;

    private SceneObject _itemContainersParent;

    [Authored]
    private bool _firstItemAtBegin = true;

    /// <summary>
    /// Each axis above 0 replaces the measured size in SetSize. With zero on both axes,
    /// UpdateContainerImage leaves the colliders alone.
    /// </summary>
    [Authored]
    private Vector2 _fixedColliderSize;

    [Authored]
    private TouchPriority _touchPriority = TouchPriority.Interface6;

    [Authored]
    private bool _allowInputOnControllerMove;

    [Authored]
    [Needed]
    private Transform _beginClippingPoint;

    [Authored]
    [Needed]
    private Transform _endClippingPoint;

    [Authored]
    private Transform _centerPoint;

    [Authored]
    private bool _isVertical;

    [Authored]
    private string _layerMask = "GUI";

    [Authored]
    private bool _detectButtonsInItemContainer;

    [Authored]
    private float _fixedPadding = 50;

    private ScrollData _scrollData;

    public List<SceneObject> ItemContainers { get; set; } = [];

    /// <summary>The container next to the middle; -1 until somebody looks for it.</summary>
    public int SelectedIndex { get; protected set; } = -1;

    /// <summary>Giving it none changes nothing.</summary>
    public virtual ScrollData ScrollData
    {
        get => _scrollData;
        set
        {
            // Comes before the test for null, so that the containers exist even while there is no
            // data.
            Initialize(false);
            if (!Alive(value))
            {
                return;
            }
            // Has to run while _scrollData is still the old data, because it returns the objects
            // to the entries of that data.
            ClearScrollController();
            _scrollData = value;
            // Prepared before AdjustNbItemContainer counts its entries and InitContainers shows
            // them.
            value.Initialization(true);
            AdjustNbItemContainer(-1);
            InitContainers(0, false);
        }
    }

    /// <summary>Between two entries, where it isn't computed.</summary>
    public virtual float FixedPadding
    {
        get => _fixedPadding;
        set => _fixedPadding = value;
    }

    /// <summary>The list begins with its first entry, or else has that in its middle.</summary>
    public bool FirstItemAtBegin
    {
        get => _firstItemAtBegin;
        set => _firstItemAtBegin = value;
    }

    /// <summary>For all entries; 0 leaves each its own width or height.</summary>
    public Vector2 FixedColliderSize
    {
        get => _fixedColliderSize;
        set => _fixedColliderSize = value;
    }

    public TouchPriority TouchPriority
    {
        get => _touchPriority;
        protected set => _touchPriority = value;
    }

    /// <summary>Where the list begins: at the top, or on the left.</summary>
    public Transform BeginClippingPoint
    {
        get => _beginClippingPoint;
        set => _beginClippingPoint = value;
    }

    public Transform EndClippingPoint
    {
        get => _endClippingPoint;
        set => _endClippingPoint = value;
    }

    /// <summary>The entry next to this place is chosen. Without a place of its own, it is the middle between both ends.</summary>
    public Transform CenterPoint
    {
        get
        {
            // Made at the first reading, which needs both clipping points. The place is computed
            // only then, so it doesn't follow if the ends move later.
            if (!Alive(_centerPoint))
            {
                _centerPoint = new SceneObject("CenterPoint", _beginClippingPoint.Parent).Transform;
                _centerPoint.LocalScale = Vector3.One;
                _centerPoint.SetPose((_beginClippingPoint.Position + _endClippingPoint.Position) / 2, Quaternion.Identity);
            }
            return _centerPoint;
        }
        set => _centerPoint = value;
    }

    public bool IsVertical
    {
        get => _isVertical;
        set => _isVertical = value;
    }

    /// <summary>The layer of all containers.</summary>
    public string LayerMask
    {
        get => _layerMask;
        set
        {
            // Only a change has to be passed on to the containers; those made later get their
            // layer in IncreaseContainerSize.
            if (_layerMask != value)
            {
                _layerMask = value;
                SetLayerMask();
            }
        }
    }

    /// <summary>Buttons in entries can be pressed.</summary>
    public bool DetectButtonsInItemContainer
    {
        get => _detectButtonsInItemContainer;
        set => _detectButtonsInItemContainer = value;
    }

    public SceneObject ItemContainersParent
    {
        get
        {
            // Made at the first use, and again if it has been destroyed in the meantime.
            if (!Alive(_itemContainersParent))
            {
                _itemContainersParent = new SceneObject(ContainerName, Transform);
            }
            return _itemContainersParent;
        }
    }

    /// <summary>
    /// This class doesn't move its containers, so it answers false here and in the two similar
    /// properties below. A derived class that scrolls can override them.
    /// </summary>
    public virtual bool IsScrollingMomentum => false;

    public virtual bool IsItemControllerMoved => false;

    /// <summary>Entries can be touched while the list moves.</summary>
    public virtual bool AllowInputOnControllerMove => _allowInputOnControllerMove;

    public virtual bool IsItemContainerDragged => false;

    protected int Axis => _isVertical ? 1 : 0;

    protected bool HasEntries => Alive(_scrollData) && _scrollData.ComponentList.Count > 0;

    /// <summary>Returns the shown objects to their entries.</summary>
    public virtual void ClearScrollController()
    {
        if (Alive(_scrollData))
        {
            // Goes through all entries, not only the bound ones, so every live display object ends
            // up hidden below its own entry.
            foreach (var item in _scrollData.ComponentList)
            {
                if (Alive(item) && Alive(item.ToBeDisplayed))
                {
                    item.ToBeDisplayed.Transform.SetParent(item.Transform);
                    item.ToBeDisplayed.SetActive(false);
                }
            }
        }
        // The containers have to forget their entries as well. Otherwise SwapItemContainerData
        // would later ask the new data to hide an entry of the old data.
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            if (GetContainer(i) is { } container)
            {
                (container.ScrollDataItem, container.Item) = (null, null);
            }
        }
    }

    [AliveOrNull]
    public virtual ScrollDataItem GetSelectedComponent()
    {
        Initialize(false);
        // The search is made only while nothing is known, as InitContainers sets -1 before each
        // new binding. Without entries the answer is null, whatever index the search has set.
        if (SelectedIndex == -1)
        {
            FindSelectedComponent();
        }
        return HasEntries ? IfAlive(_scrollData.ComponentList[SelectedIndex]) : null;
    }

    /// <summary>The first entry for one that isn't there.</summary>
    public int GetItemIndexByItemId(string itemID) => Alive(_scrollData) ? Math.Max(0, _scrollData.GetIndex(itemID)) : 0;

    /// <inheritdoc cref="GetItemIndexByItemId"/>
    public int GetItemIndexByScrollDataItem(ScrollDataItem item) => Alive(_scrollData) ? Math.Max(0, _scrollData.ComponentList.IndexOf(item)) : 0;

    public virtual void Scroll360Momentum()
    {
    }

    public virtual void SnapToItem(int index)
    {
    }

    public virtual void SnapToItem(string itemID)
    {
    }

    public virtual void Initialize(bool force)
    {
        if (IsInitialized && !force)
        {
            return;
        }
        // Set before the work, so that a step that calls Initialize(false) again returns at once
        // instead of starting over.
        IsInitialized = true;
        // The display objects are children of the containers, and CreateItemContainers destroys
        // old containers. Handing the objects back first keeps them from being destroyed along
        // with them.
        ClearScrollController();
        CreateItemContainers();
        IfAlive(_scrollData)?.Initialization(true);
    }

    public virtual void EnableItemContainers(bool enabled)
    {
        foreach (var container in ItemContainers)
        {
            IfAlive(container)?.SetActive(enabled);
        }
    }

    public virtual void InitContainers(int startIndex, bool isSnapping)
    {
        EnableItemContainers(true);
        if (HasEntries)
        {
            // The order matters: binding can change the size of the colliders, placing may depend
            // on those sizes, and the selection is looked for among the placed containers. Without
            // entries none of this runs and SelectedIndex keeps its value.
            SelectedIndex = -1;
            UpdateAllContainerImages(startIndex);
            AdjustItemContainerPosition();
            FindSelectedComponent();
        }
    }

    /// <summary>
    /// Binds each container in turn. The base class begins at the first entry whatever startIndex
    /// is; an override can begin elsewhere.
    /// </summary>
    public virtual void UpdateAllContainerImages(int startIndex)
    {
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            UpdateContainerImage(i);
        }
    }

    /// <summary>
    /// The last argument asks for a collider adjustment only if a fixed size is set on at least one
    /// axis.
    /// </summary>
    public virtual void UpdateContainerImage(int containerIndex) => Bind(containerIndex, containerIndex, _fixedColliderSize != Vector2.Zero);

    /// <summary>
    /// The base class has no notion of a middle and takes the first entry. GetSelectedComponent
    /// uses the result as an index into ComponentList, so an override has to stay within its range.
    /// </summary>
    public virtual void FindSelectedComponent() => SelectedIndex = 0;

    /// <summary>How large an entry is. Depth stays as it was.</summary>
    public virtual void GetScrollDataItemColliderInfo(ScrollDataItem item, SceneObject displayed, ref Vector3 size, ref Vector3 center)
    {
        // Three sources are tried in turn: the entry's own collider, a box on the displayed
        // object, and the renderers below that object. The last one gives no centre, so the
        // caller's centre stays. If none of them is there, the size stays as well.
        if (Alive(item) && Alive(item.ItemCollider))
        {
            var bounds = item.ItemCollider.Bounds;
            SetSize(ref size, bounds.Size);
            center = item.ItemCollider is BoxCollider own ? own.Center : bounds.Center;
        }
        else if (Alive(displayed) && displayed.GetComponent<BoxCollider>() is { } box)
        {
            // The box is measured before scaling, so a box of 2 by 1 on an object scaled by 3
            // counts as 6 by 3.
            SetSize(ref size, Vector3.Scale(box.Size, displayed.Transform.LocalScale));
            center = box.Center;
        }
        else if (Alive(displayed))
        {
            // Takes the largest extent on each axis and not the sum: renderers of 4 by 1 and 2 by
            // 3 give 4 by 3. Inactive ones count too, since an object that isn't shown at the
            // moment still needs a size.
            var widest = Vector3.Zero;
            foreach (var renderer in displayed.GetComponentsInChildren<Engine.Drawing.Renderer>(includeInactive: true))
            {
                widest = Vector3.Max(widest, renderer.Bounds.Size);
            }
            SetSize(ref size, widest);
        }
        // Comes last, so that an entry kept out of the tray takes no room even where a fixed size
        // is set.
        if (Alive(item) && !item.ShowInTray)
        {
            (size.X, size.Y) = (0, 0);
        }
    }

    public virtual bool OnTouchStart(ScrollTouchController area) => false;

    public virtual void OnTouchMoved(ScrollTouchController area)
    {
    }

    public virtual void OnTouchEnd(ScrollTouchController area)
    {
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Goes through the setter, so the containers are built at creation even if there is no
        // initial data.
        ScrollData = InitialScrollData;
    }

    /// <summary>
    /// The lists are replaced by empty ones and not by null, so loops over them still work if a
    /// method is called after this.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (ItemContainers, SFXSelectionItems) = ([], []);
        (_beginClippingPoint, _endClippingPoint, _centerPoint, _scrollData, _itemContainersParent) = (null, null, null, null, null);
    }

    /// <summary>
    /// Null stands alike for an index out of range, a destroyed container and an object without an
    /// ItemContainer, so callers need only one test.
    /// </summary>
    [AliveOrNull]
    protected ItemContainer GetContainer(int index)
        => index >= 0 && index < ItemContainers.Count && Alive(ItemContainers[index]) ? ItemContainers[index].GetComponent<ItemContainer>() : null;

    protected virtual void CreateItemContainers()
    {
        foreach (var container in ItemContainers)
        {
            Destroy(container);
        }
        ItemContainers.Clear();
        // A negative number counts as no containers.
        NbItemContainer = Math.Max(0, NbItemContainer);
        IncreaseContainerSize(NbItemContainer);
    }

    /// <summary>
    /// An override that makes another kind of container should still pass it to SetUpContainer,
    /// since GetContainer finds only what that method adds to ItemContainers.
    /// </summary>
    protected virtual void CreateItemContainer(string name) => SetUpContainer(new SceneObject(name).AddComponent<ItemContainer>(), ItemContainersParent.Transform);

    protected void SetUpContainer(ItemContainer container, Transform parent)
    {
        (container.IsVertical, container.ScrollController, container.TouchPriority) = (_isVertical, this, _touchPriority);
        (container.HandleMultipleTouch, container.MoveThreshold) = (HandleMultipleTouch, MoveThreshold);
        // The new object keeps its local pose, so it starts at the parent's origin with the
        // parent's scale and rotation. Placing comes later, in AdjustItemContainerPosition.
        container.Transform.SetParent(parent, keepWorldPose: false);
        // Added here so that AdjustItemObjectsColliderSize finds a box to resize when an entry is
        // bound.
        container.AddComponent<BoxCollider>();
        ItemContainers.Add(container.SceneObject);
    }

    /// <summary>No more containers than entries, and no fewer than are wanted.</summary>
    /// <param name="requested">-1 for as many as the list has by itself.</param>
    protected virtual void AdjustNbItemContainer(int requested)
    {
        if (!Alive(_scrollData))
        {
            return;
        }
        // With 3 entries and 10 containers, 7 containers go. NbItemContainer stays 10, so data
        // with 20 entries brings the list back to 10 afterwards. Only when neither step is needed
        // does a requested number of 0 or more count, and it then becomes the new NbItemContainer.
        var (entries, containers) = (_scrollData.ComponentList.Count, ItemContainers.Count);
        if (entries < containers)
        {
            ReduceContainerSize(entries);
        }
        else if (containers < Math.Min(entries, NbItemContainer))
        {
            IncreaseContainerSize(Math.Min(entries, NbItemContainer));
        }
        else if (requested >= 0)
        {
            AdjustContainerSize(requested);
            NbItemContainer = requested;
        }
    }

    protected virtual void AdjustContainerSize(int count)
    {
        if (count < ItemContainers.Count)
        {
            ReduceContainerSize(count);
        }
        else if (count > ItemContainers.Count)
        {
            IncreaseContainerSize(count);
        }
    }

    protected virtual void ReduceContainerSize(int count)
    {
        // Runs from the end, so that a removal doesn't shift the containers still to be visited,
        // and those below count keep their index.
        for (var i = ItemContainers.Count - 1; i >= count; i--)
        {
            // Takes the display object out before the container is destroyed, since a child would
            // be destroyed with it.
            RemoveScrollDataItem(GetContainer(i));
            Destroy(ItemContainers[i]);
            ItemContainers.RemoveAt(i);
        }
    }

    protected virtual void IncreaseContainerSize(int count)
    {
        // The count is the total that is wanted and not the number to add: with 3 containers and a
        // count of 10, numbers 3 to 9 are made.
        for (var i = ItemContainers.Count; i < count; i++)
        {
            CreateItemContainer(ContainerName + i);
        }
        // New containers don't have the layer yet. This sets it on all of them, which changes
        // nothing for the older ones.
        SetLayerMask();
    }

    protected virtual void RemoveScrollDataItem(ItemContainer container)
    {
        // The object can only go back if its entry is still alive to take it, so the container,
        // the object and the entry are all needed.
        if (Alive(container) && Alive(container.Item) && Alive(container.ScrollDataItem))
        {
            container.Item.Transform.SetParent(container.ScrollDataItem.Transform);
            container.Item.Transform.LocalPosition = Vector3.Zero;
            container.Item.SetActive(false);
            (container.Item, container.ScrollDataItem) = (null, null);
        }
    }

    /// <summary>Puts an entry into a container.</summary>
    protected void Bind(int containerIndex, int dataIndex, bool takesSize)
    {
        // An index outside the data or the containers is passed over without an error, and the
        // container keeps what it had.
        if (!HasEntries || dataIndex < 0 || dataIndex >= _scrollData.ComponentList.Count || GetContainer(containerIndex) is not { } container)
        {
            return;
        }
        var item = _scrollData.ComponentList[dataIndex];
        container.AssignItemAsScrollDataItemChild();
        // Must come before UpdateItemContainerData, because it reads the previous entry from the
        // container in order to hide it, and UpdateItemContainerData overwrites that entry.
        SwapItemContainerData(container.SceneObject, container, item);
        UpdateItemContainerData(container, item);
        // Measured only now, when the display object already hangs below the container.
        if (takesSize && Alive(item))
        {
            AdjustItemObjectsColliderSize(container.SceneObject, item);
        }
    }

    protected virtual void UpdateItemContainerData(ItemContainer container, ScrollDataItem item)
    {
        if (!Alive(container))
        {
            return;
        }
        // First, since it listens to the buttons of its entry only then.
        container.DetectButtons = _detectButtonsInItemContainer;
        container.ScrollDataItem = item;
        if (!Alive(item))
        {
            // An entry that isn't alive has no object to show, so the container must not keep the
            // one of the previous entry.
            container.Item = null;
            return;
        }
        (container.Item, container.ItemID) = (item.ToBeDisplayed, item.ItemID);
        (container.SfxTouchBegin, container.SfxTouchEnded, container.SfxTap) = (item.SfxTouchBegin, item.SfxTouchEnded, item.SfxTap);
        if (item.ItemTappedFeedbackEnabled)
        {
            (container.FeedbackPositionOffset, container.FeedbackScaleOffset) = (item.FeedbackPositionOffset, item.FeedbackScaleOffset);
        }
    }

    protected virtual void SwapItemContainerData(SceneObject containerObject, ItemContainer container, ScrollDataItem item)
    {
        if (!Alive(item))
        {
            return;
        }
        // Binding the same entry again doesn't hide it first.
        if (Alive(container.ScrollDataItem) && container.ScrollDataItem != item)
        {
            _scrollData.SetComponentVisible(container.ScrollDataItem, false);
        }
        if (Alive(item.ToBeDisplayed))
        {
            item.ToBeDisplayed.Transform.SetParent(containerObject.Transform);
            item.ToBeDisplayed.Transform.LocalPosition = Vector3.Zero;
            // An entry kept out of the tray still gets its container, but its object isn't made
            // visible.
            _scrollData.SetComponentVisible(item, item.ShowInTray);
        }
    }

    protected virtual void SetLayerMask()
    {
        // Without a name the containers keep the layer they have.
        if (string.IsNullOrEmpty(_layerMask))
        {
            return;
        }
        var layer = Layers.NumberOf(_layerMask);
        foreach (var container in ItemContainers)
        {
            // A layer number below 0 can't be given to an object, so a name that yields one
            // changes nothing.
            if (Alive(container) && layer >= 0)
            {
                container.Layer = layer;
            }
        }
    }

    /// <summary>
    /// SFXSelectionItems needs at least one clip, since one is taken by index. Without an
    /// AudioManager the argument isn't evaluated at all.
    /// </summary>
    protected virtual void PlayRandomSelectionSFX() => AudioManager.Instance?.PlaySFX(SFXSelectionItems[SharedRandom.Range(0, SFXSelectionItems.Count)]);

    protected virtual void AdjustItemObjectsColliderSize(SceneObject containerObject, ScrollDataItem item)
    {
        if (containerObject.GetComponent<BoxCollider>() is { } box)
        {
            // Starts from the present values of the box, so whatever GetScrollDataItemColliderInfo
            // doesn't measure, such as the depth, is written back unchanged.
            var (size, center) = (box.Size, box.Center);
            GetScrollDataItemColliderInfo(item, item.ToBeDisplayed, ref size, ref center);
            (box.Size, box.Center) = (size, center);
        }
    }

    protected virtual void AdjustItemContainerPosition()
    {
    }

    /// <summary>Handles the events of a container, and of buttons in it.</summary>
    protected virtual void HandleItemContainerTouchEvents(ItemContainer container, object argument)
    {
        // The type of the argument decides: an event of a button goes to
        // OnItemContainerButtonClick and never reaches the touch handling, while anything else is
        // judged by the container's TouchState.
        if (argument is UIButton button)
        {
            // Only the ButtonFire state is logged, under the id of the entry in the container.
            // Other states of the button are still passed on below.
            if (LogButtonEvents && button.ButtonComponentState == ButtonComponentState.ButtonFire)
            {
                RodedTelemetry.LogEvent(container.ItemID, null, ignoreWhitelist: false);
            }
            OnItemContainerButtonClick(button);
            return;
        }
        // States without a case here are ignored.
        switch (container.TouchState)
        {
            case ItemContainerTouchStates.TouchStart:
                OnItemContainerTouchStart(container);
                break;
            case ItemContainerTouchStates.TouchMove:
                OnItemContainerTouchMoved(container);
                break;
            case ItemContainerTouchStates.TouchEnd:
                OnItemContainerTouchEnd(container);
                break;
        }
    }

    protected virtual void OnItemContainerTouchStart(ItemContainer container)
    {
    }

    protected virtual void OnItemContainerTouchMoved(ItemContainer container)
    {
    }

    protected virtual void OnItemContainerTouchEnd(ItemContainer container)
    {
    }

    /// <summary>
    /// Observers of this controller hear of buttons through this call, so an override that leaves
    /// out the base call keeps the event from them.
    /// </summary>
    protected virtual void OnItemContainerButtonClick(UIButton button) => NotifyObservers(button);

    /// <summary>
    /// Each axis is decided by itself: a fixed size of (100, 0) and a measured one of 80 by 30 give
    /// 100 by 30.
    /// </summary>
    private void SetSize(ref Vector3 size, Vector3 measured)
        => (size.X, size.Y) = (_fixedColliderSize.X > 0 ? _fixedColliderSize.X : measured.X, _fixedColliderSize.Y > 0 ? _fixedColliderSize.Y : measured.Y);
}
