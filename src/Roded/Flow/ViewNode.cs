using System;
using System.Collections.Generic;
using System.Xml;
using Engine;

namespace Roded.Flow;

/// <summary>A screen, as the flow description tells it.</summary>
public sealed class ViewNode
{
    public Dictionary<string, ActionNode> Actions = [];
    public bool ClearActionQueue;

    /// <summary>Whether this screen takes all touches from those below it, even if they can be seen.</summary>
    public bool Covers = true;

    /// <summary>The name of this screen in telemetry.</summary>
    public string ContextName = "";

    /// <summary>The action of the back button.</summary>
    public string DefaultAction = "";

    /// <summary>The back button asks whether to leave the game.</summary>
    public bool ExitsOnBack;

    public string Key = "";

    /// <summary>The scene that holds the view, and the view's object in it.</summary>
    public string Name = "";

    public float? OverlayOffset = FlowManager.OverlayOffset;
    public Dictionary<string, object> Parameters = [];
    public bool TrackTelemetry = true;

    public ViewNode(XmlElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        Key = element.GetAttribute("key");
        Name = element.GetAttribute("name");
        DefaultAction = element.GetAttribute("defaultAction");
        ContextName = element.GetAttribute("contextName");
        element.Attributes.Read("exitsOnBack", ref ExitsOnBack);
        var offset = FlowManager.OverlayOffset;
        element.Attributes.Read("overlayOffset", ref offset);
        OverlayOffset = offset;
        element.Attributes.Read("trackTelemetry", ref TrackTelemetry);
        element.Attributes.Read("clearActionQueue", ref ClearActionQueue);
        element.Attributes.Read("covers", ref Covers);
        element.ReadParameters(AddParameter);
        foreach (var action in element.Children("action"))
        {
            AddAction(new ActionNode(action));
        }
    }

    public ViewNode(string key, string name, float? overlayOffset, bool exitOnBack, string contextName, bool trackTelemetry)
        => (Key, Name, OverlayOffset, ExitsOnBack, ContextName, TrackTelemetry) = (key, name, overlayOffset, exitOnBack, contextName, trackTelemetry);

    public ActionNode GetAction(string key) => Actions.GetValueOrDefault(key);

    public object GetParameter(string key) => Parameters.GetValueOrDefault(key);

    public void AddParameter(string key, object value)
    {
        if (!Parameters.TryAdd(key, value))
        {
            EngineLog.Info($"A parameter with the key {key} already exists in the view {Key}");
        }
    }

    public void AddAction(ActionNode action)
    {
        if (!Actions.TryAdd(action.Key, action))
        {
            EngineLog.Info($"An action with the key {action.Key} already exists in the view {Key}");
        }
    }
}
