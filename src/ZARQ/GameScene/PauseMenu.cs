using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
using Roded.UI;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.GameScene;

/// <summary>What the buttons of a pause mean; every kind of game has its own.</summary>
public class PauseMenu : SceneComponent
{
    [Authored]
    protected Button m_ContinueButton;

    [Authored]
    protected Button m_HomeButton;

    [Authored]
    protected TimelinePlayer m_ShowTimeline;

    [Authored]
    protected Transform m_VisualContainer;

    public virtual void Initialize()
    {
        SetupButtons();
        if (Alive(m_VisualContainer))
        {
            m_VisualContainer.LocalPosition = Vector3.Zero;
        }
        if (Alive(m_ShowTimeline))
        {
            m_ShowTimeline.Play();
        }
        foreach (var part in GetComponentsInChildren<IShowable>())
        {
            part.Show();
        }
    }

    public virtual void Dispose()
    {
        if (Alive(m_ShowTimeline))
        {
            m_ShowTimeline.Stop();
        }
        if (Alive(m_ContinueButton))
        {
            m_ContinueButton.Clicked -= OnContinueButtonFired;
        }
        if (Alive(m_HomeButton))
        {
            m_HomeButton.Clicked -= OnHomeButtonFired;
        }
    }

    public virtual void TriggerBackButton()
    {
    }

    public virtual void ResumeScene()
    {
        // A flow that is still opening this menu would drop it, and the game would run on beneath.
        if (FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.CLOSE))
        {
            Locator.Get<PauseService>()?.ResumeGame();
        }
    }

    protected virtual void TriggerHomeButtonAction()
    {
    }

    protected virtual void SetupButtons()
    {
        if (Alive(m_ContinueButton))
        {
            m_ContinueButton.Clicked += OnContinueButtonFired;
        }
        if (Alive(m_HomeButton))
        {
            m_HomeButton.Clicked += OnHomeButtonFired;
        }
    }

    private void OnContinueButtonFired() => ResumeScene();

    private void OnHomeButtonFired() => TriggerHomeButtonAction();
}

/// <summary>In the town, home and back simply go on with the game.</summary>
public sealed class SandboxPauseMenu : PauseMenu
{
    public override void TriggerBackButton() => ResumeScene();

    protected override void TriggerHomeButtonAction() => ResumeScene();
}

/// <summary>The screen that lies over a paused game.</summary>
public class PauseMenuView : View
{
    [Authored]
    private PauseMenu m_PauseMenu;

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

    protected override void OnViewClosed()
    {
        FlowManager.Instance.BackButtonReleased -= TriggerBackButton;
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
