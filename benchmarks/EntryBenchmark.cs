using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Play;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>
/// The way from the title page into the town, as with a window: in slices. What counts is told at the end: the longest frames,
/// during which the loading screen would stand still (30 ms at most).
/// </summary>
[AsInPlay(launches: 3)]
public class EntryBenchmark : EngineBenchmark
{
    private readonly List<double> _frames = [];
    private Loudspeakers _loudspeakers = null!;

    [IterationSetup]
    public void Start()
    {
        _frames.Clear();
        App.Start(new AppOptions
        {
            ContentRoot = ProjectContent.Folder,
            UserFolder = Folder,
            HasWindow = false,
            Assemblies = [typeof(Roded.Types.TypeSafeEnum).Assembly, typeof(ZARQ.Worlds.World).Assembly],
            Scenes = ["Initialization"],
        });
        Loading.IsExact = false;
        _loudspeakers = new Loudspeakers();
        CodeWarmUp.Run(CodeWarmUp.Game);
        for (var i = 0; i < 600; i++)
        {
            App.RunFrame(1 / 60f);
        }
    }

    [Benchmark]
    public void Enter()
    {
        FlowManager.Instance.TriggerAction("GO_TO_GAME_SCENE");
        // Those who read the files need their time beside the frames, as in play.
        for (var after = 0; after < 60; after += IsThere() ? 1 : 0)
        {
            var start = Stopwatch.GetTimestamp();
            App.RunFrame(1 / 60f);
            var took = Stopwatch.GetElapsedTime(start);
            _frames.Add(took.TotalMilliseconds);
            if (took < TimeSpan.FromMilliseconds(16))
            {
                System.Threading.Thread.Sleep(TimeSpan.FromMilliseconds(16) - took);
            }
        }
    }

    [IterationCleanup]
    public void Tell()
    {
        Console.WriteLine($"// The longest of {_frames.Count} frames: {string.Join(", ", _frames.OrderDescending().Take(5).Select(static took => $"{took:0.0} ms"))}");
        _loudspeakers.Dispose();
        App.End();
    }

    private static bool IsThere() => !FlowManager.Instance.IsBusy && Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID == eCharacterStateID.IDLE;
}
