using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using Engine.Screen;
using Engine.Sound;

namespace Benchmarks;

/// <summary>
/// A frame at one place of the town, which stands alone or among as many as it takes to make the world ten times as large.
/// What can't be seen, heard or reached from here should cost next to nothing: at most 1.2 times as much.
/// </summary>
[ShortRunJob]
[MemoryDiagnoser]
public class PlaceBenchmark : EngineBenchmark
{
    private const float Side = 60;

    private PathObstacle _gate = null!;
    private int _frame;

    [Params(1, 10)]
    public int Places { get; set; }

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions { ContentRoot = Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true });
        Layers.SetNames(["Default", "", "IgnoreRaycast", "", "", "", "", "", "Obstacles", "Terrain"]);
        Scenes.Active = Scenes.CreateEmpty("Town");
        var cube = new Mesh { Vertices = [new(-1, 0, -1), new(1, 2, -1), new(1, 0, 1)], Triangles = [[0, 1, 2]] };
        var hum = new SoundClip("Hum", new float[48000]);
        for (var i = 0; i < Places; i++)
        {
            MakePlace(new Vector3(i * Side, 0), cube, hum);
        }
        var surface = new SceneObject("Paths").AddComponent<PathSurface>();
        (surface.Center, surface.Size) = (new Vector3((Places - 1) * Side / 2, 0), new Vector3(Side * Places, 10, Side));
        surface.Build();
        for (var i = 0; i < 20; i++)
        {
            var walker = new SceneObject("Walker").AddComponent<PathAgent>();
            walker.Transform.Position = new Vector3(i - 10, 0, -25);
            walker.Speed = 0.05f;
            walker.SetDestination(new Vector3(10 - i, 0, 25));
        }
        _gate = new SceneObject("Gate").AddComponent<PathObstacle>();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.SetPose(new Vector3(0, 8, -20), Quaternion.FromEuler(20, -30, 0));
        camera.AddComponent<SoundListener>();
        for (var i = 0; i < 10; i++)
        {
            Frame();
        }
    }

    [Benchmark]
    public void Frame()
    {
        // Something moves at the far end, where there is one.
        _gate.Transform.Position = new Vector3((Places - 1) * Side + 20 + _frame++ % 10, 0, 20);
        App.RunFrame(1 / 60f);
    }

    // 400 things to see, a third of them in two levels of detail, 30 sounds, 10 signs, and walkers who stand about.
    private static void MakePlace(Vector3 middle, Mesh cube, SoundClip hum)
    {
        var place = new SceneObject("Place").Transform;
        place.Position = middle;
        var ground = new SceneObject("Ground", place) { Layer = Layers.NumberOf("Terrain") }.AddComponent<BoxCollider>();
        (ground.Center, ground.Size) = (new Vector3(0, -0.5f), new Vector3(Side, 1, Side));
        for (var i = 0; i < 400; i++)
        {
            var thing = new SceneObject("Thing", place);
            thing.Transform.LocalPosition = new Vector3(i % 20 * 3 - 28.5f, 0, i / 20 * 3 - 28.5f);
            var near = thing.AddComponent<MeshRenderer>();
            near.Mesh = cube;
            if (i % 3 == 0)
            {
                var far = thing.AddComponent<MeshRenderer>();
                far.Mesh = cube;
                thing.AddComponent<LodGroup>().Levels = [new LodLevel { ScreenHeight = 0.2f, Renderers = [near] }, new LodLevel { Renderers = [far] }];
            }
            if (i % 13 == 0)
            {
                var voice = thing.AddComponent<SoundSource>();
                (voice.Clip, voice.IsLooping, voice.SpatialBlend, voice.Rolloff, voice.MaxDistance) = (hum, true, 1, Rolloff.Linear, 30);
                voice.Play();
            }
            if (i % 40 == 0)
            {
                thing.AddComponent<PathAgent>();
                new SceneObject("Sign", thing.Transform, onCanvas: true).AddComponent<Canvas>().Mode = CanvasMode.World;
            }
        }
    }
}
