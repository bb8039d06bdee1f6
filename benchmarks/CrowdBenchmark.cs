using System;
using System.Collections.Generic;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Play;
using Roded.Saving;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>
/// What the town costs where one arrives in each of its areas, as it is and with five times as much to do. What counts is told
/// for each place: the picture, 150 draw calls and 1.5 million triangles at most; a frame without it, 2 ms; and on slow
/// machines, half of the picture's time. All times are those of the processors, so that they hold while others work too.
/// <see cref="AreaBenchmark"/> drives through the same crowd.
/// </summary>
[AsInPlay(launches: 1)]
public class CrowdBenchmark
{
    private string _content = null!;

    [Params(1, 2, 5)]
    public int Times { get; set; }

    [IterationSetup]
    public void Start() => _content = CrowdedContent.Make(Times);

    [Benchmark]
    public void VisitAll()
    {
        foreach (var place in Enum.GetValues<Location>().Where(static place => place is > Location.None and <= Location.TolbosMountain))
        {
            // A game for each: on the way through all of them, one would collect enough for a gift, and see only that.
            using var visitor = new Visitor(_content, place);
            Console.WriteLine($"// {Times} times as full, {visitor.TellCosts()}");
        }
    }

    [IterationCleanup]
    public void End() => CrowdedContent.Delete(_content);

    private sealed class Visitor : TownInside
    {
        private const int Seconds = 8;
        private const int Pictures = 7;

        private readonly Location _place;

        public Visitor(string content, Location place)
        {
            _place = place;
            Start(content: content, hasPicture: true);
            if (!TravelTo(place))
            {
                throw new InvalidOperationException($"Nobody arrives at {place}.");
            }
            Run(5);
        }

        public string TellCosts()
        {
            Picture.Capture();
            var (calls, triangles) = (GlPainter.DrawCalls, GlPainter.Triangles);
            var frame = Enumerable.Range(0, Seconds).Min(_ => TimeOneSecond()) / 60;
            // Drawn by processors, smooth edges cost more than all else; no player has them then.
            Picture.HasSmoothEdges = false;
            var picture = Paint();
            SaveManager.Instance.Save(BenchmarkService.SAVE_MANAGER_LOW_END_KEY, true);
            BenchmarkService.InitializeTier();
            Picture.MainCamera!.SceneObject.AddComponent<CameraDownScaler>();
            var (low, lowCalls, lowTriangles) = (Paint(), GlPainter.DrawCalls, GlPainter.Triangles);
            return $"{_place}: {calls} draw calls, {triangles:N0} triangles; a frame without its picture {frame.TotalMilliseconds:0.00} ms; "
                + $"the picture {picture.TotalMilliseconds:0} ms, on slow machines {low.TotalMilliseconds:0} ms ({low / picture:0.00}) with {lowCalls} draw calls, {lowTriangles:N0} triangles";
        }

        // What others do at the same time makes it longer, never shorter.
        private TimeSpan TimeOneSecond()
        {
            var before = ThreadTime.Worked;
            Run(1);
            return ThreadTime.Worked - before;
        }

        // The middle one of some.
        private static TimeSpan Paint()
        {
            Picture.Capture();
            var times = new List<TimeSpan>();
            for (var i = 0; i < Pictures; i++)
            {
                var before = ThreadTime.WorkedByAll;
                Picture.Capture();
                times.Add(ThreadTime.WorkedByAll - before);
            }
            return times.Order().ElementAt(Pictures / 2);
        }
    }
}
