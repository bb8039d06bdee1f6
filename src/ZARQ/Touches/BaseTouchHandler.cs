using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Debugging;
using Roded.Touches;

namespace ZARQ.Touches;

/// <summary>Tells taps from drags for a thing in the world: a pup, a world object, a lane.</summary>
public class BaseTouchHandler : SceneComponent, ITouchable, IDisposable
{
    public const float MAX_DELTA_TAP_EDITOR = 10;
    public const float MAX_DELTA_TAP_ANDROID = 7.5f;

    // In pixels on a screen of this size: a finger or mouse may move this far during a tap.
    private const float MAX_DELTA_TAP = MAX_DELTA_TAP_EDITOR;
    private static readonly Vector2 REFERENCE_SCREEN = new(1024, 768);

    /// <summary>A finger it has taken is offered to nobody behind it.</summary>
    [Authored]
    private bool m_IsSwallowingTouch = true;

    [Authored]
    private bool m_HandleMultiTouch = true;

    [Authored]
    private TouchPriority m_TouchPriority = TouchPriority.Medium;

    /// <summary>Its own touch area, switched on and off with it.</summary>
    [Authored]
    private BoxCollider m_BoundsCollider;

    [Authored]
    private List<AuxiliaryTouchable> m_AuxiliaryTouchables = [];

    protected TouchEvent m_CurrentTouchEvent;

    // Where each finger has come down that may still tap. One that rests or slides takes nothing from the others.
    private readonly Dictionary<int, Vector2> _mayTap = [];

    private TouchableComponent m_TouchComponent;
    private bool m_IsHandlingTouch = true;
    private bool m_IsTouched;

    // The handler has reacted, and ignores the rest of the touch. It keeps the finger, as the things behind it weren't meant.
    private bool m_IsSpent;

    private Action m_OnTouchBegan;
    private Action m_OnTouchMoved;
    private Action m_OnTouchEnded;
    private Action m_OnTapped;

    public event Action OnTouchBeganCallback { add => Handlers.AddOnce(ref m_OnTouchBegan, value); remove => m_OnTouchBegan -= value; }

    public event Action OnTouchMovedCallback { add => Handlers.AddOnce(ref m_OnTouchMoved, value); remove => m_OnTouchMoved -= value; }

    public event Action OnTouchEndedCallback { add => Handlers.AddOnce(ref m_OnTouchEnded, value); remove => m_OnTouchEnded -= value; }

    public event Action OnTappedCallback { add => Handlers.AddOnce(ref m_OnTapped, value); remove => m_OnTapped -= value; }

    public TouchEvent TouchEvent => m_CurrentTouchEvent;

    /// <summary>Whether the last touch was a tap.</summary>
    public bool IsTapped { get; private set; }

    public bool IsHandlingTouch => m_IsHandlingTouch;

    public bool IsSwallowingTouch
    {
        get => m_IsSwallowingTouch;
        set
        {
            m_IsSwallowingTouch = value;
            TouchHandler?.SwallowsTouches = value;
        }
    }

    /// <summary>The bounds of the handler's own touch area.</summary>
    public Bounds? TouchedBounds => IfAlive(m_BoundsCollider)?.Bounds;

    [AliveOrNull]
    protected BoxCollider BoundsCollider
    {
        get => m_BoundsCollider;
        set => m_BoundsCollider = value;
    }

    public List<AuxiliaryTouchable> AuxiliaryTouchables => m_AuxiliaryTouchables;

    /// <summary>Null before <see cref="Initialize"/>.</summary>
    public TouchHandler TouchHandler => m_TouchComponent?.TouchHandler;

    public virtual void Initialize()
    {
        if (m_TouchComponent is not null)
        {
            Devorni.LogError($"[BaseTouchHandler] TouchHandler is being initialized multiple times! Name: {SceneObject.Name}, RootObject: {Transform.Root.SceneObject.Name}.");
        }
        else
        {
            m_TouchComponent = new TouchableComponent(this);
            TouchHandler.SwallowsTouches = m_IsSwallowingTouch;
            TouchHandler.HandleMultipleTouch = m_HandleMultiTouch;
            m_TouchComponent.RegisterTouchComponent(m_TouchPriority);
            if (m_TouchPriority > TouchPriority.Medium && BuildInfo.IsDevelopmentBuild)
            {
                Devorni.LogError($"[TouchHandler] TouchHandler's priority is too high, it is at {m_TouchPriority}", this);
            }
        }
        foreach (var area in m_AuxiliaryTouchables)
        {
            IfAlive(area)?.Initialize(this);
        }
        SetIsHandlingTouch(!Alive(m_BoundsCollider) || m_BoundsCollider.ComponentEnabled, force: true);
    }

