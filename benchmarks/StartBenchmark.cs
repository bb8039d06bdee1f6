using System;
using System.Diagnostics;
using System.Threading;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Play;

namespace Benchmarks;

/// <summary>
/// How long a child waits: from the start of the program to the title page, and from there into the yard. The game runs at
/// the speed of the world outside, but draws nothing, and the picture before the title is touched at once.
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
        // No finger is there in the same frame as the picture.
        _game.Run(0.05f);
        _game.Tap("Splash");
        WaitUntil("active", "LandingPage");
        WaitUntil("field", "FlowManager", "FlowManager.IsBusy", "=", "false");
    }

    [IterationSetup(Target = nameof(ToTown))]
    public void GoToTitle() => ToTitle();

    [Benchmark]
    public void ToTown()
    {
        _game.Tap("Play");
        WaitUntil("active", "Town");
        WaitUntil("not", "active", "BoneSwipeLoadingScreen(Clone)/Visual");
    }

    [IterationCleanup]
    public void End() => _game.Dispose();

    private void WaitUntil(params string[] condition)
    {
        const double Frame = 1 / 60.0;
        var watch = Stopwatch.StartNew();
        for (var next = Frame; _game.Tell(["is", .. condition])[0] != "yes"; next = Math.Max(next, watch.Elapsed.TotalSeconds) + Frame)
        {
            _game.Run((float)Frame);
            if (next - watch.Elapsed.TotalSeconds is > 0 and var early)
            {
                Thread.Sleep(TimeSpan.FromSeconds(early));
            }
        }
    }
}
