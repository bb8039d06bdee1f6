using System.Linq;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Play;
using ZARQ.GameScene;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>
/// A frame on the square of the real town, with all its areas loaded, and with three more towns as full of life beyond the
/// horizon. It should take at most 1.3 times as long: what is so far away rests.
/// </summary>
[SimpleJob(warmupCount: 3, iterationCount: 5, invocationCount: 1600)]
[MemoryDiagnoser]
public class TownSizeBenchmark
{
    private LargeTown _town = null!;

    [Params(1, 4)]
    public int Towns { get; set; }

    [GlobalSetup]
    public void Start() => _town = new LargeTown(Towns);

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);

    [GlobalCleanup]
    public void End() => _town.Dispose();

    private sealed class LargeTown : TownInside
    {
        private const float Apart = 1500;

        public LargeTown(int towns)
        {
            Start();
            var areas = Locator.Get<SandboxAreaService>();
            areas.AddLocationKeptInMemory([.. areas.AreaBoundsList.Where(static area => area.LocationID != ZARQ.Worlds.Location.GrandholmCastle).Select(static area => area.LocationID)]);
            Run(5);
            for (var i = 1; i < towns; i++)
            {
                var ground = new SceneObject("Ground") { Layer = Layers.NumberOf("Terrain") }.AddComponent<BoxCollider>();
                (ground.Center, ground.Size) = (new Vector3(60, -0.5f, -30 - Apart * i), new Vector3(400, 1, 400));
                foreach (var area in areas.AreaBoundsList.Where(static area => area.IsLoaded))
                {
                    var copy = Scenes.Load(area.SceneKey, LoadMode.Additive)!;
                    foreach (var root in copy.Roots)
                    {
                        root.Transform.Position += new Vector3(0, 0, -Apart * i);
                    }
                    // They would only go home to the first town.
                    foreach (var stray in copy.Roots.SelectMany(static root => root.GetComponentsInChildren<ZARQ.Toys.StrayToy>()).ToArray())
                    {
                        Life.DestroyNow(stray);
                    }
                    copy.Roots[0].GetComponent<SandboxAreaHandler>()!.OnSceneLoaded(static () => { }, false);
                }
            }
            // Until the code is as fast as it becomes; before, it takes more than any town.
            Run(80);
        }
    }
}
