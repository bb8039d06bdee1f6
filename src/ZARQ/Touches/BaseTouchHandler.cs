using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Touches;

namespace ZARQ.Touches;

/// <summary>Tells taps from drags for a thing in the world: a pup, a world object, a lane.</summary>
public class BaseTouchHandler : SceneComponent, ITouchable, IDisposable
{
    public const float MAX_DELTA_TAP_EDITOR = 10;
    public const float MAX_DELTA_TAP_ANDROID = 7.5f;

    protected TouchEvent m_CurrentTouchEvent;

    protected bool m_IsTouched;

    protected Vector2 m_InitialTouchPosition;

    protected bool m_IsTapped;

    [Authored]
    protected bool m_IsHandlingTouch = true;

    /// <summary>A finger it has taken is offered to nobody behind it.</summary>
    [Authored]
    protected bool m_IsSwallowingTouch = true;

    [Authored]
    protected bool m_HandleMultiTouch = true;

    [Authored]
    protected TouchPriority m_TouchPriority = TouchPriority.Medium;

    /// <summary>Its own touch area, switched on and off with it.</summary>
    [Authored]
    protected BoxCollider m_BoundsCollider;

    [Authored]
    protected List<AuxiliaryTouchable> m_AuxiliaryTouchables = [];

    /// <summary>Once registered, a callback is called once.</summary>
    public event Action OnTouchBeganCallback { add { } remove { } }
    public event Action OnTouchMovedCallback { add { } remove { } }
    public event Action OnTouchEndedCallback { add { } remove { } }
    public event Action OnTappedCallback { add { } remove { } }

    public TouchEvent TouchEvent => m_CurrentTouchEvent;

    /// <summary>Whether the last touch was a tap.</summary>
    public bool IsTapped => m_IsTapped;

    public bool IsHandlingTouch => m_IsHandlingTouch;

    public bool IsSwallowingTouch
    {
        get => m_IsSwallowingTouch;
        set => m_IsSwallowingTouch = value;
    }

    public List<AuxiliaryTouchable> AuxiliaryTouchables => m_AuxiliaryTouchables;

    /// <summary>Null before <see cref="Initialize"/>.</summary>
    public TouchHandler TouchHandler => null;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual bool OnTouchBegan(TouchEvent touch) => false;

    public virtual void OnTouchMoved(TouchEvent touch)
    {
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }

    /// <summary>Switched off, nothing touches it, and a finger that is on it lets go.</summary>
    /// <param name="setAuxiliaryTouches">What the further areas do; without it the same.</param>
    public void SetIsHandlingTouch(bool value, bool force = false, bool? setAuxiliaryTouches = null)
    {
    }

    public void CancelCurrentTouch()
    {
    }

    /// <summary>Keeps it touchable while only a few things are.</summary>
    public void AddToAllowableTouches()
    {
    }

    public void RemoveFromAllowableTouches()
    {
    }

    /// <summary>As if the player had tapped it.</summary>
    public void FakeTap()
    {
    }

    protected virtual void HandleTouchBegan()
    {
    }

    protected virtual void HandleTouchMoved()
    {
    }

    protected virtual void HandleTouchEnded()
    {
    }

    protected virtual void HandleTouchTapped()
    {
    }
}
