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
    protected bool m_IsSwallowingTouch = true;

    [Authored]
    protected bool m_HandleMultiTouch = true;

    [Authored]
    protected TouchPriority m_TouchPriority = TouchPriority.Medium;

    [Authored]
    protected List<BoxCollider> m_BoundsColliders = [];

    /// <summary>Of any shape.</summary>
    [Authored]
    protected List<Collider> _CustomColliders = [];

    protected ITouchable m_MainTouchable;

    protected bool m_IsHandlingTouches;

    /// <summary>Writing it leaves the colliders as they are.</summary>
    public bool IsEnabled
    {
        get => m_IsHandlingTouches;
        set => m_IsHandlingTouches = value;
    }

    public void Initialize(ITouchable mainTouchable)
    {
    }

    public virtual void Dispose()
    {
    }

    public void SetIsHandlingTouches(bool value)
    {
    }

    public void CancelCurrentTouch()
    {
    }

    public void AddToAllowableTouches()
    {
    }

    public void RemoveFromAllowableTouches()
    {
    }

    public virtual bool OnTouchBegan(TouchEvent touch) => false;

    public virtual void OnTouchMoved(TouchEvent touch)
    {
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }
}
