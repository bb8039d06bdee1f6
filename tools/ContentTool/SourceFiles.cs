using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace ContentTool;

/// <summary>Finds the sources of assets, which lie in a few common folders or beside the activity to which they belong.</summary>
internal static class SourceFiles
{
    // These folders hold only what was made from sources, and are large.
    private static readonly string[] s_made = ["Models", "Audio", "Atlases", "SVG"];

    /// <returns>Their places in the content folder.</returns>
    public static IEnumerable<string> Find(string content, string ending)
        => Directory.EnumerateDirectories(content).Where(static folder => Array.IndexOf(s_made, Path.GetFileName(folder)) < 0)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories))
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
}
