using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>
/// A frame of the town with 2,000 more things that answer a touch: round the pup, or so far away that nobody sees them.
/// They may cost 2 ms, and those far away nothing.
/// </summary>
[ShortRunJob]
[MemoryDiagnoser]
public class ThingsBenchmark : EngineBenchmark
{
    private static readonly string[] s_kinds = ["HarborVale/Spirehold/GardenSnail/GardenSnail", "Things/LetterBox", "Things/Pump", "Things/Bell", "Toys/Buoy"];

    public enum Place
    {
        None,
        Near,
        Far,
    }

    [Params(Place.None, Place.Near, Place.Far)]
    public Place Things { get; set; }

    [GlobalSetup]
    public void Start()
    {
        StartTown();
        var middle = Locator.Get<CharacterService>()!.CurrentCharacter.Transform.Position + new Vector3(Things == Place.Far ? 1000 : 0, 0, 0);
        for (var i = 0; Things != Place.None && i < 2000; i++)
        {
            var thing = Life.Instantiate(Resources.Load<SceneObject>(s_kinds[i % s_kinds.Length])!, null);
            thing.Transform.Position = middle + new Vector3(i % 45 * 4.5f - 100, 0, i / 45 * 4.5f - 100);
        }
        // Until the code is as fast as it becomes.
        for (var i = 0; i < 8000; i++)
        {
            Frame();
        }
    }

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);
}
