using System;
using System.Collections;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Flow;

namespace ZARQ.GameScene;

/// <summary>A loading screen whose coming and going are states of an animator.</summary>
public class AnimationLoadingScreen : LoadingScreen
{
    [Authored]
    protected Animator m_AnimationController;

    /// <summary>States are asked for by triggers of their names.</summary>
    [Authored]
    protected bool m_SetAsTriggers;

    [Authored]
    protected string m_ShowAnimationStateID = "In";

    [Authored]
    protected string m_LoopAnimationStateID = "Loop";

    [Authored]
    protected string m_HideAnimationStateID = "Out";

    /// <summary>Exists only while the screen is shown.</summary>
    [Authored]
    protected SceneObject m_VisualParent;

    // The screen waits for a complete picture, but for no more frames than this.
    private const int LongestWait = 60;

    private bool m_IsShown;
    private bool _isShowing;

    public bool IsShown => m_IsShown;

    public bool IsShowingOrShown => _isShowing || m_IsShown;

    public override void Hide(Action hidden)
    {
        IsBusy = true;
        StartRoutine(HideWhenDrawn(hidden));
    }

    protected override void StartShowSequence()
    {
        if (_isShowing)
        {
            // The one under way tells everybody.
            return;
        }
        _isShowing = true;
        if (Alive(m_VisualParent))
        {
            m_VisualParent.SetActive(true);
        }
        Run(m_ShowAnimationStateID, OnShown);
    }

    protected override void StartHideSequence()
    {
        _isShowing = false;
        Run(m_HideAnimationStateID, OnHidden);
    }

    protected override void OnShown()
    {
        (m_IsShown, _isShowing) = (true, false);
        if (!string.IsNullOrEmpty(m_LoopAnimationStateID) && Alive(m_AnimationController))
        {
            Enter(m_LoopAnimationStateID);
        }
        base.OnShown();
    }

    protected override void OnHidden()
    {
        if (Alive(m_VisualParent))
        {
            m_VisualParent.SetActive(false);
        }
        m_IsShown = false;
        base.OnHidden();
    }

    // The screen stays until the picture behind it is complete.
    private IEnumerator HideWhenDrawn(Action hidden)
    {
        for (var frames = 0; !Picture.IsWhole && frames < LongestWait; frames++)
        {
            yield return null;
        }
        base.Hide(hidden);
    }

    // Without such an animation state the callback comes at once.
    private void Run(string state, Action ended)
    {
        if (string.IsNullOrEmpty(state) || !Alive(m_AnimationController))
        {
            ended();
        }
        else
        {
            Enter(state);
            StartRoutine(WaitFor(state, ended));
        }
    }

    private void Enter(string state)
    {
        if (m_SetAsTriggers)
        {
            m_AnimationController.SetTrigger(state);
        }
        else
        {
            m_AnimationController.Play(state, normalizedTime: 0);
        }
    }

    private IEnumerator WaitFor(string state, Action ended)
    {
        yield return null;
        while (m_AnimationController.GetCurrentState() is var current && current.Name == state && current.NormalizedTime < 1)
        {
            yield return null;
        }
        ended();
    }
}
