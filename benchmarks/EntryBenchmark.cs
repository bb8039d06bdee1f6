using BenchmarkDotNet.Attributes;
using Roded.Flow;

namespace Benchmarks;

/// <summary>The way from the title page into the town.</summary>
[AsInPlay(launches: 3)]
public class EntryBenchmark : WayBenchmark
{
    [IterationSetup]
    public void Start() => StartGame();

    [Benchmark]
    public void Enter() => Go("into the town", static () => FlowManager.Instance.TriggerAction("GO_TO_GAME_SCENE"), static () => IsInTown);

    [IterationCleanup]
    public void Tell() => EndGame();
}
