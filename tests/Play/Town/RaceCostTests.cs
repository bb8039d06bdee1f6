using System;
using System.Collections.Generic;
using System.Diagnostics;
using Engine;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace Play;

/// <summary>The memory and time that a race takes.</summary>
[Collection(Collection)]
public sealed class RaceCostTests : TownInside
{
    private readonly List<long> _allocated = [];
    private readonly List<double> _milliseconds = [];

    private static WorldObject Race => WorldObjectService.GetFirstWorldObjectWithTag(eWorldObjectTag.STADIUM_RACE);

    private static string State => Race.Context.CurrentMachineState.StateId;

    [Fact]
    public void Ten_races_take_no_more_memory_than_the_first_and_driving_takes_none() => OwnProcess.Run(typeof(RaceCostTests), () =>
    {
        Start();
        Assert.True(TravelTo(Location.Brumbo_Hub) && TravelTo(Location.Brumbo_Stadium));
        // New code is slow until it has run for a while.
        Run(90);
        for (var i = 0; i < 600; i++)
        {
            Frames(isMeasured: true);
        }
        var quiet = QuickFrame();
        _allocated.Clear();
        _milliseconds.Clear();
        var memory = new KeptMemory();
        Race.Context.SetState("Gathers");
        for (var race = 0; race < 10; race++)
        {
            for (var i = 0; i < 6000 && !State.StartsWith("Chooses", StringComparison.Ordinal); i++)
            {
                Frames(State == "Runs" && race > 0);
                if (i % 30 == 0)
                {
                    Pup.GetCharacterController<CharacterRaceController>().CurrentRaceInputHandler?.TriggerAccelerate();
                }
            }
            Assert.StartsWith("Chooses", State);
            memory.AddRound();
            Race.GetController<WorldObjectRacingController>().OnRaceRestart();
        }
        _allocated.Sort();
        memory.AssertLevelsOff();
        // No more than the town itself takes when nothing happens.
        Assert.InRange(_allocated[_allocated.Count / 2], 0, 500);
        Assert.InRange(QuickFrame(), 0, 3 * quiet);
    });

    // On a busy machine many frames are interrupted, but not all.
    private double QuickFrame()
    {
        _milliseconds.Sort();
        return _milliseconds[_milliseconds.Count / 10];
    }

    private void Frames(bool isMeasured)
    {
        var (before, began) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        App.RunFrame(Frame);
        if (isMeasured)
        {
            _milliseconds.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
            _allocated.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }
}
