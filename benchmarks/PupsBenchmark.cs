/*
 * Times a frame of the game with seven pups gone, waiting or driving. The setup starts the game in
 * the Drive scene, collects the pups and switches them off if they should be gone. Frame, which
 * also does the last warm-up, gives out new destinations only when they drive.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Numbers;
using Play;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>A frame of the game's logic with all seven pups and their vehicles on a meadow, over one without them: at most 0.5 ms.</summary>
[ShortRunJob]
[MemoryDiagnoser]
public class PupsBenchmark : EngineBenchmark
{
    private IReadOnlyList<Character> _pups = [];
    private int _frame;

    public enum Doing
    {
        Gone,
        Waiting,
        Driving,
    }

    [ParamsAllValues]
    public Doing Pups { get; set; }

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions
        {
            ContentRoot = ProjectContent.Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true,
            Assemblies = ZARQ.GameAssemblies.All, Scenes = ["Initialization"], StartScene = "Drive",
        });
        // 1200 frames are 20 s of game time, in which the pups have to turn up before they are
        // counted.
        for (var i = 0; i < 1200; i++)
        {
            App.RunFrame(1 / 60f);
        }
        _pups = [.. Locator.Get<CharacterService>().Characters.Where(static pup => !pup.IsDeactivated && !pup.IsOnFoot)];
        // Any other number would make the results incomparable, so the run ends here.
        if (_pups.Count != 7)
        {
            throw new InvalidOperationException($"{_pups.Count} pups are there.");
        }
        if (Pups == Doing.Gone)
        {
            foreach (var pup in _pups)
            {
                pup.SetActiveStatus(false, false);
            }
        }
        for (var i = 0; i < 60; i++)
        {
            Frame();
        }
    }

    [Benchmark]
    public void Frame()
    {
        // One sets off every ten frames, each round its own ring.
        if (Pups == Doing.Driving && _frame++ % 10 == 0)
        {
            var pup = _pups[_frame / 10 % _pups.Count];
            var angle = _frame / 70 * 1.2f;
            pup.ManualMoveDestination = new Vector3(MathF.Cos(angle) * 12, 0, MathF.Sin(angle) * 12);
            pup.CharacterContext.SetState(eCharacterStateID.MOVING);
        }
        App.RunFrame(1 / 60f);
    }
}
