/*
 * Times the way from the town into one minigame and back again, with a start in town before each
 * iteration. Each leg gives Go an action that sets out and a condition that tells when it is over.
 */
using BenchmarkDotNet.Attributes;
using Engine.Assets;
using Roded.Flow;
using ZARQ.Minigames;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace Benchmarks;

/// <summary>The ways from the town into each minigame, and home again.</summary>
[AsInPlay(launches: 3)]
public class MinigameBenchmark : WayBenchmark
{
    [Params("Minigames/River/TreatsAhoy", "Minigames/Cows/HideAndMoo", "Minigames/Hens/HensOnHoliday", "Minigames/Whales/WhalePicture")]
    public string Mission { get; set; } = "";

    [IterationSetup]
    public void Start() => StartInTown();

    [Benchmark]
    public void GoAndComeBack()
    {
        // A minigame view alone is not enough: the flow must also have stopped being busy.
        Go("into the game", () => HeroModeService.StartMission(Resources.Load<HeroMissionData>(Mission), "Benchmark"), static () => !FlowManager.Instance.IsBusy && FlowManager.Instance.CurrentView is MinigameView);
        Run(5);
        // Both halves are needed, as the minigame view must be gone and the town be there again.
        Go("home", static () => Locator.Get<LoadingScreenService>().ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, null, "GO_TO_GAME_SCENE"), static () => FlowManager.Instance.CurrentView is not MinigameView && IsInTown);
    }

    [IterationCleanup]
    public void Tell() => EndGame();
}
