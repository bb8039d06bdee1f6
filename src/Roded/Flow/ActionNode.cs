using System;
using System.Collections.Generic;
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

    /// <summary>Whether the popup darkens the screen below it.</summary>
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
        element.ReadParameters(AddParameter);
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
