using System;
using System.Collections.Generic;

namespace ZARQ.EditorTools;

/// <summary>A line that a template may speak, and from how many places.</summary>
public sealed class VOData
{
    public string Name;
    public int ReferenceCount = 1;
}

/// <summary>The lines that a template may speak.</summary>
public sealed class PrefabVOData
{
    public static string VODataKey = "VOData";

    public string Name;
    public string Path;
    public List<string> Voiceovers = [];
    public List<string> LinkedPrefabs = [];

    public static List<VOData> ListOf(params ReadOnlySpan<string> names)
    {
        var list = new List<VOData>();
        foreach (var name in names)
        {
            AddVOData(list, name);
        }
        return list;
    }

    /// <summary>Counts one more place that may speak it; "NONE" is no line.</summary>
    public static void AddVOData(List<VOData> list, string name)
    {
        if (string.IsNullOrEmpty(name) || name == eVoiceOverData.NONE)
        {
            return;
        }
        if (list.Find(data => data.Name == name) is { } known)
        {
            known.ReferenceCount++;
        }
        else
        {
            list.Add(new VOData { Name = name });
        }
    }
}
