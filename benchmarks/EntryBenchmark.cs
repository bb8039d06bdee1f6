using BenchmarkDotNet.Attributes;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>The way from the title page into the town.</summary>
[AsInPlay(launches: 3)]
public class EntryBenchmark : WayBenchmark
{
    /// <summary>A pup stands there, and nothing else comes.</summary>
    public static bool IsInTown => !FlowManager.Instance.IsBusy && Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID == eCharacterStateID.IDLE;

    [IterationSetup]
    public void Start() => StartGame();

    [Benchmark]
    public void Enter() => Go("into the town", static () => FlowManager.Instance.TriggerAction("GO_TO_GAME_SCENE"), static () => IsInTown);

    [IterationCleanup]
    public void Tell() => EndGame();
}
