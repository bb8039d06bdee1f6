using System;
using System.IO;
using System.Linq;

namespace Play;

/// <summary>The game's own content, for tests and benchmarks, which run somewhere below the project.</summary>
internal static class ProjectContent
{
    public static string Folder { get; } = Find();

    // More than two thirds of all its files.
    private static readonly string[] s_linked = ["Audio", "Models"];

    /// <summary>For tests that change some of it, but neither sounds nor models: those are links to the project's own.</summary>
    public static void CopyTo(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(Folder))
        {
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        }
        foreach (var part in Directory.EnumerateDirectories(Folder))
        {
            var name = Path.GetFileName(part);
            if (s_linked.Contains(name))
            {
                Directory.CreateSymbolicLink(Path.Combine(folder, name), part);
            }
            else
            {
                Copy(part, Path.Combine(folder, name));
            }
        }
    }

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
