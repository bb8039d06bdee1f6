using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine.Content;
using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// Loads assets by their path in the content folder, without the ending: "Configs/Pups". The same path always returns the
/// same object, or null if there is none; a path can't lead out of the folder. Assets that code loads here stay until <see
/// cref="ReleaseUnused"/>. Assets that were loaded by content or by a handle are released with their last user.
/// </summary>
public static class Resources
{
    private static readonly ConcurrentDictionary<(string Path, Type Made), Slot> s_loaded = [];

    // Begun, perhaps by workers, and not yet loaded.
    private static readonly Dictionary<(string Path, Type Made), Reading> s_ahead = [];
    private static readonly ConditionalWeakTable<object, string> s_paths = [];

    /// <summary>Seconds for which an unused asset stays loaded, as the next place may need it.</summary>
    private const double Patience = 20;

    private static readonly Queue<(double Until, Slot Slot)> s_young = new();

    // The game and the time when all garbage was last collected at once.
    private static int s_collectedIn;
    private static double s_collectedAt;

    // Above 0 while this thread makes objects from content: the assets that it loads belong to these objects.
    [ThreadStatic]
    private static int s_within;

    /// <summary>A loaded asset. Large assets are released when only this table refers to them.</summary>
    private sealed class Slot(object asset, bool isLarge)
    {
        private readonly WeakReference? _remembered = isLarge ? new WeakReference(asset) : null;

        // Finds an asset that nobody holds any more, but whose last hook is still to come.
        private readonly WeakReference? _leaving = asset is DataAsset ? new WeakReference(asset, trackResurrection: true) : null;

        private object? _held = asset;

        public object? Asset => _held ?? _remembered?.Target;

        /// <summary>Code asked for it by its path, and may do so again.</summary>
        public bool IsKept { get; private set; }

        public void Keep(object found) => (_held, IsKept) = (found, true);

        public void LetGo()
        {
            if (_remembered is not null)
            {
                (_held, IsKept) = (null, false);
            }
        }

        /// <summary>Disables the asset because a new version replaces it.</summary>
        public void Replace()
        {
            if (_leaving?.Target is DataAsset before)
            {
                before.Disable();
            }
        }
    }

    [AliveOrNull]
    public static T? Load<T>(string path) where T : class => (T?)Load(path, typeof(T));

    /// <summary>A component or interface is looked for on the top object of a template.</summary>
    [AliveOrNull]
    public static object? Load(string path, Type type)
    {
        if (string.IsNullOrEmpty(path))
        {
            return null;
        }
        foreach (var entry in ContentFiles.Find(path))
        {
            if (MadeFor(entry, type) is { } made && TryGet(entry, made) is { } asset && As(asset, type) is { } found)
            {
                if (s_within == 0 && s_loaded.TryGetValue((entry.FullPath, made), out var slot))
                {
                    slot.Keep(asset);
                }
                return found;
            }
        }
        return null;
    }

    /// <summary>All resources of a type in a folder and below it, in order of their paths.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string folder) where T : class
        => ContentFiles.FindFolder(folder.TrimEnd('/')).Select(Load<T>).OfType<T>().ToArray();

    /// <summary>The paths of everything in a folder and below it, in their order, without loading any.</summary>
    public static IEnumerable<string> PathsIn(string folder) => ContentFiles.FindFolder(folder.TrimEnd('/'));

    /// <summary>The path something was loaded from, or null.</summary>
    public static string? PathOf(object asset) => s_paths.TryGetValue(asset, out var path) ? path : null;

    /// <summary>
    /// Frees textures, meshes, sounds, templates and data that nobody refers to any more; done in a later frame,
    /// after the scenes that are just being unloaded.
    /// </summary>
    public static AssetHandle<object> ReleaseUnused()
    {
        var handle = new AssetHandle<object>();
        var collection = default(Task);
        Loading.WhenScenesAreGone(() =>
        {
            if (collection is null)
            {
                s_young.Clear();
                foreach (var slot in s_loaded.Values)
                {
                    slot.LetGo();
                }
                collection = CollectGarbage();
            }
            if (!collection.IsCompleted)
            {
                return false;
            }
            foreach (var key in s_loaded.Where(static pair => pair.Value.Asset is null).Select(static pair => pair.Key).ToArray())
            {
                s_loaded.TryRemove(key, out _);
            }
            DropOldReadings();
            handle.Succeed(handle);
            return true;
        });
        return handle;
    }

