using System;
using Engine.Objects;

namespace Roded.Touches;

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
        TouchManager.Existing?.AddTouchHandler(TouchHandler);
    }

    public void UnregisterTouchComponent() => TouchManager.Existing?.RemoveTouchHandler(TouchHandler);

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
