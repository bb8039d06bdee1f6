using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Three, two, one, and the next state begins.</summary>
public class CountdownBehaviour : WorldObjectBehavior
{
    [Authored]
    private bool m_LoadOnActivate = true;

    [Authored]
    private bool m_ShowOnLoad = true;

    [Authored]
    private bool m_ReleaseOnDeactivate = true;

    /// <summary>Without it nobody hears of the end.</summary>
    [Authored]
    protected bool m_EndStateOnFinished = true;

    [Authored]
    private WorldObjectBehavior[] m_BehavioursToTriggerOnFinish = [];

    [Authored]
    private bool m_HideOnDeactivate;

    protected LoadableUIHandler m_CountdownLoadableUIHandler;
    protected CountdownUIHandler m_CountdownUIHandler;

    public LoadableUIHandler CountdownUIHandler => m_CountdownLoadableUIHandler;

    public bool IsCountdownUILoaded => Alive(m_CountdownUIHandler);

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_LoadOnActivate)
        {
            LoadCountdownUI();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_ReleaseOnDeactivate)
        {
            ReleaseCountdownUI();
        }
        else if (m_HideOnDeactivate)
        {
            HideCountdownUI();
        }
    }

    public override void Dispose()
    {
        ReleaseCountdownUI();
        base.Dispose();
    }

    public void LoadCountdownUI()
    {
        m_CountdownLoadableUIHandler = Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.COUNTDOWN) as LoadableUIHandler;
        if (IsCountdownUILoaded)
        {
            OnCountdownLoaded(m_CountdownUIHandler);
        }
        else
        {
            IfAlive(m_CountdownLoadableUIHandler)?.LoadPrefab(OnCountdownLoaded);
        }
    }

    public void ReleaseCountdownUI()
    {
        IfAlive(m_CountdownUIHandler)?.OnCountdownTimerDoneAction -= OnCountdownDone;
        m_CountdownUIHandler = null;
        IfAlive(m_CountdownLoadableUIHandler)?.ReleasePrefab();
        m_CountdownLoadableUIHandler = null;
    }

    public void ShowCountdownUI() => IfAlive(m_CountdownUIHandler)?.Show(true);

    public void HideCountdownUI() => IfAlive(m_CountdownUIHandler)?.Hide(true);

    private void OnCountdownLoaded(UIHandler handler)
    {
        m_CountdownUIHandler = handler as CountdownUIHandler;
        if (m_EndStateOnFinished)
        {
            IfAlive(m_CountdownUIHandler)?.OnCountdownTimerDoneAction += OnCountdownDone;
        }
        if (m_ShowOnLoad)
        {
            ShowCountdownUI();
        }
    }

    private void OnCountdownDone()
    {
        // Ending the state may let go of it.
        IfAlive(m_CountdownUIHandler)?.OnCountdownTimerDoneAction -= OnCountdownDone;
        CurrentWorldObject?.ForceEndCurrentState();
        foreach (var next in m_BehavioursToTriggerOnFinish)
        {
            IfAlive(next)?.TriggerBehavior();
        }
    }
}
