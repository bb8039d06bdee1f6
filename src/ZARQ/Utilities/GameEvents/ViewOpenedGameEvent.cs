using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>A screen of a mission or minigame was opened.</summary>
public sealed class ViewOpenedGameEvent : BaseGameEvent
{
    private ViewOpenedGameEvent()
    {
    }

    public string SceneName { get; private init; }

    public Dictionary<string, object> Parameters { get; private init; }

    public static void SendEvent(string sceneName, Dictionary<string, object> parameters)
        => GameEventDispatcher.DispatchEvent(new ViewOpenedGameEvent { SceneName = sceneName, Parameters = new(parameters ?? []) });
}
