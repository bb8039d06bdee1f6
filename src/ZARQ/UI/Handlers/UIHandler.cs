using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A piece of the display that lies over a game: a button, a meter, a hint.</summary>
public class UIHandler : SceneComponent, IDisposable
{
    public virtual event Action<EliteUIPanel.ePanelStatus> StatusChangeAction
    {
        add { }
        remove { }
    }

    public virtual event Action<UIHandler> UIButtonFired
    {
        add { }
        remove { }
    }

    [Authored]
    protected bool m_ShowOnStartGame;

    /// <summary>One of <see cref="eUIHandlerType"/>.</summary>
    [Authored]
    protected string m_UIHandlerType;

    /// <summary>Seconds after which it hides by itself; 0 never.</summary>
    [Authored]
    protected float m_AutoHideTime;

    [Authored]
    protected EliteUIPanel m_UIPanel;

    [Authored]
    protected UIButton m_UIButton;

    /// <summary>The button works only while this is shown.</summary>
    [Authored]
    protected bool m_SetButtonState = true;

    /// <summary>What hints point at and treats fly to.</summary>
    [Authored]
    protected Transform m_VisualCenter;

    [Authored]
    protected TimelinePlayer m_ShakeTimeline;

    protected UIService m_UIService;

    public virtual string UIHandlerType => m_UIHandlerType;

    [AliveOrNull]
    public virtual UIButton UIButton => null;

    public virtual EliteUIPanel.ePanelStatus Status => EliteUIPanel.ePanelStatus.NONE;

    public virtual bool IsShowing => false;

    public bool IsHiding => false;

    public bool IsLocked => false;

    public Transform VisualCenter => m_VisualCenter;

    /// <summary>Settings for one use, by the constants of each class that end in "Parameter".</summary>
    public Dictionary<string, string> OptionalParameters { get; set; }

    public virtual void Initialize(UIService uiService)
    {
    }

    public virtual void StartGame()
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual void UpdateHandler(float deltaTime)
    {
    }

    /// <summary>At once with <paramref name="snap"/>.</summary>
    public virtual void Show(bool snap)
    {
    }

    public virtual void Hide(bool snap)
    {
    }

    public void Hide() => Hide(false);

    /// <summary>Neither shows nor hides any more.</summary>
    public virtual void Lock()
    {
    }

    public virtual void Unlock()
    {
    }

    public virtual void SwitchButtonAudios(string up, string down)
    {
    }

    public virtual void ProcessCommand(eUICommand command, string value)
    {
    }

    /// <summary>Keeps its button working, or not, while touches are restricted.</summary>
    public void SetButtonToAllowableTouch(bool addToAllowableTouch)
    {
    }

    public void Shake(bool loop)
    {
    }

    public void StopShake()
    {
    }

    public void SwitchButtonSprites(string up, string down, bool revertOnHidden)
    {
    }

    public void RevertButtonSprites()
    {
    }

    public void OnStatusChange()
    {
    }

    protected virtual void OnPanelAnimationCompleted(bool isHidden, EliteUIPanel panel)
    {
    }

    protected virtual void OnShowing()
    {
    }

    protected virtual void OnShown()
    {
    }

    protected virtual void OnHiding()
    {
    }

    protected virtual void OnHidden()
    {
    }

    protected virtual void OnButtonFired()
    {
    }
}
