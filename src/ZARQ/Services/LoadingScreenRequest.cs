using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Services.Core;

/// <summary>How far a request for a loading screen has come.</summary>
internal enum LoadingScreenState
{
    /// <summary>The screen is being loaded.</summary>
    Loading,

    /// <summary>Its screen is just going away, and comes back after that.</summary>
    Returning,

    /// <summary>Its screen is coming, and the picture isn't covered yet.</summary>
    Showing,

    /// <summary>The screen covers the picture, and the work behind it has begun.</summary>
    Shown,
}

/// <summary>One request to cover the picture, with the work to do behind the screen.</summary>
internal sealed class LoadingScreenRequest
{
    private string m_FlowAction;
    private Dictionary<string, object> m_FlowParameters;
    private Action m_OnLoadingScreenShown;

    /// <param name="before">The request that this one replaces, or null. Its work is done behind the new screen.</param>
    public LoadingScreenRequest(string flowAction, Dictionary<string, object> flowParameters, Action shown, LoadingScreenRequest before)
    {
        (m_FlowAction, m_FlowParameters) = string.IsNullOrEmpty(flowAction) && before is not null ? before.TakeFlowAction() : (flowAction, flowParameters);
        m_OnLoadingScreenShown = before?.m_OnLoadingScreenShown + shown;
        before?.m_OnLoadingScreenShown = null;
    }

    public LoadingScreenState State { get; set; }

    /// <summary>The screen was cancelled before it covered the picture. The work behind it is done all the same.</summary>
    public bool HidesWhenShown { get; set; }

    public bool IsFlowActionPending => !string.IsNullOrEmpty(m_FlowAction);

    /// <summary>There is still work to do behind the screen.</summary>
    public bool IsAwaited => IsFlowActionPending || m_OnLoadingScreenShown is not null;

    public (string Action, Dictionary<string, object> Parameters) TakeFlowAction()
    {
        var taken = (m_FlowAction, m_FlowParameters);
        (m_FlowAction, m_FlowParameters) = (null, null);
        return taken;
    }

    /// <summary>Calls all callbacks that wait for the screen, once.</summary>
    public void TellShown()
    {
        var shown = m_OnLoadingScreenShown;
        m_OnLoadingScreenShown = null;
        Guard.Raise(shown);
    }
}
