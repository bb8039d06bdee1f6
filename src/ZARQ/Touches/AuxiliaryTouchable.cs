using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using Roded.Touches;

namespace ZARQ.Touches;

/// <summary>A further area that counts as touching the thing it belongs to.</summary>
public class AuxiliaryTouchable : SceneComponent, ITouchable, IDisposable
{
    [Authored]
    private bool m_IsSwallowingTouch = true;

    [Authored]
    private bool m_HandleMultiTouch = true;

    [Authored]
    private TouchPriority m_TouchPriority = TouchPriority.Medium;

    [Authored]
    private List<BoxCollider> m_BoundsColliders = [];

    /// <summary>Colliders of any shape.</summary>
    [Authored]
    private List<Collider> _CustomColliders = [];

    private ITouchable m_MainTouchable;
    private TouchableComponent m_TouchComponent;

    /// <summary>Writing it leaves the colliders as they are.</summary>
    public bool IsEnabled { get; set; }

    public void Initialize(ITouchable mainTouchable)
    {
        if (!Alive(mainTouchable))
        {
            return;
        }
        m_MainTouchable = mainTouchable;
        if (m_TouchComponent is null)
        {
            m_TouchComponent = new TouchableComponent(this);
            m_TouchComponent.TouchHandler.SwallowsTouches = m_IsSwallowingTouch;
            m_TouchComponent.TouchHandler.HandleMultipleTouch = m_HandleMultiTouch;
            m_TouchComponent.RegisterTouchComponent(m_TouchPriority);
        }
    }

    public virtual void Dispose()
    {
        m_MainTouchable = null;
        m_TouchComponent?.UnregisterTouchComponent();
        m_TouchComponent = null;
    }

    public void SetIsHandlingTouches(bool value)
    {
        if (value == IsEnabled)
        {
            return;
        }
        IsEnabled = value;
        foreach (var collider in m_BoundsColliders)
        {
            IfAlive(collider)?.ComponentEnabled = value;
        }
        foreach (var collider in _CustomColliders)
        {
            IfAlive(collider)?.ComponentEnabled = value;
        }
    }

    public void CancelCurrentTouch() => m_TouchComponent?.TouchHandler.CancelAllTouches();

    public void AddToAllowableTouches()
    {
        if (m_TouchComponent is not null)
        {
            TouchManager.Instance.AddToAllowableTouches(m_TouchComponent.TouchHandler);
        }
    }

    public void RemoveFromAllowableTouches()
    {
        if (m_TouchComponent is not null)
        {
            TouchManager.Existing?.RemoveFromAllowableTouches(m_TouchComponent.TouchHandler);
        }
    }

    public virtual bool OnTouchBegan(TouchEvent touch) => IsEnabled && Alive(m_MainTouchable) && m_MainTouchable.OnTouchBegan(touch);

    public virtual void OnTouchMoved(TouchEvent touch) => IfAlive(m_MainTouchable)?.OnTouchMoved(touch);

    public virtual void OnTouchEnded(TouchEvent touch) => IfAlive(m_MainTouchable)?.OnTouchEnded(touch);

    protected override void OnDestroyed() => Dispose();
}
