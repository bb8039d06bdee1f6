using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using Roded.UI.Transitions;
using ZARQ.Flow;

namespace ZARQ.GameScene;

/// <summary>The screen that lies over a paused game.</summary>
public class PauseMenuView : View
{
    [Authored]
    private PauseMenu m_PauseMenu;

    [Authored]
    private Transform m_Panel;

    public void TriggerBackButton() => m_PauseMenu.TriggerBackButton();

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        FlowManager.Instance.BackButtonReleased += TriggerBackButton;
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        m_PauseMenu.Initialize();
    }

    protected override void StartClosingSequence() => m_Panel.PopAway(base.StartClosingSequence);

    protected override void OnViewClosed()
    {
        StopListening();
        m_PauseMenu.Dispose();
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        // A full screen that opens straight from here takes the menu away without closing it.
        StopListening();
        base.OnDestroyed();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        if (FlowManager.Instance.LastActiveViewKey == FlowConstants.FlowScenes.SETTINGS_MINIGAME)
        {
            m_PauseMenu.ResumeScene();
        }
    }

    private void StopListening() => FlowManager.Existing?.BackButtonReleased -= TriggerBackButton;
}
