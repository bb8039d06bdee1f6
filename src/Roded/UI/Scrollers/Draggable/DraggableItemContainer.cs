using System;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>
/// A place in a list that comes along when a finger pulls it out to the side. Another one takes its place, so that the list
/// stays whole.
/// </summary>
public class DraggableItemContainer : ItemContainer
{
    /// <summary>Raised with the container that takes its place.</summary>
    public event Action<SceneObject> ContainerCloned;

    public Vector2 DragDeltaTolerance = new(30, 30);
    public bool AutoDestroy = true;
    public bool HandleTouchesOutOfBounds = true;

    /// <summary>The container that has taken its place.</summary>
    [NotAuthored]
    public SceneObject OriginalContainer;

    private Vector3? _lastValidPosition;
    private Action<DraggableItemContainer> _onItemDraggedOut;

    /// <summary>Raised once, when it leaves the list.</summary>
    public event Action<DraggableItemContainer> OnItemDraggedOut
    {
        add => _onItemDraggedOut = (_onItemDraggedOut - value) + value;
        remove => _onItemDraggedOut -= value;
    }

    public DraggableItemContainerManager ItemContainersManager { get; set; }

    public SceneObject TrayPair
    {
        get => OriginalContainer;
        set
        {
            OriginalContainer = value;
            HasBeenCloned = Alive(value);
        }
    }

    /// <summary>Whether it has left the list.</summary>
    public bool HasBeenCloned { get; private set; }

    /// <summary>Whether the finger has let it go.</summary>
    public bool IsReadyForDestruction { get; protected set; }

    public bool IsDragging => TouchState == ItemContainerTouchStates.TouchMove && TouchSubState == ItemContainerTouchSubStates.TouchDrag;

    private bool IsDraggable => ScrollDataItem is DraggableScrollDataItem { IsDraggable: true } item && Alive(item);

    /// <summary>The axis across the list.</summary>
    private int Across => IsVertical ? 0 : 1;

    public void CancelDragging()
    {
        TouchableComponent?.TouchHandler.CancelAllTouches();
        if (HasBeenCloned && Alive(ItemContainersManager))
        {
            DestroyDraggableContainer();
        }
    }

    public override bool OnTouchBegan(TouchEvent touch)
    {
        if (!HandleTouchesOutOfBounds && Alive(AssignedCamera) && Alive(ScrollController))
        {
            // Lists run down or to the right.
            var finger = AssignedCamera.ScreenToWorld(touch.Position)[1 - Across];
            float begin = ScrollController.BeginClippingPoint.Position[1 - Across], end = ScrollController.EndClippingPoint.Position[1 - Across];
            if (finger > MathF.Max(begin, end) || finger < MathF.Min(begin, end))
            {
                return false;
            }
        }
        return base.OnTouchBegan(touch);
    }

    public override void OnTouchMoved(TouchEvent touch)
    {
        if (!IsDraggable)
        {
            base.OnTouchMoved(touch);
            return;
        }
        if (ScrollItemAssetManager.Existing?.IsUnlocked(ItemID) == false
            || IsAnimating || TouchSubState == ItemContainerTouchSubStates.TouchTap || !Alive(AssignedCamera)
            || (!HasBeenCloned && Alive(ScrollController) && (ScrollController.IsItemControllerMoved || ScrollController.IsScrollingMomentum)))
        {
            return;
        }
        RemoveTappedFeedback();
        FollowFinger(touch);
        if (HasBeenCloned)
        {
            var place = AssignedCamera.ScreenToWorld(new Vector3(touch.Position.X, touch.Position.Y, ScreenPoint.Z)) + OffSet;
            Transform.Position = new Vector3(place.X, place.Y, Transform.Position.Z);
            NotifyObservers(null);
        }
        else if (MathF.Abs(CurrentTouchedPosition[Across] - LastTouchedPosition[Across]) > DragDeltaTolerance[Across])
        {
            Guard.Raise(_onItemDraggedOut, this);
            (TouchState, TouchSubState) = (ItemContainerTouchStates.TouchMove, ItemContainerTouchSubStates.TouchDrag);
            Clone(SceneObject);
        }
    }

    public override void OnTouchEnded(TouchEvent touch)
    {
        if (!IsDraggable)
        {
            base.OnTouchEnded(touch);
            return;
        }
        RemoveTappedFeedback();
        if (IsAnimating)
        {
            return;
        }
        FollowFinger(touch);
        if (Alive(ScrollController) && !ScrollController.IsItemControllerMoved)
        {
            CheckEndTapAction(touch);
            if (IsDragging)
            {
                Play(SfxTouchEnded);
            }
        }
        LetGo();
        TellEnd(touch);
    }

    public virtual void DestroyDraggableContainer()
    {
        if (Alive(ItemContainersManager) && ItemContainersManager.IsManaged(SceneObject))
        {
            ItemContainersManager.DestroyDraggableItemContainer(SceneObject);
        }
        else
        {
            Destroy(SceneObject);
        }
    }

    protected virtual void Clone(SceneObject source)
    {
        if (Alive(ItemContainersManager) && ItemContainersManager.Clone(source) is { } copy && Alive(copy))
        {
            TrayPair = copy;
            OnContainerCloned(copy);
        }
    }

    protected virtual void OnContainerCloned(SceneObject copy)
    {
        HasBeenCloned = true;
        Play(SfxTouchBegin);
        NotifyObservers(null);
        Guard.Raise(ContainerCloned, copy);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        App.PauseChanged += OnPauseChanged;
    }

    protected override void OnFrame()
    {
        // Fingers can be nowhere, and nothing comes back from there.
        if (float.IsNaN(Transform.Position.X))
        {
            Transform.Position = _lastValidPosition ?? Vector3.Zero;
        }
        else
        {
            _lastValidPosition = Transform.Position;
        }
    }

    protected override void OnDestroyed()
    {
        App.PauseChanged -= OnPauseChanged;
        base.OnDestroyed();
        (ItemContainersManager, OriginalContainer, ContainerCloned, _onItemDraggedOut) = (null, null, null, null);
    }

    // The finger may have been lifted during the pause.
    private void OnPauseChanged(bool isPaused)
    {
        if (!isPaused && HasBeenCloned && !IsAnimating && IsDraggable && LetGo())
        {
            IfAlive(IfAlive(ItemContainersManager)?.ScrollController)?.ResetScrollController();
        }
    }

    private bool LetGo()
    {
        IsReadyForDestruction |= HasBeenCloned;
        var goes = HasBeenCloned && AutoDestroy && Alive(ItemContainersManager);
        if (goes)
        {
            DestroyDraggableContainer();
        }
        return goes;
    }
}
