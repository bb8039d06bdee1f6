using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>A screen of a mission or minigame was closed.</summary>
public sealed class ViewClosedGameEvent : BaseGameEvent
{
    private ViewClosedGameEvent()
    {
    }

    public string SceneName { get; private init; }

    public Dictionary<string, object> Parameters { get; private init; }

    public static void SendEvent(string sceneName, Dictionary<string, object> parameters)
        => GameEventDispatcher.DispatchEvent(new ViewClosedGameEvent { SceneName = sceneName, Parameters = new(parameters ?? []) });
}