    /// <summary>Called in each frame: an asset that nobody has used in time is now only kept by its users.</summary>
    internal static void Update()
    {
        while (s_young.TryPeek(out var first) && first.Until <= Clock.RealTime)
        {
            if (!s_young.Dequeue().Slot.IsKept)
            {
                first.Slot.LetGo();
            }
        }
        DataAsset.DisableLeaving();
    }

    /// <summary>Runs code that makes objects from content. The assets that it loads belong to these objects.</summary>
    internal static void Within(Action make)
    {
        s_within++;
        try
        {
            make();
        }
        finally
        {
            s_within--;
        }
    }

    // The game goes on meanwhile; a collection all at once would hold up a frame for as long as much is loaded.
    private static async Task CollectGarbage()
    {
        if (Loading.IsExact)
        {
            // Collecting the garbage takes as long as hundreds of frames, so it is done rarely. Assets that are released in between are found next time.
            if (s_collectedIn != App.RunNumber || Clock.RealTime - s_collectedAt > Patience)
            {
                (s_collectedIn, s_collectedAt) = (App.RunNumber, Clock.RealTime);
                GC.Collect();
            }
            return;
        }
        if (Loading.IsBesidePlay)
        {
            // Everything is cleared every few seconds anyway, after a short frame.
            return;
        }
        var before = GC.GetGCMemoryInfo(GCKind.Background).Index;
        GC.Collect(2, GCCollectionMode.Forced, blocking: false);
        // If .NET has made a short collection of it after all, the count of long ones never changes.
        for (var i = 0; i < 100 && GC.GetGCMemoryInfo(GCKind.Background).Index == before; i++)
        {
            await Task.Delay(10).ConfigureAwait(false);
        }
    }

    /// <summary>Whether a file can give something of this type at all.</summary>
    internal static Type? MadeFor(ContentFiles.Entry entry, Type type)
    {
        foreach (var made in entry.Reader.Makes)
        {
            if (type.IsAssignableFrom(made) || made.IsAssignableFrom(type)
                || (made == typeof(SceneObject) && (type.IsInterface || typeof(SceneComponent).IsAssignableFrom(type)))
                || (made == typeof(DataAsset) && type.IsInterface))
            {
                return made;
            }
        }
        return null;
    }

    /// <summary>Begins to read something in the background that will be asked for soon. From any thread.</summary>
    internal static void ReadAhead(string path, Type type)
    {
        foreach (var entry in ContentFiles.Find(path))
        {
            if (MadeFor(entry, type) is { } made)
            {
                ReadAhead(entry, made);
                return;
            }
        }
    }

    internal static void ReadAhead(IReadOnlyList<(string Path, Type Wanted)> all)
    {
        foreach (var (path, wanted) in all)
        {
            ReadAhead(path, wanted);
        }
    }

    /// <summary>The same for a known file; null when it is loaded already.</summary>
    internal static Reading? ReadAhead(ContentFiles.Entry entry, Type made)
    {
        Reading? reading;
        lock (s_ahead)
        {
            if (Peek(entry, made) is { } found)
            {
                Reading.Keep(entry, made, found);
                return null;
            }
            if (!s_ahead.TryGetValue((entry.FullPath, made), out reading))
            {
                s_ahead[(entry.FullPath, made)] = reading = new Reading(entry, made);
            }
        }
        Reading.Need(reading);
        return reading;
    }

    /// <summary>An asset that is already loaded, or null.</summary>
    internal static object? Peek(ContentFiles.Entry entry, Type made)
    {
        if (!s_loaded.TryGetValue((entry.FullPath, made), out var slot) || slot.Asset is not { } asset)
        {
            return null;
        }
        return Alive(asset) ? asset : null;
    }

