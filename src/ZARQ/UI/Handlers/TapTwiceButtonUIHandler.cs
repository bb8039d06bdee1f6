using Engine.Motion;
using Engine.Objects;
using Engine.Physics;
using Roded.Debugging;
using Roded.Touches;
using Roded.UI.Components;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.UI;

/// <summary>A first tap brings the button, a second one counts, so that nobody skips by mistake.</summary>
public class TapTwiceButtonUIHandler : UIHandler
{
    [Authored, Needed]
    private TimelinePlayer m_ButtonShowTimeline;

    /// <summary>Nearly the whole screen: where the first tap may fall.</summary>
    [Authored, Needed]
    private BoxCollider m_ScreenButtonCollider;

    [Authored]
    private UIButton m_ActualSizeButton;

    private bool m_IsButtonShown;
    private bool m_OnlyTriggerOnActualSizeButton;

    /// <summary>Whether the second tap must hit the button itself.</summary>
    public void ToggleButtonType(bool onlyTriggerOnActualSizeButton)
    {
        if (!Alive(m_ActualSizeButton))
        {
            m_OnlyTriggerOnActualSizeButton = false;
            if (onlyTriggerOnActualSizeButton)
            {
                Devorni.LogError($"[UI Handler] Handler {UIHandlerType} cannot change button type, since actual size button does not exist.");
            }
            return;
        }
        m_OnlyTriggerOnActualSizeButton = onlyTriggerOnActualSizeButton;
        m_ActualSizeButton.SceneObject.SetActive(onlyTriggerOnActualSizeButton);
        m_ActualSizeButton.ButtonFiredResponse -= OnActualSizeButtonFired;
        if (onlyTriggerOnActualSizeButton)
        {
            m_ActualSizeButton.ButtonFiredResponse += OnActualSizeButtonFired;
        }
    }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        ToggleButtonType(false);
        m_ScreenButtonCollider.ComponentEnabled = false;
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Alive(m_ActualSizeButton))
        {
            m_ActualSizeButton.ButtonFiredResponse -= OnActualSizeButtonFired;
        }
    }

    public override void UpdateHandler(float deltaTime)
    {
        base.UpdateHandler(deltaTime);
        TimelineUtility.AdvanceTimeline(m_ButtonShowTimeline, deltaTime, loop: false, hold: false);
    }

    public override void Show(bool snap)
    {
        base.Show(snap);
        m_ScreenButtonCollider.ComponentEnabled = true;
        HideButton();
    }

    public override void Hide(bool snap)
    {
        base.Hide(snap);
        m_ScreenButtonCollider.ComponentEnabled = false;
    }

    protected override void OnButtonFired()
    {
        if (!m_IsButtonShown)
        {
            TouchManager.Existing?.CancelAllTouches();
            ShowButton();
            return;
        }
        HideButton();
        if (!m_OnlyTriggerOnActualSizeButton)
        {
            base.OnButtonFired();
        }
    }

    private void OnActualSizeButtonFired()
    {
        if (m_IsButtonShown)
        {
            HideButton();
            base.OnButtonFired();
        }
    }

    private void ShowButton()
    {
        m_IsButtonShown = true;
        Rewind();
        m_ButtonShowTimeline.Play();
    }

    private void HideButton()
    {
        m_IsButtonShown = false;
        m_ButtonShowTimeline.Stop();
        Rewind();
    }

    private void Rewind()
    {
        m_ButtonShowTimeline.InitialTime = m_ButtonShowTimeline.Time = 0;
        m_ButtonShowTimeline.Evaluate();
    }
}
