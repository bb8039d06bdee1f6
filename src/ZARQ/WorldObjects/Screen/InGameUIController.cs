using System;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>A sign in the world above something, which can be tapped.</summary>
public class InGameUIController : WorldObjectBaseController
{
    public event Action OnTouchTapped
    {
        add { }
        remove { }
    }

    [Authored]
    protected string m_ShowSFXName;

    [Authored]
    protected string m_HideSFXName;

    [Authored]
    protected bool m_HideOnInit;

    [Authored]
    protected bool m_UseVerticalBillboard;

    [Authored]
    protected Transform m_VisualContainer;

    [Authored]
    protected BaseTouchHandler m_TouchHandler;

    /// <summary>Turns to whoever looks.</summary>
    [Authored]
    protected Transform m_VerticalBillboardAnchor;

    [Authored]
    protected TimelinePlayer m_TimelineDirector;

    [Authored]
    protected TimelineAsset m_ShowClip;

    [Authored]
    protected TimelineAsset m_IdleClip;

    [Authored]
    protected TimelineAsset m_HideClip;

    public virtual void Show(bool isHandlingTouch)
    {
    }

    public virtual void Hide(bool snap)
    {
    }

    public virtual void SetVisualContainerVisible(bool visible)
    {
    }

    public void SetAllowableTouchesStatus(bool isAllowed)
    {
    }
}
