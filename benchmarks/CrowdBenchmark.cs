using System;
using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Gl;
using Play;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>
/// Where most stands in a picture of the town, as it is and with five times as much to do in each area. A frame without its
/// picture should take at most 2 ms; the picture, told before each run, 150 draw calls and 1.5 million triangles.
/// <see cref="AreaBenchmark"/> drives through the same crowd.
/// </summary>
[ShortRunJob]
[MemoryDiagnoser]
public class CrowdBenchmark
{
    private Visitor _visitor = null!;

    [Params(1, 5)]
    public int Times { get; set; }

    [Params(Location.Spirehold, Location.CityHall, Location.MrQuillansCafe)]
    public Location Place { get; set; }

    [GlobalSetup]
    public void Start() => _visitor = new Visitor(Times, Place);

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);

    [GlobalCleanup]
    public void End() => _visitor.Dispose();

    private sealed class Visitor : TownInside
    {
        private readonly string _content;

        public Visitor(int times, Location place)
        {
            _content = CrowdedContent.Make(times);
            Start(content: _content, hasPicture: true);
            if (!TravelTo(place))
            {
                throw new InvalidOperationException($"Nobody arrives at {place}.");
            }
            Run(5);
            Picture.Capture();
            Console.WriteLine($"// {place}, {times} times as full: {GlPainter.DrawCalls} draw calls, {GlPainter.Triangles} triangles");
        }

        public override void Dispose()
        {
            base.Dispose();
            CrowdedContent.Delete(_content);
        }
    }
}
