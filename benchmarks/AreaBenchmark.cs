using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Play;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>
/// A first drive through all of the town, whose areas come and go meanwhile. What counts is told at the end: how long the
/// longest frame of each arrival took, in which the hooks run (30 ms at most), and the longest of the others (8 ms).
/// </summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, warmupCount: 0, iterationCount: 1)]
public class AreaBenchmark
{
    private static readonly Vector3[] s_stops =
    [
        new(30, 0, -5), new(66, 0, -3), new(67, 0, 34), new(66, 0, 49), new(67, 0, 34), new(67, 0, -3), new(108, 0, -6), new(110, 0, -30), new(117, 0, -60),
        new(60, 0, -63), new(61, 0, -96), new(60, 0, -123), new(61, 0, -96), new(58, 0, -63), new(0, 0, -62), new(3, 0, -28), new(4, 0, -8),
    ];

    private Driver _driver = null!;

    [IterationSetup]
    public void Start() => _driver = new Driver();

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

        private readonly Dictionary<Location, List<double>> _arrivals = [];
        private readonly Dictionary<Location, int> _arriving = [];
        private long _last;

        public Driver()
        {
            // As with a window: in slices, not all in one frame, and no frame waits for the disk.
            Start(hasFixedClock: false);
            Loading.IsExact = false;
            CodeWarmUp.Run(CodeWarmUp.Game);
            Areas.AreaStartLoading += area => _arriving[area] = FramesAfter;
        }

        private static SandboxAreaService Areas => Locator.Get<SandboxAreaService>();

        public void DriveTo(Vector3[] stops)
        {
            _last = Stopwatch.GetTimestamp();
            foreach (var stop in stops)
            {
                Drive(stop, 25);
            }
        }

        public void Tell()
        {
            foreach (var (area, frames) in _arrivals)
            {
                var longest = frames.OrderDescending().Take(2).ToArray();
                Console.WriteLine($"// {area} came in {frames.Count} frames; the longest took {longest[0]:0.0} ms, the longest of the others {longest[1]:0.0} ms");
            }
        }

        protected override void Look()
        {
            var took = Stopwatch.GetElapsedTime(_last).TotalMilliseconds;
            foreach (var area in _arriving.Keys.ToArray())
            {
                if (!_arrivals.TryGetValue(area, out var frames))
                {
                    _arrivals[area] = frames = [];
                }
                frames.Add(took);
                if (Areas.GetSandboxAreaHandler(area) is not null && --_arriving[area] == 0)
                {
                    _arriving.Remove(area);
                }
            }
            _last = Stopwatch.GetTimestamp();
        }
    }
}
