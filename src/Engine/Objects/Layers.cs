using System;
using System.Collections.Generic;

namespace Engine.Objects;

/// <summary>The one table of 32 named layers for physics, cameras and content. The content folder says which there are.</summary>
public static class Layers
{
    public const int Count = 32;

    private static readonly string[] s_names = new string[Count];

    static Layers() => SetNames(["Default", "", "IgnoreRaycast"]);

    public static IReadOnlyList<string> Names => s_names;

    /// <summary>-1 when there is no such layer.</summary>
    public static int NumberOf(string name)
    {
        for (var i = 0; i < Count; i++)
        {
            if (name.Length > 0 && s_names[i] == name)
            {
                return i;
            }
        }
        return -1;
    }

    public static string NameOf(int layer) => layer is >= 0 and < Count ? s_names[layer] : "";

    /// <summary>One bit for each of the layers; unknown names add none.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            var number = NumberOf(name);
            mask |= number < 0 ? 0 : 1 << number;
        }
        return mask;
    }

    /// <summary>Reads the game's own table, "Settings/Layers": numbers with their names.</summary>
    internal static void LoadNames()
    {
        if (Assets.ContentFiles.Open("Settings/Layers", ".json") is not { } file)
        {
            return;
        }
        var names = new string[Count];
        Array.Fill(names, "");
        foreach (var layer in Content.TreeReader.Parse(file).EnumerateObject())
        {
            var name = layer.Value.GetString() ?? "";
            if (!int.TryParse(layer.Name, out var number) || number is < 0 or >= Count || Array.IndexOf(names, name) >= 0)
            {
                Content.ContentProblems.Report(file.Path, null, layer.Name, "layers have numbers from 0 to 31 and names of their own");
                continue;
            }
            names[number] = name;
        }
        SetNames(names);
    }

    internal static void SetNames(IReadOnlyList<string> names)
    {
        for (var i = 0; i < Count; i++)
        {
            s_names[i] = i < names.Count ? names[i] : "";
        }
    }
}
