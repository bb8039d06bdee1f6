using System;
using Engine.Objects;

namespace Roded.Touches;

/// <summary>Something that can be pressed.</summary>
public interface IButton
{
    /// <summary>False refuses the press.</summary>
    bool OnButtonDown();

    void OnButtonUp();

    void OnButtonFire();

    void OnButtonCancel();
}

/// <summary>Something that follows a finger.</summary>
public interface ITouchable
{
    /// <summary>False refuses the finger.</summary>
    bool OnTouchBegan(TouchEvent touch);

    void OnTouchEnded(TouchEvent touch);

    void OnTouchMoved(TouchEvent touch);
}

/// <summary>Something that answers as soon as it is touched.</summary>
public interface ITappable
{
    bool OnTapped(TouchEvent touch);
}

/// <summary>Gives its owner the fingers in a simpler form.</summary>
public abstract class BaseTouchComponent : ITouchHandler
{
    private readonly SceneObject _owner;

    protected BaseTouchComponent(SceneComponent owner, bool swallowsTouches)
    {
        _owner = owner.SceneObject;
        TouchHandler = new TouchHandler { SwallowsTouches = swallowsTouches, Delegate = this };
    }

    public virtual SceneObject Owner => _owner;

    public TouchHandler TouchHandler { get; }

    public TouchHandler GetTouchHandler() => TouchHandler;

    public void RegisterTouchComponent() => RegisterTouchComponent(TouchPriority.Lowest);

    public void RegisterTouchComponent(TouchPriority priority)
    {
        TouchHandler.Priority = priority;
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.AddTouchHandler(TouchHandler);
        }
    }

    public void UnregisterTouchComponent()
    {
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.RemoveTouchHandler(TouchHandler);
        }
    }

    public abstract bool FingerBegin(TouchEvent touch);

    public virtual void FingerCancel(TouchEvent touch)
    {
    }

    public virtual void FingerEnd(TouchEvent touch)
    {
    }

    public virtual void FingerMove(TouchEvent touch)
    {
    }

    protected static T Require<T>(SceneComponent owner, string contract, string component, string who = "") where T : class
        => owner is T answers ? answers : throw new ArgumentException($"The owner must implement the {contract} interface to use the {component} component.{who}");
}

/// <summary>Takes every finger and does nothing with it.</summary>
public class BlockingComponent : BaseTouchComponent
{
    public BlockingComponent(SceneComponent owner) : base(owner, true) => TouchHandler.HandleMultipleTouch = true;

    public override bool FingerBegin(TouchEvent touch) => true;
}

/// <summary>Tells of a tap as soon as the finger comes down.</summary>
public class TappableComponent(SceneComponent owner) : BaseTouchComponent(owner, true)
{
    public readonly ITappable TappableObj = Require<ITappable>(owner, "tappable", "tappable");

    public override bool FingerBegin(TouchEvent touch) => TappableObj.OnTapped(touch);
}

/// <summary>Follows one finger at a time.</summary>
public class SliderComponent(SceneComponent owner) : BaseTouchComponent(owner, true)
{
    public readonly ITouchable DraggableObj = Require<ITouchable>(owner, "draggable", "draggable");

    public override bool FingerBegin(TouchEvent touch) => TouchHandler.ClaimedTouches.Count == 0 && DraggableObj.OnTouchBegan(touch);

    public override void FingerMove(TouchEvent touch) => DraggableObj.OnTouchMoved(touch);

    public override void FingerEnd(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);

    public override void FingerCancel(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);
}

public enum TouchableComponentState
{
    TouchBegan = 0,
    TouchMoved = 1,
    TouchEnded = 2,
    TouchCancel = 3,
}

/// <summary>Passes fingers on, and tells of each end only once.</summary>
public class TouchableComponent(SceneComponent owner, bool swallowsTouches = true) : BaseTouchComponent(owner, swallowsTouches)
{
    public TouchableComponentState TouchComponentState = TouchableComponentState.TouchCancel;

    public readonly ITouchable DraggableObj = Require<ITouchable>(owner, "draggable", "touchable", $" For: {owner}");

    public override bool FingerBegin(TouchEvent touch)
    {
        TouchComponentState = TouchableComponentState.TouchBegan;
        return DraggableObj.OnTouchBegan(touch);
    }

    public override void FingerMove(TouchEvent touch)
    {
        TouchComponentState = TouchableComponentState.TouchMoved;
        DraggableObj.OnTouchMoved(touch);
    }

    public override void FingerEnd(TouchEvent touch)
    {
        if (TouchComponentState != TouchableComponentState.TouchCancel)
        {
            TouchComponentState = TouchableComponentState.TouchEnded;
            DraggableObj.OnTouchEnded(touch);
        }
    }

    public override void FingerCancel(TouchEvent touch)
    {
        if (TouchComponentState != TouchableComponentState.TouchEnded)
        {
            TouchComponentState = TouchableComponentState.TouchCancel;
            DraggableObj.OnTouchEnded(touch);
        }
    }
}
