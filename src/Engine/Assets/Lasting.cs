using System;
using System.Collections.Concurrent;
using System.IO;
using System.IO.Enumeration;
using System.Linq;
using Engine.Drawing;

namespace Engine.Assets;

/// <summary>
/// Caches objects that were made from content and never change. If several games run one after the other in a process, as
/// in tests, the next one finds them here, unless a file in the content folder has changed.
/// </summary>
internal static class Lasting
{
    private static ConcurrentDictionary<(string Of, string What), object> s_made = new();
    private static ConcurrentDictionary<Mesh, int> s_watched = new();
    private static AppOptions? s_options;

    // Since when all of it is as the files say.
    private static DateTime s_since;

    /// <summary>The content contains mistakes. Each game has to report them, so nothing is taken from the cache.</summary>
    public static bool HasMistakes { get; set; }

    /// <summary>Only with a fixed clock: a player starts one game in each process, and needs no cache.</summary>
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

    /// <summary>Returns an object of an earlier game, or makes it now.</summary>
    /// <param name="of">The path of the source file; null for none.</param>
    /// <param name="lasts">Whether the cached object can still be used.</param>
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

    /// <summary>Remembers the state of a cached mesh, to notice later changes.</summary>
    public static Mesh Watch(Mesh mesh)
    {
        if (IsOn)
        {
            s_watched[mesh] = mesh.GetContentHash();
        }
        return mesh;
    }

    /// <summary>
    /// Called at the end of a game: reports cached objects that the game has changed, as the next game would get the changed
    /// ones.
    /// </summary>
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
