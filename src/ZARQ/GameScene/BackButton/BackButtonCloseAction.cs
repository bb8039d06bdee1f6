using System;
using System.Collections.Generic;
using Roded.Flow;

namespace ZARQ.Utilities;

/// <summary>Lets a screen close itself, in the way that it named.</summary>
public sealed class BackButtonCloseAction : AndroidBackButtonAction
{
    public const string TARGET_VIEW = "TargetView";
    public const string CLOSE_ACTION = "CloseAction";

    private View m_TargetView;
    private Action m_CloseAction;

    public override void Initialize(Dictionary<string, object> parameters)
    {
        m_TargetView = parameters?.GetValueOrDefault(TARGET_VIEW) as View;
        m_CloseAction = parameters?.GetValueOrDefault(CLOSE_ACTION) as Action;
    }

    public override void Dispose() => (m_TargetView, m_CloseAction) = (null, null);

    public override bool CanTriggerAction()
        => FlowManager.Existing?.CurrentView is { State: ViewStateId.Opened } view && (!Alive(m_TargetView) || view == m_TargetView);

    public override void TriggerAction() => m_CloseAction?.Invoke();
}
