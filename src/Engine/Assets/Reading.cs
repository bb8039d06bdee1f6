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
/// A file that is read in the background, since something that refers to it was. The main thread takes over when it needs
/// it before a worker has come to it. What is wrong with the file is told when it is taken, and then once.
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

    // Loaded already, perhaps by a place that is just being left: what is read here relies on it.
    private readonly List<object> _found = [];

    // The files of both.
    private readonly List<(ContentFiles.Entry Entry, Type Made)> _led = [];

    /// <summary>What came of a file in an earlier game, and where it led to.</summary>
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

    /// <summary>It was read, and something came of it.</summary>
    public bool WasGood => _asset.IsValueCreated;

    /// <summary>It was read, well or not.</summary>
    public Task Done { get; }

    /// <summary>Nobody wanted it for a long time.</summary>
    public bool IsOld { get; set; }

    /// <summary>What is being read now on this thread can't be used without this one.</summary>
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

    /// <summary>Waits for everything that it leads to as well, and gives all of that: itself first, then what it needs, then what that needs.</summary>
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

    /// <summary>What the reader made of it; throws a <see cref="ContentException"/> when it could make nothing.</summary>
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

    // Sounds and pictures that are seen would fill the memory, and ground to walk on is cut by what stands on it.
    private static bool Lasts(object asset)
        => asset is AssetPlan or TemplatePlan or TextAsset || (asset is Mesh or AnimationClip or UnseenTexture or Sprite { Texture: UnseenTexture } && Alive(asset));
}
