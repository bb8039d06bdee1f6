using System.IO;
using System.Linq;
using System.Text;
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace Benchmarks;

/// <summary>What the world itself costs: a frame with and without ten thousand turning things, and a scene on its way in.</summary>
[ShortRunJob]
[MemoryDiagnoser]
public class WorldBenchmark : EngineBenchmark
{
    [Params(0, 10_000)]
    public int Things { get; set; }

    public sealed class Turning : SceneComponent
    {
        private static readonly Quaternion s_step = Quaternion.FromEuler(0, 1, 0);

        protected internal override void OnFrame() => Transform.LocalRotation *= s_step;
    }

    [GlobalSetup]
    public void Start()
    {
        WriteScene();
        App.Start(new AppOptions { ContentRoot = Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true, Assemblies = [typeof(WorldBenchmark).Assembly] });
        Scenes.Active = Scenes.CreateEmpty("Town");
        for (var i = 0; i < Things; i++)
        {
            new SceneObject("Thing").AddComponent<Turning>();
        }
        App.RunFrame(1 / 60f);
    }

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);

    /// <summary>2,000 objects with 8,000 components, read from their file each time.</summary>
    [Benchmark]
    public void LoadScene()
    {
        Engine.Assets.Resources.Reset();
        var scene = Scenes.Load("Large", LoadMode.Additive)!;
        foreach (var root in scene.Roots.ToArray())
        {
            Life.DestroyNow(root);
        }
        Scenes.UnloadAsync(scene);
        App.RunFrame(1 / 60f);
    }

    private void WriteScene()
    {
        var text = new StringBuilder("{ \"objects\": [");
        for (var i = 0; i < 2000; i++)
        {
            text.Append(i > 0 ? "," : "").Append("{ \"name\": \"Thing").Append(i).Append("\", \"at\": [1, 2, ").Append(i)
                .Append("], \"components\": [{ \"type\": \"BoxCollider\", \"Size\": [1, 2, 1] }, { \"type\": \"SphereCollider\", \"Radius\": 2 }, { \"type\": \"SoundSource\", \"Volume\": 0.5 }, \"Turning\"] }");
        }
        File.WriteAllText(Path.Combine(Folder, "Large.scene.json"), text.Append("] }").ToString());
    }
}
