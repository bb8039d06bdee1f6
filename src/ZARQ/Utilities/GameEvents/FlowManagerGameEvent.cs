using System.Collections.Generic;
using Roded.Flow;

namespace ZARQ.Utilities;

/// <summary>A screen that somebody waits for has loaded.</summary>
public sealed class FlowManagerGameEvent : BaseGameEvent
{
    private FlowManagerGameEvent()
    {
    }

    public View View { get; private init; }

    /// <summary>The very table that the screen was given.</summary>
    public Dictionary<string, object> Parameters { get; private init; }

    public static void SendEvent(View view, Dictionary<string, object> parameters)
        => GameEventDispatcher.DispatchEvent(new FlowManagerGameEvent { View = view, Parameters = parameters });
}