    /// <summary>The asset of a file, the same one each time; throws a <see cref="ContentException"/> when it can't be read.</summary>
    internal static object? Get(ContentFiles.Entry entry, Type made)
        // No reading although it was missing means that another thread has just loaded it.
        => Peek(entry, made) ?? (ReadAhead(entry, made) is { } reading ? Finish(entry, made, reading) : Get(entry, made));

    /// <summary>Finishes a file that was read in the background. Mistakes in it are reported.</summary>
    internal static void Finish(Reading reading) => TryGet(reading.Entry, reading.Made);

    internal static object? As(object asset, Type type)
        => type.IsInstanceOfType(asset) ? asset
            : asset is SceneObject template ? template.GetComponent(type)
            : null;

    /// <summary>Releases all assets, and reads the folder again if files have changed.</summary>
    public static void Reset()
    {
        Clear();
        ContentFiles.Forget();
    }

    /// <summary>
    /// Files were saved while the game runs: releases the assets made from them, other assets of the same things, and all
    /// templates, as any of them may use the files. Settings of the game stay, as they are in use everywhere.
    /// </summary>
    internal static void Forget(IReadOnlyCollection<string> files)
    {
        var root = App.Options.ContentRoot;
        var saved = files.Select(file => Path.Combine(root, file)).ToHashSet();
        // A thing with a folder of its own is called like it.
        var folders = saved.Select(static file => Path.GetDirectoryName(file)!).Where(static folder => File.Exists(Path.Combine(folder, Path.GetFileName(folder) + TemplateReader.Ending))).ToHashSet();
        foreach (var key in s_loaded.Keys)
        {
            if (key.Made == typeof(SceneObject) || saved.Contains(key.Path) || folders.Contains(Path.GetDirectoryName(key.Path)!))
            {
                s_loaded.TryRemove(key, out _);
            }
        }
        lock (s_ahead)
        {
            s_ahead.Clear();
        }
        ContentFiles.Forget();
    }

    /// <summary>Releases all assets for the next start.</summary>
    internal static void Clear()
    {
        s_loaded.Clear();
        s_young.Clear();
        lock (s_ahead)
        {
            s_ahead.Clear();
        }
    }

    // Files that were read ahead for a load, and that nobody has taken.
    private static void DropOldReadings()
    {
        lock (s_ahead)
        {
            foreach (var (key, reading) in s_ahead)
            {
                if (reading.IsOld)
                {
                    s_ahead.Remove(key);
                }
                reading.IsOld = true;
            }
        }
    }

    private static object? Finish(ContentFiles.Entry entry, Type made, Reading reading)
    {
        AssetPlan? plan;
        object asset;
        try
        {
            asset = reading.Take();
            plan = asset as AssetPlan;
            if (s_loaded.TryGetValue((entry.FullPath, made), out var before))
            {
                before.Replace();
            }
            if (plan is not null && !Try(entry, () => asset = plan.Make()))
            {
                return null;
            }
            var slot = s_loaded[(entry.FullPath, made)] = new Slot(asset, IsLarge(asset));
            s_young.Enqueue((Clock.RealTime + Patience, slot));
        }
        finally
        {
            // Removed only now: before, another reference would have started reading the file again.
            lock (s_ahead)
            {
                s_ahead.Remove((entry.FullPath, made));
            }
        }
        s_paths.AddOrUpdate(asset, entry.Path);
        if (plan is not null)
        {
            // Others may hold it already, so it stays even if this fails, with its defaults where the file is wrong.
            Try(entry, () => plan.Fill(asset));
        }
        return asset;
    }

    private static object? TryGet(ContentFiles.Entry entry, Type made)
    {
        try
        {
            return Get(entry, made);
        }
        catch (ContentException exception)
        {
            ContentProblems.Report(exception.Message);
            return null;
        }
    }

    private static bool Try(ContentFiles.Entry entry, Action step)
    {
        try
        {
            Within(step);
            return true;
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            ContentProblems.Report(exception is ContentException ? exception.Message : ContentException.Line(entry.Path, null, null, exception.Message));
            return false;
        }
    }

    private static bool IsLarge(object asset) => asset is ILargeAsset or SceneObject or DataAsset;
}
