using Engine.Objects;
using Roded.Flow;
using Roded.UI.Transitions;
using ZARQ.Flow;

namespace ZARQ.GameScene;

/// <summary>The screen that lies over a paused game.</summary>
public class PauseMenuView : View
{
    [Authored, Needed]
    private PauseMenu m_PauseMenu;

    [Authored, Needed]
    private Transform m_Panel;

    /// <summary>Called by the game beneath, which answers the back key in all its screens.</summary>
    public void TriggerBackButton() => m_PauseMenu.TriggerBackButton();

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        m_PauseMenu.Initialize();
    }

    protected override void StartClosingSequence() => m_Panel.PopAway(base.StartClosingSequence);

    protected override void OnViewClosed()
    {
        m_PauseMenu.Dispose();
        base.OnViewClosed();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        if (FlowManager.Instance.LastActiveViewKey == FlowConstants.FlowScenes.SETTINGS_MINIGAME)
        {
            m_PauseMenu.ResumeScene();
        }
    }
}
