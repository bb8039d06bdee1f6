using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Cameras;
using Roded.Debugging;
using Roded.Touches;

namespace Roded.UI.Components;

public enum UIButtonDirection
{
    None = 0,
    Left = 1,
    Right = 2,
}

/// <summary>One place to touch that presses the button on its left or on its right; a finger may slide from one to the other.</summary>
public class UIDirectionalButton : BaseTouchable, ITouchable
{
    public TouchPriority TouchPriority = TouchPriority.Critical;
    public bool SwallowsTouches = true;
    public bool UseMultiTouches = true;

    [Needed]
    public UIButton ButtonLeft;

    [Needed]
    public UIButton ButtonRight;

    private TouchableComponent _touchableComponent;
    private UIButtonDirection _currentDirection;

    public UIButtonDirection CurrentDirection => _currentDirection;

    public bool OnTouchBegan(TouchEvent touch)
    {
        Follow(touch);
        return true;
    }

    public void OnTouchMoved(TouchEvent touch) => Follow(touch);

    public void OnTouchEnded(TouchEvent touch)
    {
        if (_currentDirection != UIButtonDirection.None)
        {
            (_currentDirection == UIButtonDirection.Right ? ButtonRight : ButtonLeft).OnButtonCancel();
        }
        _currentDirection = UIButtonDirection.None;
        NotifyObservers(_currentDirection);
    }

    protected override void OnFirstFrame()
    {
        _touchableComponent = new TouchableComponent(this);
        _touchableComponent.RegisterTouchComponent(TouchPriority);
        var touches = _touchableComponent.TouchHandler;
        (touches.SwallowsTouches, touches.HandleMultipleTouch) = (SwallowsTouches, UseMultiTouches);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _touchableComponent?.UnregisterTouchComponent();
        _touchableComponent = null;
    }

    private void Follow(TouchEvent touch)
    {
        if (CameraManager.Instance?.GUICamera is { } camera)
        {
            UpdateDirection(camera.ScreenToWorld(touch.Position));
        }
    }

    private void UpdateDirection(Vector3 point)
    {
        var area = GetComponent<Collider>().Bounds;
        var direction = !area.Contains(new Vector3(point.X, point.Y, area.Center.Z)) ? UIButtonDirection.None
            : point.X < area.Center.X ? UIButtonDirection.Left
            : UIButtonDirection.Right;
        Devorni.Log("Dir: " + direction);
        if (direction == _currentDirection)
        {
            return;
        }
        Press(ButtonLeft, direction == UIButtonDirection.Left);
        Press(ButtonRight, direction == UIButtonDirection.Right);
        _currentDirection = direction;
        NotifyObservers(direction);
    }

    private static void Press(UIButton button, bool isDown)
    {
        if (isDown)
        {
            button.OnButtonDown();
        }
        else
        {
            button.OnButtonCancel();
        }
    }
}
