using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Patterns.Observer;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>Slides a piece of the display in and out.</summary>
public class EliteUIPanel : SubjectObserver
{
    public enum ePanelStatus
    {
        NONE = 0,
        SHOWN = 1,
        SHOWING = 2,
        HIDDEN = 3,
        HIDING = 4,
    }

    /// <summary>Told whether it is hidden now.</summary>
    public event Action<bool, EliteUIPanel> OnCompleteCallback
    {
        add { }
        remove { }
    }

    [Authored]
    protected bool m_HideOnStart;

    /// <summary>It stands at its hidden place in the scene.</summary>
    [Authored]
    protected bool m_HiddenAtStart;

    /// <summary>From where it is shown to where it hides.</summary>
    [Authored]
    protected Vector3 m_HiddenPositionDiff;

    [Authored]
    protected SoundClip m_SFXShow;

    [Authored]
    protected SoundClip m_SFXHide;

    [Authored]
    protected Ease m_EaseType = Ease.Linear;

    [Authored]
    protected float m_AnimationDuration = 0.3f;

    /// <summary>Enabled only while it is shown.</summary>
    [Authored]
    protected List<UIButton> m_UIButtons = [];

    [Authored]
    protected bool m_EnableButtonsWhileMovingIn;

    public ePanelStatus CurrentStatus => ePanelStatus.NONE;

    public bool IsShowing => false;

    public float AnimationDuration { get; set; }

    public Vector3 DefaultLocalPosition { get; set; }

    public Vector3 DefaultWorldPosition { get; set; }

    public Vector3 HiddenPositionDiff { get; set; }

    public virtual void Initialize()
    {
    }

    public void Show(bool playSFX, bool triggerCallback)
    {
    }

    public virtual void Show(float duration, bool playSFX, bool triggerCallback)
    {
    }

    public void Hide(bool playSFX, bool triggerCallback)
    {
    }

    public virtual void Hide(float duration, bool playSFX, bool triggerCallback)
    {
    }

    public void HideImmediate(bool triggerCallback)
    {
    }

    public void CompleteAnimation(bool triggerCallback)
    {
    }

    public void ResetPanelStatus()
    {
    }

    protected virtual void OnAnimationComplete(bool isHidden, bool triggerCallback)
    {
    }
}
