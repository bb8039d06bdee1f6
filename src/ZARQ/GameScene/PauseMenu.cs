using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Flow;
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
