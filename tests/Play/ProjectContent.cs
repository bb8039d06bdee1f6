using System;
using System.IO;

namespace Play;

/// <summary>The game's own content, for tests and benchmarks, which run somewhere below the project.</summary>
internal static class ProjectContent
{
    public static string Folder { get; } = Find();

    /// <summary>For tests that change some of it.</summary>
    public static void CopyTo(string folder) => Copy(Folder, folder);

    /// <summary>Any folder, to one that is empty or not there.</summary>
    public static void Copy(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    private static string Find()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        // Some folders on the way up have a few files in a "content" of their own.
        while (!Directory.Exists(Path.Combine(at.FullName, "content", "Flow")))
        {
            at = at.Parent ?? throw new DirectoryNotFoundException("The project's content lies above none of the folders here.");
        }
        return Path.Combine(at.FullName, "content");
    }
}
