/*
 * Times one trip from the town to a hub or castle and back to the farm, with a start in town
 * before each iteration.
 */
using BenchmarkDotNet.Attributes;
using Play;
using ZARQ.Worlds;

namespace Benchmarks;

/// <summary>The ways from the farm into other worlds, and home again.</summary>
[AsInPlay(launches: 3)]
public class GatewayBenchmark : WayBenchmark
{
    [Params(Location.Saurvale_Hub, Location.GrandholmCastle)]
    public Location Beyond { get; set; }

    [IterationSetup]
    public void Start() => StartInTown();

    [Benchmark]
    public void GoAndComeBack()
    {
        Travel($"to {Beyond}", Beyond);
        Run(5);
        Travel("home", Location.HolvosFarm);
    }

    [IterationCleanup]
    public void Tell() => EndGame();

    private void Travel(string way, Location to)
    {
        // SetOut's callback sets this captured flag, and the wait needs IsInTown too. A fresh flag
        // for each trip keeps the first arrival from ending the second.
        var hasArrived = false;
        Go(way, () => TownInside.SetOut(to, () => hasArrived = true), () => hasArrived && IsInTown);
    }
}
