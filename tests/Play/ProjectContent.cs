using System;
using System.IO;

namespace Play;

/// <summary>The game's own content, for tests and benchmarks, which run somewhere below the project.</summary>
internal static class ProjectContent
{
    public static string Folder { get; } = Find();

    private static string Find()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        // Some have a few files of it beside them.
        while (!Directory.Exists(Path.Combine(at.FullName, "content", "Flow")))
        {
            at = at.Parent ?? throw new DirectoryNotFoundException("The project's content lies above none of the folders here.");
        }
        return Path.Combine(at.FullName, "content");
    }
}
