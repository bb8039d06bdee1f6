using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml;
using Engine;
using Engine.Assets;
using Roded.Debugging;

namespace Roded.Flow;

// How the screens and the ways between them are read.
public sealed partial class FlowManager
{
    public const float LoadingDepth = -75;
    public const float OverlayDepth = -2.9f;
    public const float OverlayOffset = 1;
    public const float PopupDepth = -3;
    public const float PopupDepthOffset = -1;

    internal const string DescriptionPath = "XML/Flow";

    private static bool s_clearActionQueue = true;
    private static float s_loadingDepth = LoadingDepth;
    private static float s_overlayDepth = OverlayDepth;
    private static float s_overlayOffset;
    private static float s_popupDepth = PopupDepth;
    private static float s_popupDepthOffset = PopupDepthOffset;

    /// <summary>Reads every file of the description; nothing at all when one of them can't be read.</summary>
    public static FlowManagerXMLData Load(string path)
    {
        try
        {
            var files = Resources.LoadAll<TextAsset>(DescriptionPath).ToList();
            if (path != DescriptionPath)
            {
                files.Add(Resources.Load<TextAsset>(path) ?? throw new ArgumentException($"There is no flow description \"{path}\"."));
            }
            var data = new FlowManagerXMLData();
            files.ConvertAll(Parse).ForEach(document => Read(document, data));
            return data;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return new FlowManagerXMLData();
        }
    }

    /// <summary>Replaces whole views and actions.</summary>
    public static void LoadOverrides(string path, Dictionary<string, ViewNode> views, Dictionary<string, ActionNode> actions)
    {
        var file = Resources.Load<TextAsset>(path);
        if (file is null || string.IsNullOrEmpty(file.Text))
        {
            return;
        }
        var document = Parse(file);
        foreach (var element in document["flow"]?.Children("action") ?? [])
        {
            var action = new ActionNode(element);
            actions[action.Key] = action;
        }
        var replaced = new Dictionary<string, ViewNode>();
        ProcessXmlViewNodes(document, replaced);
        foreach (var (key, view) in replaced)
        {
            views[key] = view;
        }
    }

    public static void ProcessXmlViewNodes(XmlDocument document, Dictionary<string, ViewNode> views)
    {
        foreach (var element in document["flow"]?.Children("view") ?? [])
        {
            var key = element.GetAttribute("key");
            if (key.Length > 0 && !views.TryAdd(key, new ViewNode(element)))
            {
                Devorni.LogWarning(ScriptName, $"A view with the key {key} already exists");
            }
        }
    }

    private static XmlDocument Parse(TextAsset file)
    {
        var document = new XmlDocument { XmlResolver = null };
        document.LoadXml(file.Text);
        return document;
    }

    private static void Read(XmlDocument document, FlowManagerXMLData data)
    {
        if (document["flow"] is not { } flow)
        {
            return;
        }
        flow.Attributes.Read("clearActionQueue", ref s_clearActionQueue);
        flow.Attributes.Read("loadingDepth", ref s_loadingDepth);
        flow.Attributes.Read("overlayDepth", ref s_overlayDepth);
        flow.Attributes.Read("overlayOffset", ref s_overlayOffset);
        flow.Attributes.Read("popupDepth", ref s_popupDepth);
        flow.Attributes.Read("popupDepthOffset", ref s_popupDepthOffset);
        foreach (var element in flow.Children("action"))
        {
            var action = new ActionNode(element);
            if (!data.FlowActions.TryAdd(action.Key, action))
            {
                Devorni.Log(ScriptName, $"An action with the key {action.Key} already exists in the FlowManager");
            }
        }
        ProcessXmlViewNodes(document, data.Views);
    }
}
