using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace ContentTool;

/// <summary>Finds what the game's assets are made of: it lies together in a few folders, or beside the activity that it belongs to.</summary>
internal static class SourceFiles
{
    // What is made, and large.
    private static readonly string[] s_made = ["Models", "Audio", "Atlases", "SVG"];

    /// <summary>By their places in the content folder.</summary>
    public static IEnumerable<string> Find(string content, string ending)
        => Directory.EnumerateDirectories(content).Where(static folder => Array.IndexOf(s_made, Path.GetFileName(folder)) < 0)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories))
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
}
