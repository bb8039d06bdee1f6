using System;
using Engine.Objects;
using Roded.Touches;
using Roded.UI.Components;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>Two buttons: one back, one on.</summary>
public class LeftRightUIHandler : UIHandler
{
    [Authored]
    private UIButton m_LeftUIButton;

    [Authored]
    private UIButton m_RightUIButton;

    private Action m_OnLeftUIButtonFired;
    private Action m_OnRightUIButtonFired;

    public event Action OnLeftUIButtonFired { add => Handlers.AddOnce(ref m_OnLeftUIButtonFired, value); remove => m_OnLeftUIButtonFired -= value; }

    public event Action OnRightUIButtonFired { add => Handlers.AddOnce(ref m_OnRightUIButtonFired, value); remove => m_OnRightUIButtonFired -= value; }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        StopListening();
        m_LeftUIButton.ButtonFiredResponse += OnLeft;
        m_RightUIButton.ButtonFiredResponse += OnRight;
    }

    public override void Dispose()
    {
        base.Dispose();
        StopListening();
        (m_OnLeftUIButtonFired, m_OnRightUIButtonFired) = (null, null);
    }

    protected override void OnShown()
    {
        base.OnShown();
        SwitchButtons(true);
    }

    protected override void OnHiding()
    {
        base.OnHiding();
        SwitchButtons(false);
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        SwitchButtons(false);
    }

    private void OnLeft() => Tell(m_OnLeftUIButtonFired);

    private void OnRight() => Tell(m_OnRightUIButtonFired);

    private void Tell(Action listeners)
    {
        SetEnabled(false);
        TouchManager.Existing?.CancelAllTouches();
        Guard.Raise(listeners);
        SetEnabled(true);
    }

    private void SwitchButtons(bool isEnabled)
    {
        if (m_SetButtonState)
        {
            SetEnabled(isEnabled);
        }
    }

    private void SetEnabled(bool isEnabled)
    {
        m_LeftUIButton.SetEnabled(isEnabled);
        m_RightUIButton.SetEnabled(isEnabled);
    }

    private void StopListening()
    {
        if (Alive(m_LeftUIButton))
        {
            m_LeftUIButton.ButtonFiredResponse -= OnLeft;
        }
        if (Alive(m_RightUIButton))
        {
            m_RightUIButton.ButtonFiredResponse -= OnRight;
        }
    }
}
