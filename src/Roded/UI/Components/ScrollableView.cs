/*
 * Scrolls an object along one axis behind a window given by a box collider. Touches set the drag
 * speed and move the content through MoveWithDelta; after a quick release OnFrame carries the
 * movement on and slows it down. Push applies each movement and snaps the content back when a gap
 * would open at either end. OnFrame also watches the window's position and the content's bounds,
 * because the stored measures and the clipping edges given to the shaders go stale when these
 * change.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;
using Roded.Cameras;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.Patterns.Observer;
using Roded.Services;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>
/// A window onto a longer object that a finger moves. Its own box is the window; the moved object needs a collider around all of it.
/// Observers hear the phases of the touch, and Moved after every movement.
/// </summary>
public class ScrollableView : Subject, ITouchable
{
    /// <summary>
    /// In units of the interface along the scrolling axis, as are the speeds below per second.
    /// </summary>
    private const float DragStart = 10;
    private const float MostSpeed = 300;
    private const float FlingSpeed = 50;
    /// <summary>
    /// A throw at the highest speed, 300, comes to rest after 300 / 400 = 0.75 seconds and about
    /// 112 units.
    /// </summary>
    private const float Deceleration = 400;

    // Seconds.
    private const double LongestRest = 0.1;

    [Needed]
    public SceneObject ScrollingObject;

    /// <summary>Buttons that are released when the finger scrolls instead of pressing.</summary>
    public List<UIButton> ButtonsToCancelOnMove = [];

    /// <summary>
    /// Read once, when OnFirstFrame registers the touch component; a later change has no effect on
    /// that registration.
    /// </summary>
    public TouchPriority TouchPriority = TouchPriority.Interface6;
    public bool IsVertical = true;

    /// <summary>The window ends where the screen ends.</summary>
    public bool IsClipBoxToScreen;

    /// <summary>From where the screen is measured for that.</summary>
    public Transform ParentRoot;

    public bool HandleMultiTouches = true;
    public string VerticalClipShader = "Roded Studios/Clip Height Alpha";
    public string HorizontalClipShader = "Roded Studios/Clip Width Alpha";
    public string VerticalTextClipShader = "Roded Studios/Clipped Height 3D Text Shader";
    public string HoriontalTextClipShader = "Roded Studios/Clipped Width 3D Text Shader";

    [NotAuthored]
    public TouchableComponent TouchableComponent;

    private BoxCollider _boxCollider;
    private Collider _content;
    private Vector3 _scrollingObjectHalfSize;
    private Vector3 _scrollingObjectBoundCenter;
    /// <summary>
    /// Until the drag starts this stays where the touch began, so that small movements add up to
    /// DragStart; after that it follows the finger.
    /// </summary>
    private Vector2 _lastTouchPosition;
    private double _lastTouchTime;
    private bool _isDragging;
    private float _dragSpeed;
    private bool _isAutoMoving;
    /// <summary>
    /// Where the window, not the content, stood at the last refresh.
    /// </summary>
    private Vector3 _lastPosition;

    private int Axis => IsVertical ? 1 : 0;

    /// <summary>A screen so sharp that a unit of the interface has two pixels.</summary>
    public static bool IsRunning4XResolution()
        => CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.GetDevice<IDisplay>() is { DensityScale: >= 3 };

    // The upper or left edges of the window and of its content, and the lower or right ones, in the world.

    public float GetScrollViewTopOrLeft() => EdgeOfWindow(IsVertical ? 1 : -1);

    public float GetScrollViewBottomOrRight() => EdgeOfWindow(IsVertical ? -1 : 1);

    public float GetScrollingObjectTopOrLeft() => EdgeOfContent(IsVertical ? 1 : -1);

    public float GetScrollingObjectBottomOrRight() => EdgeOfContent(IsVertical ? -1 : 1);

    public void SnapTopOrLeft() => Snap(IsVertical ? 1 : -1);

    public void SnapBottomOrRight() => Snap(IsVertical ? -1 : 1);

    /// <summary>No further than to its ends.</summary>
    public void MoveWithDelta(float delta) => Push(delta);

    /// <summary>
    /// Does nothing until OnFirstFrame has found the box. The box may be cut here, so it is brought
    /// up to date before its edges go to the shaders.
    /// </summary>
    public virtual void Refresh()
    {
        if (Alive(_boxCollider))
        {
            UpdateBoundingBox();
            UpdateClipingShader(ScrollingObject);
            _lastPosition = Transform.Position;
        }
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        (_isDragging, _isAutoMoving, _dragSpeed, _lastTouchPosition) = (false, false, 0, touch.Position);
        NotifyObservers(TouchPhase.Began);
        // Compares half sizes, so the answer is true only for content longer than the window.
        // Observers have heard Began by then in either case.
        return Alive(_boxCollider) && _scrollingObjectHalfSize[Axis] > _boxCollider.Bounds.Extents[Axis];
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        var delta = (touch.Position[Axis] - _lastTouchPosition[Axis]) / PixelsPerUnit();
        if (_isDragging)
        {
            var seconds = (float)(Clock.Now - _lastTouchTime);
            // Two events at the same moment would divide by zero, so the earlier speed is kept.
            // Otherwise 5 units in 0.02 seconds give 250, while 10 units would give 500 and are
            // held to 300.
            if (seconds > 0)
            {
                _dragSpeed = Math.Clamp(delta / seconds, -MostSpeed, MostSpeed);
            }
            (_lastTouchPosition, _lastTouchTime) = (touch.Position, Clock.Now);
            MoveWithDelta(delta);
        }
        else if (MathF.Abs(delta) > DragStart)
        {
            (_isDragging, _lastTouchPosition, _lastTouchTime, _dragSpeed) = (true, touch.Position, Clock.Now, 0);
            foreach (var button in ButtonsToCancelOnMove)
            {
                if (Alive(button) && button.IsEnabled)
                {
                    button.CancelButton();
                }
            }
        }
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        // A finger that has rested before it was lifted doesn't throw the list.
        _dragSpeed = Clock.Now - _lastTouchTime > LongestRest ? 0 : _dragSpeed;
        (_isAutoMoving, _isDragging) = (MathF.Abs(_dragSpeed) > FlingSpeed, false);
        NotifyObservers(TouchPhase.Ended);
    }

    protected override void OnFirstFrame()
    {
        TouchableComponent = new TouchableComponent(this);
        TouchableComponent.RegisterTouchComponent(TouchPriority);
        // Buttons in it get the same finger.
        (TouchableComponent.TouchHandler.SwallowsTouches, TouchableComponent.TouchHandler.HandleMultipleTouch) = (false, HandleMultiTouches);
        _boxCollider = GetComponent<BoxCollider>();
        _content = ScrollingObject.GetComponent<Collider>();
        // Snapping uses the measured content and the edges of the box, so both have to be ready
        // before it.
        UpdateBoundingBox();
        SnapTopOrLeft();
        UpdateClipingShader(ScrollingObject);
        _lastPosition = Transform.Position;
    }

    protected override void OnFrame()
    {
        if (_isAutoMoving)
        {
            var speed = _dragSpeed - MathF.CopySign(Clock.Delta * Deceleration, _dragSpeed);
            // A changed sign means that the braking went past zero: at a speed of 5, a frame of
            // 0.02 seconds takes off 8 and leaves -3, so the movement ends instead of turning
            // back.
            _isAutoMoving = speed * _dragSpeed >= 0;
            _dragSpeed = _isAutoMoving ? speed : 0;
            if (_isAutoMoving)
            {
                // Reaching an end stops the throw from in here, as Snap clears _isAutoMoving.
                MoveWithDelta(Clock.Delta * speed);
            }
        }
        if (Transform.Position != _lastPosition)
        {
            Refresh();
        }
        var (halfSize, center) = MeasureContent();
        // Content that grew or shrank is measured again first; the move by 0 then only closes a
        // gap that the change may have opened at an end.
        if (halfSize != _scrollingObjectHalfSize || center != _scrollingObjectBoundCenter)
        {
            Refresh();
            MoveWithDelta(0);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TouchableComponent?.UnregisterTouchComponent();
        TouchableComponent = null;
    }

    protected virtual void UpdateBoundingBox()
    {
        if (IsClipBoxToScreen)
        {
            ClipBoxToScreen();
        }
        (_scrollingObjectHalfSize, _scrollingObjectBoundCenter) = MeasureContent();
    }

    /// <summary>Cuts off the part of the window that lies outside the screen.</summary>
    protected virtual void ClipBoxToScreen()
    {
        if (!Alive(_boxCollider) || CameraManager.Instance?.GUICamera is not { } camera)
        {
            return;
        }
        var middle = Transform.Position - (Alive(ParentRoot) ? ParentRoot.Position : Vector3.Zero) + _boxCollider.Center;
        var screen = new Vector3(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize);
        var (center, size) = (_boxCollider.Center, _boxCollider.Size);
        for (var axis = 0; axis < 2; axis++)
        {
            // A window from 0 to 600 on a screen reaching 512 from its middle keeps 0 to 512: the
            // size becomes 512 and the center moves by 256 - 300 = -44. The result is written to
            // the collider, so the next call starts from the cut box.
            float low = MathF.Max(middle[axis] - size[axis] / 2, -screen[axis]), high = MathF.Min(middle[axis] + size[axis] / 2, screen[axis]);
            // An axis on which the window lies wholly outside the screen is left as it is, since
            // its size would come out negative.
            if (high > low)
            {
                center[axis] += (low + high) / 2 - middle[axis];
                size[axis] = high - low;
            }
        }
        if (size != _boxCollider.Size)
        {
            (_boxCollider.Center, _boxCollider.Size) = (center, size);
        }
    }

    /// <summary>Hides the parts of an object, and of everything below it, that lie outside the window.</summary>
    protected virtual void UpdateClipingShader(SceneObject thing)
    {
        if (thing.GetComponent<Renderer>() is { } renderer)
        {
            // Text falls back to the plain clipping shader when its own can't be found.
            var shader = renderer is WorldText ? Shader.Find(IsVertical ? VerticalTextClipShader : HoriontalTextClipShader) : null;
            // The edges belong to the window and are world positions, so scrolling the content
            // doesn't call for another pass, but moving the window does.
            ClippingBand.Apply(renderer, IfAlive(shader) ?? Shader.Find(IsVertical ? VerticalClipShader : HorizontalClipShader), GetScrollViewTopOrLeft(), GetScrollViewBottomOrRight());
        }
        for (var i = 0; i < thing.Transform.ChildCount; i++)
        {
            UpdateClipingShader(thing.Transform.GetChild(i).SceneObject);
        }
    }

    /// <summary>Whether it has come to one of its ends.</summary>
    protected bool Push(float delta)
    {
        var place = ScrollingObject.Transform.Position;
        place[Axis] += delta;
        ScrollingObject.Transform.Position = place;
        // Up and right grow, so the two directions mirror each other.
        var sign = IsVertical ? 1 : -1;
        // Stays true only if the content had to be snapped back; lying exactly flush with an end
        // gives false.
        var isAtEnd = true;
        // With a window from 100 down to -100 and the content's top at 120, a delta of -40 brings
        // that top to 80. This is below the window's top, so the content is snapped up by 20.
        if ((GetScrollingObjectTopOrLeft() - GetScrollViewTopOrLeft()) * sign < 0)
        {
            SnapTopOrLeft();
        }
        else if ((GetScrollingObjectBottomOrRight() - GetScrollViewBottomOrRight()) * sign > 0)
        {
            SnapBottomOrRight();
        }
        else
        {
            isAtEnd = false;
        }
        NotifyObservers(TouchPhase.Moved);
        return isAtEnd;
    }

    // So that the content stays under the finger on every screen.
    private static float PixelsPerUnit()
        => CameraManager.Existing?.GUICamera is { } camera ? camera.PixelRect.Height / (camera.OrthographicSize * 2) : IsRunning4XResolution() ? 2 : 1;

    /// <summary>
    /// The center is taken relative to the moved object, so that scrolling alone doesn't look like
    /// a change of the content.
    /// </summary>
    private (Vector3 HalfSize, Vector3 Center) MeasureContent()
        => Alive(_content) ? (_content.Bounds.Extents, _content.Bounds.Center - ScrollingObject.Transform.Position) : default;

    private float EdgeOfWindow(int side) => Transform.Position[Axis] + _boxCollider.Center[Axis] + side * _boxCollider.Bounds.Extents[Axis];

    /// <summary>
    /// Joins the object's present position with the stored measures, so it is right only while
    /// these are up to date.
    /// </summary>
    private float EdgeOfContent(int side)
        => ScrollingObject.Transform.Position[Axis] + _scrollingObjectBoundCenter[Axis] + side * _scrollingObjectHalfSize[Axis];

    private void Snap(int side)
    {
        if (!Alive(_boxCollider))
        {
            return;
        }
        var place = ScrollingObject.Transform.Position;
        place[Axis] += EdgeOfWindow(side) - EdgeOfContent(side);
        // Lines the content up with the window on the other axis too, so a sideways offset given
        // to it is lost at each snap.
        place[1 - Axis] = Transform.Position[1 - Axis];
        ScrollingObject.Transform.Position = place;
        _isAutoMoving = false;
    }
}
