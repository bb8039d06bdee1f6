using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Play;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>
/// A first drive through all of the town, whose areas come and go meanwhile. What counts is told at the end: for each arrival
/// the longer of the two frames in which all that is there takes part for the first time, and the longest of the others, in which it
/// comes to life piece by piece (8 ms at most). Where others use the machine too, the time that the system let the game work is what counts.
/// </summary>
[AsInPlay(launches: 2)]
public class AreaBenchmark
{
    private static readonly Vector3[] s_stops =
    [
        new(30, 0, -5), new(66, 0, -3), new(67, 0, 34), new(66, 0, 49), new(67, 0, 34), new(67, 0, -3), new(108, 0, -6), new(110, 0, -30), new(117, 0, -60),
        new(60, 0, -63), new(61, 0, -96), new(60, 0, -123), new(61, 0, -96), new(58, 0, -63), new(0, 0, -62), new(3, 0, -28), new(4, 0, -8),
    ];

    private Driver _driver = null!;

    /// <summary>How full the areas are, against those of today.</summary>
    [Params(1, 2, 5)]
    public int Times { get; set; }

    [IterationSetup]
    public void Start() => _driver = new Driver(Times);

    [Benchmark]
    public void Drive() => _driver.DriveTo(s_stops);

    [IterationCleanup]
    public void End()
    {
        _driver.Tell();
        _driver.Dispose();
    }

    private sealed class Driver : TownInside
    {
        // Uploads and first frames belong to the arrival as well.
        private const int FramesAfter = 20;

        private static readonly TimeSpan s_frame = TimeSpan.FromMilliseconds(16);

        private readonly string _content;
        private readonly List<Arrival> _arrivals = [];
        private readonly Loudspeakers _loudspeakers;
        private string _firstOf = "";
        private int _firstFrames;
        private readonly List<TimeSpan> _pauses = [];
        private long _last;
        private TimeSpan _collected;
        private TimeSpan _worked;
        private long _allocated;
        private long _lastOfAll;

        private readonly record struct Took(TimeSpan Time, TimeSpan Collecting, TimeSpan Working)
        {
            public override string ToString()
                => $"{Time.TotalMilliseconds:0.0} ms ({Collecting.TotalMilliseconds:0.0} for the garbage collector; the system let the game work for {Working.TotalMilliseconds:0.0} of them)";
        }

        private sealed record Arrival(Location Area)
        {
            public int Frames { get; set; }
            public int FramesToGo { get; set; } = FramesAfter;
            public Took First { get; set; }
            public Took Others { get; set; }
        }

        public Driver(int times)
        {
            _content = CrowdedContent.Make(times);
            // As with a window: in slices, not all in one frame, and no frame waits for the disk.
            Start(hasFixedClock: false, _content);
            Loading.IsExact = false;
            _loudspeakers = new Loudspeakers();
            CodeWarmUp.Run(CodeWarmUp.Game);
            Areas.AreaStartLoading += area => _arrivals.Add(new Arrival(area));
            Scenes.Loaded += (scene, _) => (_firstOf, _firstFrames) = (scene.Name, 2);
        }

        private static SandboxAreaService Areas => Locator.Get<SandboxAreaService>();

        public void DriveTo(Vector3[] stops)
        {
            Mark();
            _allocated = -GC.GetTotalAllocatedBytes();
            _lastOfAll = GC.GetGCMemoryInfo(GCKind.FullBlocking).Index;
            foreach (var stop in stops)
            {
                Drive(stop, 25);
            }
            _allocated += GC.GetTotalAllocatedBytes();
        }

        public void Tell()
        {
            foreach (var arrival in _arrivals)
            {
                Console.WriteLine($"// {arrival.Area} came in {arrival.Frames} frames; its first one took {arrival.First}, the longest of the others took {arrival.Others}");
            }
            Console.WriteLine($"// On the whole way {_allocated / 1e6:0} MB were asked for; the garbage collector ran in {_pauses.Count} frames, in one for {_pauses.DefaultIfEmpty().Max().TotalMilliseconds:0.0} ms; the game takes {Environment.WorkingSet / 1e6:0} MB");
            // That must never be while somebody plays.
            if (GC.GetGCMemoryInfo(GCKind.FullBlocking) is var all && all.Index != _lastOfAll)
            {
                Console.WriteLine($"// Everything was cleared at once, the last time for {all.PauseDurations[0].TotalMilliseconds:0} ms, with {100.0 * all.MemoryLoadBytes / all.TotalAvailableMemoryBytes:0}% of the machine's memory in use");
            }
        }

        public override void Dispose()
        {
            _loudspeakers.Dispose();
            base.Dispose();
            CrowdedContent.Delete(_content);
        }

        private void Mark() => (_last, _collected, _worked) = (Stopwatch.GetTimestamp(), GC.GetTotalPauseDuration(), ThreadTime.Worked);

        protected override void Look()
        {
            var took = new Took(Stopwatch.GetElapsedTime(_last), GC.GetTotalPauseDuration() - _collected, ThreadTime.Worked - _worked);
            if (took.Collecting > TimeSpan.Zero)
            {
                _pauses.Add(took.Collecting);
            }
            var isArriving = false;
            foreach (var arrival in _arrivals.Where(static arrival => arrival.FramesToGo > 0))
            {
                isArriving = true;
                arrival.Frames++;
                if (_firstOf == arrival.Area.ToString())
                {
                    arrival.First = took.Working > arrival.First.Working ? took : arrival.First;
                }
                else if (_firstOf == "" && took.Working > arrival.Others.Working)
                {
                    arrival.Others = took;
                }
                arrival.FramesToGo -= Areas.GetSandboxAreaHandler(arrival.Area) is not null ? 1 : 0;
            }
            if (--_firstFrames <= 0)
            {
                _firstOf = "";
            }
            // Those who read the files need their time beside the frames, as in play.
            if (isArriving && took.Time < s_frame)
            {
                Thread.Sleep(s_frame - took.Time);
            }
            Mark();
        }
    }
}
