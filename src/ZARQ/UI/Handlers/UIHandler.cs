using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Touches;
using Roded.UI.Components;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ePanelStatus = ZARQ.UI.EliteUIPanel.ePanelStatus;

namespace ZARQ.UI;

/// <summary>
/// A piece of the display that lies over a game: a button, a meter, a hint. One without a panel says itself when it has
/// come and gone, by calling <see cref="OnShown"/> and <see cref="OnHidden"/>.
/// </summary>
public class UIHandler : SceneComponent, IDisposable
{
    [Authored]
    protected bool m_ShowOnStartGame;

    /// <summary>One of <see cref="eUIHandlerType"/>.</summary>
    [Authored]
    protected string m_UIHandlerType = "";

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

    /// <summary>Hints point at this place, and treats fly to it.</summary>
    [Authored]
    protected Transform m_VisualCenter;

    [Authored]
    protected TimelinePlayer m_ShakeTimeline;

    protected UIService m_UIService;
    protected ePanelStatus m_Status;

    private readonly ManualUpdateTimer m_AutoHideTimer = new(1);
    private bool m_IsLocked;
    private string m_InitialButtonUpSprite;
    private string m_InitialButtonDownSprite;
    private bool m_RevertButtonSpritesOnHidden;
    private Action<ePanelStatus> m_OnStatusChangeAction;
    private Action<UIHandler> m_OnUIButtonFired;

    public virtual event Action<ePanelStatus> StatusChangeAction { add => Handlers.AddOnce(ref m_OnStatusChangeAction, value); remove => m_OnStatusChangeAction -= value; }

    public virtual event Action<UIHandler> UIButtonFired { add => Handlers.AddOnce(ref m_OnUIButtonFired, value); remove => m_OnUIButtonFired -= value; }

    public virtual string UIHandlerType => m_UIHandlerType;

    [AliveOrNull]
    public virtual UIButton UIButton => IfAlive(m_UIButton);

    public virtual ePanelStatus Status => m_Status;

    public virtual bool IsShowing => Status is ePanelStatus.SHOWING or ePanelStatus.SHOWN;

    public bool IsHiding => Status is ePanelStatus.HIDING or ePanelStatus.HIDDEN;

    public bool IsLocked => m_IsLocked;

    public Transform VisualCenter => m_VisualCenter;

    /// <summary>Settings for one use, by the constants of each class that end in "Parameter".</summary>
    public Dictionary<string, string> OptionalParameters { get; set; }

    public virtual void Initialize(UIService uiService)
    {
        m_UIService = uiService;
        if (Alive(m_UIPanel))
        {
            m_UIPanel.Initialize();
            m_Status = m_UIPanel.CurrentStatus;
            m_UIPanel.OnCompleteCallback += OnPanelAnimationCompleted;
        }
        if (Alive(m_UIButton))
        {
            m_UIButton.ButtonFiredResponse -= OnButtonFired;
            m_UIButton.ButtonFiredResponse += OnButtonFired;
            (m_InitialButtonUpSprite, m_InitialButtonDownSprite) = (m_UIButton.ButtonUpSpriteName, m_UIButton.ButtonDownSpriteName);
        }
        m_AutoHideTimer.OnDone = Hide;
    }

    public virtual void StartGame()
    {
        if (m_ShowOnStartGame && IfAlive(m_UIService)?.TryKeepAway(UIHandlerType) != true)
        {
            Show(true);
        }
    }

    /// <summary>Calls back with the control itself: now, or as soon as it has been loaded.</summary>
    public virtual void WhenLoaded(Action<UIHandler> action) => action(this);

    public virtual void Dispose()
    {
        m_UIService = null;
        (m_OnStatusChangeAction, m_OnUIButtonFired) = (null, null);
        if (Alive(m_UIPanel))
        {
            m_UIPanel.OnCompleteCallback -= OnPanelAnimationCompleted;
        }
        if (Alive(m_UIButton))
        {
            m_UIButton.ButtonFiredResponse -= OnButtonFired;
        }
        OptionalParameters?.Clear();
        OptionalParameters = null;
    }

    public virtual void UpdateHandler(float deltaTime) => m_AutoHideTimer.UpdateTimer(deltaTime);

    /// <summary>At once with <paramref name="snap"/>. Asked again, it stays for its full time anew.</summary>
    public virtual void Show(bool snap)
    {
        var status = Status;
        if (m_IsLocked)
        {
            return;
        }
        if (m_AutoHideTime > 0)
        {
            m_AutoHideTimer.Start(m_AutoHideTime);
        }
        if (status is ePanelStatus.NONE or ePanelStatus.HIDDEN or ePanelStatus.HIDING)
        {
            OnShowing();
            IfAlive(m_UIPanel)?.Show(snap ? 0 : m_UIPanel.AnimationDuration, playSFX: false, triggerCallback: true);
        }
    }

