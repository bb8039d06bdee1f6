using System;
using System.Diagnostics;
using System.Threading;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Play;

namespace Benchmarks;

/// <summary>
/// How long a child waits: from the start of the program to the title page, and from there into the yard. The game runs at
/// the speed of the world outside, but draws nothing, and the picture before the title is touched as soon as it takes a touch.
/// </summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 1, iterationCount: 10)]
public class StartBenchmark
{
    private Player _game = null!;

    [Benchmark]
    public void ToTitle()
    {
        _game = Player.StartAlone("--content", ProjectContent.Folder);
        WaitUntil("active", "Splash");
        WaitForTouches();
        _game.Tap("Splash");
        WaitUntil("active", "LandingPage");
        WaitUntil("field", "FlowManager", "FlowManager.IsBusy", "=", "false");
    }

    [IterationSetup(Target = nameof(ToTown))]
    public void GoToTitle()
    {
        ToTitle();
        WaitForTouches();
    }

    [Benchmark]
    public void ToTown()
    {
        _game.Tap("Play");
        WaitUntil("active", "Town");
        WaitUntil("not", "active", "BoneSwipeLoadingScreen(Clone)/Visual");
    }

    [IterationCleanup]
    public void End() => _game.Dispose();

    /// <summary>A new screen takes no touch at first.</summary>
    private void WaitForTouches()
    {
        WaitUntil("field", "FlowManager", "FlowManager.IsBusy", "=", "false");
        PlayUntil(seconds => seconds > 0.4);
    }

    private void WaitUntil(params string[] condition) => PlayUntil(_ => _game.Tell(["is", .. condition])[0] == "yes");

    private void PlayUntil(Func<double, bool> isDone)
    {
        const double Frame = 1 / 60.0;
        var watch = Stopwatch.StartNew();
        for (var next = Frame; !isDone(watch.Elapsed.TotalSeconds); next = Math.Max(next, watch.Elapsed.TotalSeconds) + Frame)
        {
            _game.Run((float)Frame);
            if (next - watch.Elapsed.TotalSeconds is > 0 and var early)
            {
                Thread.Sleep(TimeSpan.FromSeconds(early));
            }
        }
    }
}
