using System;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Play;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>A round through both worlds, again and again. What counts is told after each: the memory that is in use, which should stay that of the first.</summary>
[SimpleJob(RunStrategy.Monitoring, launchCount: 1, warmupCount: 0, iterationCount: 10)]
public class RoundsBenchmark
{
    private Traveller _traveller = null!;

    [GlobalSetup]
    public void Start() => _traveller = new Traveller();

    [Benchmark]
    public void Round() => _traveller.GoRound();

    [IterationCleanup]
    public void Tell() => Console.WriteLine($"// {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0} MB");

    [GlobalCleanup]
    public void End() => _traveller.Dispose();

    private sealed class Traveller : TownInside
    {
        public Traveller() => Start();

        public void GoRound()
        {
            foreach (var place in (Location[])[Location.GrandholmCastle, Location.HolvosFarm, Location.Bridge, Location.Beach, Location.PetSalon, Location.Spirehold])
            {
                TravelTo(place);
            }
        }
    }
}