    public virtual void Dispose()
    {
        if (m_TouchComponent is not null)
        {
            RemoveFromAllowableTouches();
            m_TouchComponent.UnregisterTouchComponent();
            m_TouchComponent = null;
        }
        foreach (var area in m_AuxiliaryTouchables)
        {
            area.Dispose();
        }
        m_OnTouchBegan = m_OnTouchMoved = m_OnTouchEnded = m_OnTapped = null;
    }

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        if (!m_IsHandlingTouch && !m_AuxiliaryTouchables.Exists(static area => Alive(area) && area.IsEnabled))
        {
            return false;
        }
        m_CurrentTouchEvent = touch;
        IsTapped = false;
        m_IsTouched = true;
        _mayTap[touch.FingerId] = touch.Position;
        var wasHandlingTouch = m_IsHandlingTouch;
        m_IsSpent = false;
        HandleTouchBegan();
        m_IsSpent = wasHandlingTouch && !m_IsHandlingTouch;
        // A handler of the event may have ended the touch.
        return m_IsTouched || m_IsSpent;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        if (m_IsSpent)
        {
            return;
        }
        m_CurrentTouchEvent = touch;
        CheckMovementFromInitialPosition(MAX_DELTA_TAP);
        HandleTouchMoved();
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        if (m_IsSpent)
        {
            return;
        }
        m_CurrentTouchEvent = touch;
        CheckMovementFromInitialPosition(MAX_DELTA_TAP);
        IsTapped = _mayTap.Remove(touch.FingerId) && touch.Phase == TouchPhase.Ended;
        if (IsTapped)
        {
            // Fingers that are there at the same time tap once.
            _mayTap.Clear();
            HandleTouchTapped();
        }
        HandleTouchEnded();
        m_IsTouched = false;
    }

    /// <summary>Switches touches on or off. Switching them off ends the current touch.</summary>
    /// <param name="setAuxiliaryTouches">The setting for the additional areas; null for the same.</param>
    public void SetIsHandlingTouch(bool value, bool force = false, bool? setAuxiliaryTouches = null)
    {
        if (value == m_IsHandlingTouch && !force)
        {
            return;
        }
        m_IsHandlingTouch = value;
        if (!value)
        {
            CancelCurrentTouch();
        }
        if (Alive(m_BoundsCollider))
        {
            m_BoundsCollider.ComponentEnabled = value;
        }
        foreach (var area in m_AuxiliaryTouchables)
        {
            IfAlive(area)?.SetIsHandlingTouches(setAuxiliaryTouches ?? value);
        }
    }

    public void CancelCurrentTouch()
    {
        m_IsTouched = false;
        TouchHandler?.CancelAllTouches();
        foreach (var area in m_AuxiliaryTouchables)
        {
            IfAlive(area)?.CancelCurrentTouch();
        }
    }

    /// <summary>Keeps it touchable while only a few things are.</summary>
    public void AddToAllowableTouches()
    {
        if (TouchHandler is { } handler)
        {
            TouchManager.Instance.AddToAllowableTouches(handler);
        }
        foreach (var area in m_AuxiliaryTouchables)
        {
            IfAlive(area)?.AddToAllowableTouches();
        }
    }

    public void RemoveFromAllowableTouches()
    {
        if (TouchHandler is not { } handler)
        {
            return;
        }
        TouchManager.Existing?.RemoveFromAllowableTouches(handler);
        foreach (var area in m_AuxiliaryTouchables)
        {
            area.RemoveFromAllowableTouches();
        }
    }

    /// <summary>Does the same as a tap of the player.</summary>
    public void FakeTap() => HandleTouchTapped();

    protected override void OnDestroyed() => Dispose();

    protected virtual void HandleTouchBegan() => Guard.Raise(m_OnTouchBegan);

    protected virtual void HandleTouchMoved() => Guard.Raise(m_OnTouchMoved);

    protected virtual void HandleTouchEnded() => Guard.Raise(m_OnTouchEnded);

    protected virtual void HandleTouchTapped() => Guard.Raise(m_OnTapped);

    // Once it was away it is no tap any more, also when it comes back.
    private void CheckMovementFromInitialPosition(float tapMaxDelta)
    {
        if (_mayTap.TryGetValue(m_CurrentTouchEvent.FingerId, out var began) && m_CurrentTouchEvent.Position - began is var moved
            && (MathF.Abs(moved.X) / Window.Width > tapMaxDelta / REFERENCE_SCREEN.X || MathF.Abs(moved.Y) / Window.Height > tapMaxDelta / REFERENCE_SCREEN.Y))
        {
            _mayTap.Remove(m_CurrentTouchEvent.FingerId);
        }
    }
}
