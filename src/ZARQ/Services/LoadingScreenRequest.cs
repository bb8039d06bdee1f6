using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Services.Core;

/// <summary>How far a request for a loading screen has come.</summary>
internal enum LoadingScreenState
{
    /// <summary>Its screen is still being made.</summary>
    Loading,

    /// <summary>Its screen is just going away, and comes back after that.</summary>
    Returning,

    /// <summary>Its screen is coming, and the picture isn't covered yet.</summary>
    Showing,

    /// <summary>The picture is covered, and what was to be done behind it is under way.</summary>
    Shown,
}

/// <summary>One wish to cover the picture: and what is to be done behind it.</summary>
internal sealed class LoadingScreenRequest
{
    private string m_FlowAction;
    private Dictionary<string, object> m_FlowParameters;
    private Action m_OnLoadingScreenShown;

    /// <param name="before">The wish whose place it takes, if any: who still waits for that goes on behind this one.</param>
    public LoadingScreenRequest(string flowAction, Dictionary<string, object> flowParameters, Action shown, LoadingScreenRequest before)
    {
        (m_FlowAction, m_FlowParameters) = string.IsNullOrEmpty(flowAction) && before is not null ? before.TakeFlowAction() : (flowAction, flowParameters);
        m_OnLoadingScreenShown = before?.m_OnLoadingScreenShown + shown;
        before?.m_OnLoadingScreenShown = null;
    }

    public LoadingScreenState State { get; set; }

    /// <summary>The screen was taken back before it had covered the picture. What is to be done behind it is done all the same.</summary>
    public bool HidesWhenShown { get; set; }

    public bool IsFlowActionPending => !string.IsNullOrEmpty(m_FlowAction);

    /// <summary>Something is still to be done behind it.</summary>
    public bool IsAwaited => IsFlowActionPending || m_OnLoadingScreenShown is not null;

    public (string Action, Dictionary<string, object> Parameters) TakeFlowAction()
    {
        var taken = (m_FlowAction, m_FlowParameters);
        (m_FlowAction, m_FlowParameters) = (null, null);
        return taken;
    }

    /// <summary>Tells, once, whoever waits for it.</summary>
    public void TellShown()
    {
        var shown = m_OnLoadingScreenShown;
        m_OnLoadingScreenShown = null;
        Guard.Raise(shown);
    }
}
