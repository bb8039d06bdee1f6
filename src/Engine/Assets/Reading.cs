using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Engine.Content;
using Engine.Drawing;
using Engine.Frame;

namespace Engine.Assets;

/// <summary>
/// A file that is read in the background because another file refers to it. If the main thread needs the file before a
/// worker has begun with it, the main thread reads it. A mistake in the file is reported once, when the asset is taken.
/// </summary>
internal sealed class Reading
{
    /// <summary>Where all is done that a place waits for. Picture and sound go on meanwhile, on processors of their own.</summary>
    public static readonly TaskScheduler Workers
        = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount - 2)).ConcurrentScheduler;

    // While somebody plays there is time, and many hands at once make garbage faster than it can be cleared away in small portions.
    private static readonly TaskScheduler s_besidePlay = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, 1).ConcurrentScheduler;

    [ThreadStatic]
    private static Reading? s_current;

    private readonly Lazy<object> _asset;
    private readonly List<string> _problems = [];
    private readonly List<Reading> _needs = [];

    // References to loaded assets that this file needs. Without them an unloaded place could release the assets meanwhile.
    private readonly List<object> _found = [];

    // The files of both.
    private readonly List<(ContentFiles.Entry Entry, Type Made)> _led = [];

    /// <summary>The asset from a file that an earlier game has read, and the files to which it refers.</summary>
    private sealed record Known(object Asset, (ContentFiles.Entry Entry, Type Made)[] Led);

    public Reading(ContentFiles.Entry entry, Type made)
    {
        (Entry, Made) = (entry, made);
        _asset = new Lazy<object>(() => Read(entry, made));
        Done = Task.Factory.StartNew(() =>
        {
            try
            {
                Garbage.WaitForRoom();
                _ = _asset.Value;
            }
            catch (Exception)
            {
                // Taking the asset throws this again.
            }
        }, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Loading.IsBesidePlay ? s_besidePlay : Workers);
    }

    public ContentFiles.Entry Entry { get; }

    public Type Made { get; }

    /// <summary>The file was read without an error.</summary>
    public bool WasGood => _asset.IsValueCreated;

    /// <summary>Ends when the file was read, also after an error.</summary>
    public Task Done { get; }

    /// <summary>The file hasn't been needed for a long time.</summary>
    public bool IsOld { get; set; }

    /// <summary>Notes that the file which this thread is reading needs another one.</summary>
    public static void Need(Reading needed)
    {
        s_current?._needs.Add(needed);
        s_current?._led.Add((needed.Entry, needed.Made));
    }

    /// <summary>The same for something that is there, which stays as long as somebody waits to build with it.</summary>
    public static void Keep(ContentFiles.Entry entry, Type made, object found)
    {
        s_current?._found.Add(found);
        s_current?._led.Add((entry, made));
    }

    /// <summary>Waits for this file and all files to which it refers, directly or not. Returns them in this order.</summary>
    public async Task<IReadOnlyList<Reading>> WaitForAll()
    {
        // Two may refer to each other.
        var known = new HashSet<Reading> { this };
        var all = new List<Reading> { this };
        for (var i = 0; i < all.Count; i++)
        {
            await all[i].Done.ConfigureAwait(false);
            all.AddRange(all[i]._needs.Where(known.Add));
        }
        return all;
    }

    /// <summary>Returns the asset; throws a <see cref="ContentException"/> if it couldn't be read.</summary>
    public object Take()
    {
        Garbage.Hurry();
        try
        {
            return _asset.Value;
        }
        finally
        {
            Garbage.Hurry(isOver: true);
            if (_problems.Count > 0)
            {
                Lasting.HasMistakes = true;
            }
            _problems.ForEach(ContentProblems.Report);
            _problems.Clear();
        }
    }

    private object Read(ContentFiles.Entry entry, Type made)
    {
        var before = s_current;
        s_current = this;
        try
        {
            using (ContentProblems.Collect(_problems))
            {
                var known = Lasting.Get(entry.FullPath, made.Name, () => new Known(ContentFiles.ReadAsset(entry, made), [.. _led]), static known => Lasts(known.Asset));
                if (_led.Count == 0)
                {
                    Array.ForEach(known.Led, static way => Resources.ReadAhead(way.Entry, way.Made));
                }
                return known.Asset;
            }
        }
        finally
        {
            s_current = before;
        }
    }

    // Sounds and visible pictures need too much memory for the cache. Walkable ground isn't cached either, as objects cut holes into it.
    private static bool Lasts(object asset)
        => asset is AssetPlan or TemplatePlan or TextAsset || (asset is Mesh or AnimationClip or UnseenTexture or Sprite { Texture: UnseenTexture } && Alive(asset));
}