    public virtual void Hide(bool snap)
    {
        if (!m_IsLocked && Status is ePanelStatus.NONE or ePanelStatus.SHOWN or ePanelStatus.SHOWING)
        {
            OnHiding();
            IfAlive(m_UIPanel)?.Hide(snap ? 0 : m_UIPanel.AnimationDuration, playSFX: false, triggerCallback: true);
        }
    }

    public void Hide() => Hide(false);

    /// <summary>From now on it neither shows nor hides. Its button goes on working.</summary>
    public virtual void Lock() => m_IsLocked = true;

    public virtual void Unlock() => m_IsLocked = false;

    /// <summary>Changes the sounds of the button, by the names of sound effects.</summary>
    public virtual void SwitchButtonAudios(string up, string down)
    {
        if (Alive(m_UIButton) && AudioManager.Instance is { } audio)
        {
            (m_UIButton.ButtonFireSFX, m_UIButton.ButtonDownSFX) = (audio.FindSFX(up), audio.FindSFX(down));
        }
    }

    public virtual void ProcessCommand(eUICommand command, string value)
    {
        switch (command)
        {
            case eUICommand.PALET_SET_VISUAL:
                SwitchButtonSprites(value + "Up", value + "Down", revertOnHidden: false);
                break;
            case eUICommand.PALET_SET_AUDIO:
                SwitchButtonAudios(value + "ButtonUp", value + "ButtonDown");
                break;
            case eUICommand.GENERIC_GO_TO_PAUSE_MENU:
                Locator.Get<PauseService>()?.GoToPauseMenu();
                break;
        }
    }

    /// <summary>Keeps its button working, or not, while touches are restricted.</summary>
    public void SetButtonToAllowableTouch(bool addToAllowableTouch)
    {
        if (UIButton?.TouchHandler is not { } touches || TouchManager.Existing is not { } manager)
        {
            return;
        }
        if (addToAllowableTouch)
        {
            manager.AddToAllowableTouches(touches);
        }
        else
        {
            manager.RemoveFromAllowableTouches(touches);
        }
    }

    public void Shake(bool loop)
    {
        if (Alive(m_ShakeTimeline))
        {
            m_ShakeTimeline.Wrap = loop ? TimelineWrap.Loop : TimelineWrap.None;
            m_ShakeTimeline.Time = 0;
            m_ShakeTimeline.Evaluate();
            m_ShakeTimeline.Play();
        }
    }

    /// <summary>Back at rest, too.</summary>
    public void StopShake()
    {
        if (Alive(m_ShakeTimeline))
        {
            m_ShakeTimeline.Stop();
            m_ShakeTimeline.Time = 0;
            m_ShakeTimeline.Evaluate();
        }
    }

    public void SwitchButtonSprites(string up, string down, bool revertOnHidden)
    {
        if (Alive(m_UIButton))
        {
            (m_UIButton.ButtonUpSpriteName, m_UIButton.ButtonDownSpriteName) = (up, down);
            m_UIButton.SwitchSprite(up);
            m_RevertButtonSpritesOnHidden = revertOnHidden;
        }
    }

    public void RevertButtonSprites() => SwitchButtonSprites(m_InitialButtonUpSprite, m_InitialButtonDownSprite, revertOnHidden: false);

    public void OnStatusChange() => Guard.Raise(m_OnStatusChangeAction, m_Status);

    protected virtual void OnPanelAnimationCompleted(bool isHidden, EliteUIPanel panel)
    {
        if (isHidden)
        {
            OnHidden();
        }
        else
        {
            OnShown();
        }
    }

    protected virtual void OnShowing() => ChangeStatus(ePanelStatus.SHOWING);

    protected virtual void OnShown()
    {
        SetButtonEnabled(true);
        ChangeStatus(ePanelStatus.SHOWN);
    }

    protected virtual void OnHiding()
    {
        SetButtonEnabled(false);
        StopShake();
        ChangeStatus(ePanelStatus.HIDING);
    }

    protected virtual void OnHidden()
    {
        SetButtonEnabled(false);
        if (m_RevertButtonSpritesOnHidden)
        {
            RevertButtonSprites();
        }
        StopShake();
        ChangeStatus(ePanelStatus.HIDDEN);
    }

    protected virtual void OnButtonFired()
    {
        TouchManager.Existing?.CancelAllTouches();
        RaiseButtonFired();
    }

    /// <summary>Tells everybody, also for one that fires without a finger.</summary>
    protected void RaiseButtonFired() => Guard.Raise(m_OnUIButtonFired, this);

    private void ChangeStatus(ePanelStatus status)
    {
        m_Status = status;
        OnStatusChange();
    }

    private void SetButtonEnabled(bool isEnabled)
    {
        if (m_SetButtonState)
        {
            IfAlive(m_UIButton)?.SetEnabled(isEnabled);
        }
    }
}
