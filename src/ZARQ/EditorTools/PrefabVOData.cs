using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;

namespace ZARQ.EditorTools;

/// <summary>A line that a template may speak, and from how many places.</summary>
public sealed class VOData
{
    public string Name;
    public int ReferenceCount = 1;
}

/// <summary>The lines that a template may speak.</summary>
public sealed partial class PrefabVOData
{
    public static string VODataKey = "VOData";

    public string Name;
    public string Path;
    public List<string> Voiceovers = [];
    public List<string> LinkedPrefabs = [];

    /// <summary>The lines that are named in a component's fields, and in the constants of its code.</summary>
    public static List<VOData> FindIn(object speaker)
    {
        var lines = Texts.Of(speaker).Where(static text => LineField().IsMatch(text.Field)).Select(static text => text.Text);
        for (var type = speaker.GetType(); type is not null; type = type.BaseType)
        {
            lines = lines.Concat(Texts.ConstantsOf(type).Where(static text => Alive(VOController.GetVOResource(text))));
        }
        return ListOf([.. lines]);
    }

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

    [GeneratedRegex("VO|^vo[A-Z]|[Vv]oice[Oo]ver")]
    private static partial Regex LineField();
}
