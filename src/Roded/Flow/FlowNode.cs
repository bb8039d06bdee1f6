using System;
using System.Collections.Generic;
using System.Globalization;
using System.Xml;
using Engine;

namespace Roded.Flow;

/// <summary>A way from one screen to another, as the flow description tells it.</summary>
public sealed class ActionNode
{
    public const string ActionParam = "ACTION";
    public const string FromParam = "FROM";

    public string Key = "";

    /// <summary>The loading screen covers the change, and what leaves is unloaded before the new view comes.</summary>
    public bool Loading;

    /// <summary>A popup darkens what lies below it.</summary>
    public bool Overlay = true;

    public Dictionary<string, object> Parameters = [];

    /// <summary>Opens on top instead of taking the place of what is shown.</summary>
    public bool Popup;

    /// <summary>Waits its turn while the flow is busy, instead of being dropped.</summary>
    public bool Queue;

    /// <summary>Closes and loads the view anew even when it is shown already.</summary>
    public bool Reload;

    public bool Reposition = true;
    public bool UnstackAllPopup;
    public bool UnstackPreviousPopup;

    /// <summary>Empty for an action that only closes.</summary>
    public string View = "";

    public ActionNode(XmlElement element)
    {
        ArgumentNullException.ThrowIfNull(element);
        Key = element.GetAttribute("key");
        View = element.GetAttribute("view");
        element.Attributes.Read("loading", ref Loading);
        element.Attributes.Read("reload", ref Reload);
        element.Attributes.Read("popup", ref Popup);
        element.Attributes.Read("reposition", ref Reposition);
        element.Attributes.Read("overlay", ref Overlay);
        element.Attributes.Read("queue", ref Queue);
        element.Attributes.Read("unstackAllPopup", ref UnstackAllPopup);
        element.Attributes.Read("unstackPreviousPopup", ref UnstackPreviousPopup);
        AddParameter(ActionParam, Key);
        foreach (var parameter in element.Children("parameter"))
        {
            if (parameter.GetAttribute("key") is { Length: > 0 } key)
            {
                AddParameter(key, parameter.InnerText);
            }
        }
    }

    public ActionNode(string key, string view, bool loading = false, bool popup = false, bool reload = false, bool reposition = true,
        bool overlay = false, bool unstackAllPopup = false, bool unstackPreviousPopup = false, bool queue = false)
    {
        (Key, View, Loading, Popup, Reload, Reposition) = (key, view, loading, popup, reload, reposition);
        (Overlay, UnstackAllPopup, UnstackPreviousPopup, Queue) = (overlay, unstackAllPopup, unstackPreviousPopup, queue);
        AddParameter(ActionParam, Key);
    }

    public object GetParameter(string key) => Parameters.GetValueOrDefault(key);

    public void AddParameter(string key, object value)
    {
        if (!Parameters.TryAdd(key, value))
        {
            EngineLog.Info($"A parameter with the key {key} already exists in the action {Key}");
        }
    }
}

/// <summary>A screen, as the flow description tells it.</summary>
public sealed class ViewNode
{
    public Dictionary<string, ActionNode> Actions = [];
    public bool ClearActionQueue;

    /// <summary>What telemetry calls the time on this screen.</summary>
    public string ContextName = "";

    /// <summary>What the back button does here.</summary>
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
        foreach (var parameter in element.Children("parameter"))
        {
            if (parameter.GetAttribute("key") is { Length: > 0 } key)
            {
                AddParameter(key, parameter.InnerText);
            }
        }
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

/// <summary>All screens, and the actions that work on each of them.</summary>
public sealed class FlowManagerXMLData
{
    public Dictionary<string, ViewNode> Views = [];
    public Dictionary<string, ActionNode> FlowActions = [];
}

public static class XmlAttributeCollectionExtensions
{
    public static bool TryParseBool(this XmlAttributeCollection self, string name, out bool value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(name);
        value = false;
        return self[name] is { } attribute && bool.TryParse(attribute.Value, out value);
    }

    public static bool TryParseFloat(this XmlAttributeCollection self, string name, NumberStyles style, IFormatProvider provider, out float value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(name);
        value = 0;
        return self[name] is { } attribute && float.TryParse(attribute.Value, style, provider, out value);
    }

    // What is missing or unreadable stays as it is.
    internal static void Read(this XmlAttributeCollection self, string name, ref bool field)
    {
        if (self.TryParseBool(name, out var value))
        {
            field = value;
        }
    }

    internal static void Read(this XmlAttributeCollection self, string name, ref float field)
    {
        if (self.TryParseFloat(name, NumberStyles.Any, CultureInfo.InvariantCulture, out var value))
        {
            field = value;
        }
    }

    internal static IEnumerable<XmlElement> Children(this XmlElement element, string name)
    {
        foreach (XmlNode child in element.ChildNodes)
        {
            if (child is XmlElement found && found.Name == name)
            {
                yield return found;
            }
        }
    }
}
