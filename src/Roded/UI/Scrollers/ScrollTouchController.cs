using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Cameras;
using Roded.Touches;

namespace Roded.UI.Scrollers;

/// <summary>
/// The strip over a list on which a finger pushes it. Its collider stands before the entries, which get the same finger:
/// what the finger does tells who is meant.
/// </summary>
public class ScrollTouchController : BaseTouchable, ITouchable
{
    // Shorter ways have no direction.
    private const float NoWay = 1e-5f;

    [Needed]
    public BaseItemController ScrollItemController;

    /// <summary>A finger that leaves the strip to the side lets go of it.</summary>
    public bool DraggingOutsideCancels = true;

    /// <summary>The interface's unless another is named.</summary>
    public Camera AssignedCamera;

    public bool HandleMutipleTouch = true;

    /// <summary>Of several fingers the last one pushes.</summary>
    public bool CancelPreviousTouches = true;

    /// <summary>How far a finger moves before it pushes; the first number for lists from left to right.</summary>
    public Vector2 DragDeltaTolerance = new(10, 10);

    /// <summary>The list moves so much further than the finger.</summary>
    public float TouchFactor = 1;

    [NotAuthored]
    public Vector3 OffSet;

    [NotAuthored]
    public Vector3 ScreenPoint;

    [NotAuthored]
    public Vector3 LastTouchedPosition;

    [NotAuthored]
    public TouchableComponent TouchComponent;

    private Vector3 _dragPositionOffset;

    /// <summary>The strip's own place and the way of the finger: the list follows it.</summary>
    public Vector3 DragPositionOffSet
    {
        get => _dragPositionOffset;
        set => _dragPositionOffset = value;
    }

    public ScrollTouchStates TouchState { get; protected set; }

    public ScrollTouchSubStates TouchSubState { get; protected set; }

    public void CancelTouches() => TouchComponent?.TouchHandler.CancelAllTouches();

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        if (!Alive(ScrollItemController) || ScrollItemController.IsItemContainerDragged || ScrollItemController.ItemContainers.Count == 0 || !Alive(AssignedCamera))
        {
            return false;
        }
        (TouchState, TouchSubState) = (ScrollTouchStates.TouchStart, ScrollTouchSubStates.TouchFail);
        LastTouchedPosition = AssignedCamera.ScreenToWorld(touch.Position);
        _dragPositionOffset = Transform.Position;
        ScreenPoint = AssignedCamera.WorldToScreen(Transform.Position);
        OffSet = Transform.Position - AtOwnDepth(touch);
        return ScrollItemController.OnTouchStart(this);
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        if (!Alive(ScrollItemController) || !Alive(AssignedCamera))
        {
            return;
        }
        if (ScrollItemController.IsItemContainerDragged)
        {
            TouchSubState = ScrollTouchSubStates.TouchFail;
            ScrollItemController.OnTouchMoved(this);
            return;
        }
        var finger = OffSet + LastTouchedPosition + (AtOwnDepth(touch) - LastTouchedPosition) * TouchFactor;
        _dragPositionOffset = new Vector3(finger.X, finger.Y, Transform.Position.Z);
        if (TouchSubState == ScrollTouchSubStates.TouchOutside)
        {
            return;
        }
        if (DraggingOutsideCancels && !IsTouchInsideCollider(touch))
        {
            TouchSubState = ScrollTouchSubStates.TouchOutside;
        }
        else
        {
            var axis = ScrollItemController.IsVertical ? 1 : 0;
            Vector2 way = AssignedCamera.ScreenToWorld(touch.Position) - LastTouchedPosition;
            if (way.Length <= NoWay || way[axis] == 0 || way.Length <= DragDeltaTolerance[axis])
            {
                return;
            }
            (TouchState, TouchSubState) = (ScrollTouchStates.TouchMove, ScrollTouchSubStates.TouchScroll);
        }
        ScrollItemController.OnTouchMoved(this);
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        TouchState = ScrollTouchStates.TouchEnd;
        IfAlive(ScrollItemController)?.OnTouchEnd(this);
        (TouchState, TouchSubState) = (ScrollTouchStates.TouchFail, ScrollTouchSubStates.TouchFail);
    }

    protected override void OnCreated()
    {
        if (Alive(ScrollItemController))
        {
            RegisterObserver(ScrollItemController);
        }
    }

    protected override void OnFirstFrame()
    {
        AssignedCamera = IfAlive(AssignedCamera) ?? CameraManager.Instance?.GUICamera;
        RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UnregisterTouchComponent();
        (ScrollItemController, AssignedCamera) = (null, null);
    }

    protected virtual void RegisterTouchComponent()
    {
        TouchComponent = new TouchableComponent(this);
        TouchComponent.RegisterTouchComponent(ScrollItemController.TouchPriority);
        var touches = TouchComponent.TouchHandler;
        (touches.SwallowsTouches, touches.HandleMultipleTouch, touches.ShouldCancelPreviousTouches) = (false, HandleMutipleTouch, CancelPreviousTouches);
    }

    protected virtual void UnregisterTouchComponent()
    {
        TouchComponent?.UnregisterTouchComponent();
        TouchComponent = null;
    }

    /// <summary>Only across the way it scrolls.</summary>
    protected virtual bool IsTouchInsideCollider(TouchEvent touch)
    {
        var bounds = GetComponent<Collider>().Bounds;
        var across = ScrollItemController.IsVertical ? 0 : 1;
        var finger = touch.Position[across];
        return finger >= AssignedCamera.WorldToScreen(bounds.Min)[across] && finger <= AssignedCamera.WorldToScreen(bounds.Max)[across];
    }

    private Vector3 AtOwnDepth(TouchEvent touch) => AssignedCamera.ScreenToWorld(new Vector3(touch.Position.X, touch.Position.Y, ScreenPoint.Z));
}
