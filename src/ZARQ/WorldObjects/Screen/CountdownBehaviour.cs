using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Three, two, one, and the next state begins.</summary>
public class CountdownBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_LoadOnActivate = true;

    [Authored]
    protected bool m_ShowOnLoad = true;

    [Authored]
    protected bool m_ReleaseOnDeactivate = true;

    [Authored]
    protected bool m_EndStateOnFinished = true;

    [Authored]
    protected WorldObjectBehavior[] m_BehavioursToTriggerOnFinish = [];

    [Authored]
    protected bool m_HideOnDeactivate;

    protected LoadableUIHandler m_CountdownLoadableUIHandler;
    protected CountdownUIHandler m_CountdownUIHandler;

    public LoadableUIHandler CountdownUIHandler => m_CountdownLoadableUIHandler;

    public bool IsCountdownUILoaded => false;

    public void LoadCountdownUI()
    {
    }

    public void ReleaseCountdownUI()
    {
    }

    public void ShowCountdownUI()
    {
    }

    public void HideCountdownUI()
    {
    }
}
