using System;
using System.Collections.Concurrent;
using System.IO;
using System.IO.Enumeration;
using System.Linq;
using Engine.Drawing;

namespace Engine.Assets;

/// <summary>
/// What was made of content and never changes. Where one game of this process ends and the next begins, as for tests, it is there
/// already, unless a file of the folder has changed meanwhile.
/// </summary>
internal static class Lasting
{
    private static ConcurrentDictionary<(string Of, string What), object> s_made = new();
    private static ConcurrentDictionary<Mesh, int> s_watched = new();
    private static AppOptions? s_options;

    // Since when all of it is as the files say.
    private static DateTime s_since;

    /// <summary>Something is wrong in the content. Each game tells of it, so each reads it.</summary>
    public static bool HasMistakes { get; set; }

    /// <summary>Players begin once, and shouldn't give their memory to what may come later.</summary>
    public static bool IsOn => s_options is { HasFixedClock: true };

    /// <summary>For each start, once the types are known that content may name.</summary>
    public static void Begin(AppOptions options)
    {
        if (!IsOn || !options.HasFixedClock || s_options!.ContentRoot != options.ContentRoot || !s_options.Assemblies.SequenceEqual(options.Assemblies)
            || s_options.HasWindow != options.HasWindow || HasMistakes || HasChanged(options.ContentRoot, s_since))
        {
            ContentFiles.Forget();
            HasMistakes = false;
            // The time of a file can be that much older than the moment in which it was saved.
            s_since = DateTime.UtcNow - TimeSpan.FromMilliseconds(20);
        }
        s_options = options;
    }

    /// <summary>What an earlier game has made, or this one makes now.</summary>
    /// <param name="of">The path of what it is made of; null for what has no file.</param>
    /// <param name="lasts">Whether it is still as good as new.</param>
    public static T Get<T>(string? of, string what, Func<T> make, Func<T, bool>? lasts = null) where T : class
    {
        // When all is forgotten while something is still being made, that must not join the new things.
        var all = s_made;
        if (!IsOn || of is null)
        {
            return make();
        }
        if (all.TryGetValue((of, what), out var known) && lasts?.Invoke((T)known) != false)
        {
            return (T)known;
        }
        var made = make();
        if (lasts?.Invoke(made) != false)
        {
            all[(of, what)] = made;
        }
        return made;
    }

    /// <summary>Remembers what a mesh is like that the next game will find here, if its maker is done with it.</summary>
    public static Mesh Watch(Mesh mesh)
    {
        if (IsOn)
        {
            s_watched[mesh] = mesh.GetContentHash();
        }
        return mesh;
    }

    /// <summary>When a game has ended: the next one must not find what this one has made of a thing.</summary>
    public static void FindTouched()
    {
        foreach (var (mesh, _) in s_watched.AsParallel().Where(static watched => watched.Key.GetContentHash() != watched.Value).ToArray())
        {
            EngineLog.Error($"The mesh \"{mesh.Name}\" was changed, and all that look like it with it: change a copy.");
            HasMistakes = true;
        }
    }

    public static void Forget() => (s_made, s_watched) = (new(), new());

    // A folder is as new as the last file that came into it or went. Sounds are half of all files, and none of them lasts.
    private static bool HasChanged(string root, DateTime since) => Directory.Exists(root) && (Directory.GetLastWriteTimeUtc(root) > since
        || new FileSystemEnumerable<bool>(root, static (ref _) => true, new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0 })
        {
            ShouldIncludePredicate = (ref file) => !file.FileName.EndsWith(".ogg", StringComparison.OrdinalIgnoreCase) && file.LastWriteTimeUtc > since,
        }.Any());
}
