using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine;
using Engine.Assets;
using Engine.Screen.Letters;
using Play;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>
/// A way from one place to another, as with a window: in slices. What counts is told at the end: the longest frames, during
/// which the loading screen would stand still (30 ms at most), by the time that the game itself has worked.
/// </summary>
public abstract class WayBenchmark : EngineBenchmark
{
    private readonly List<(string Way, double Worked, double OnClock, double Collected)> _frames = [];
    private Loudspeakers _loudspeakers = null!;

    /// <summary>A pup stands there, and nothing else comes.</summary>
    protected static bool IsInTown => !FlowManager.Instance.IsBusy && Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID == eCharacterStateID.IDLE;

    protected void StartGame()
    {
        _frames.Clear();
        App.Start(new AppOptions
        {
            ContentRoot = ProjectContent.Folder,
            UserFolder = Folder,
            HasWindow = false,
            Assemblies = ZARQ.GameAssemblies.All,
            Scenes = ["Initialization"],
        });
        Loading.IsExact = false;
        _loudspeakers = new Loudspeakers();
        CodeWarmUp.Run(CodeWarmUp.Game);
        LetterAtlas.Prepare();
        Run(10);
    }

    protected void StartInTown()
    {
        StartGame();
        FlowManager.Instance.TriggerAction("GO_TO_GAME_SCENE");
        while (!IsInTown)
        {
            Run(1);
        }
        Run(10);
    }

    /// <summary>Frames that nobody counts.</summary>
    protected static void Run(float seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            App.RunFrame(1 / 60f);
        }
    }

    /// <summary>Until one has been there for a second.</summary>
    protected void Go(string way, Action begin, Func<bool> isThere)
    {
        begin();
        // Those who read the files need their time beside the frames, as in play.
        for (var after = 0; after < 60; after += isThere() ? 1 : 0)
        {
            var (start, worked, collected) = (Stopwatch.GetTimestamp(), ThreadTime.Worked, GC.GetTotalPauseDuration());
            App.RunFrame(1 / 60f);
            var took = Stopwatch.GetElapsedTime(start);
            _frames.Add((way, (ThreadTime.Worked - worked).TotalMilliseconds, took.TotalMilliseconds, (GC.GetTotalPauseDuration() - collected).TotalMilliseconds));
            if (took < TimeSpan.FromMilliseconds(16))
            {
                Thread.Sleep(TimeSpan.FromMilliseconds(16) - took);
            }
        }
    }

    protected void EndGame()
    {
        foreach (var way in _frames.GroupBy(static frame => frame.Way))
        {
            Console.WriteLine($"// {way.Key}: the longest of {way.Count()} frames: {string.Join(", ", way.OrderByDescending(static frame => frame.Worked).Take(5).Select(static frame => $"{frame.Worked:0.0} ms ({frame.OnClock:0.0} on the clock, {frame.Collected:0.0} of them collecting garbage)"))}");
        }
        _loudspeakers.Dispose();
        App.End();
    }
}
