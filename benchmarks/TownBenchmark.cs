/*
 * Times a frame of a synthetic town in which path finding, tweens, physics and sound all have work
 * at once. The setup lays out ground, boxes, walkers, props and voices in an empty scene and runs
 * half a second of frames. Each measured frame first casts its 500 rays and then runs the app, all
 * on the same scene, which keeps moving from one call to the next.
 */
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;
using Engine.Sound;

namespace Benchmarks;

/// <summary>A busy town: 200 walkers, 500 props on their way, 2,000 colliders with 500 rays, and 32 voices, all in a frame.</summary>
[ShortRunJob]
[MemoryDiagnoser]
public class TownBenchmark : EngineBenchmark
{
    private const int Rays = 500;

    /// <summary>
    /// Shared by all rays, so that no cast needs a new array; each may overwrite the hits of the
    /// last.
    /// </summary>
    private readonly RayHit[] _hits = new RayHit[16];

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions { ContentRoot = Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true });
        // A name's position is its layer number, so Obstacles is 8 and Terrain is 9.
        Layers.SetNames(["Default", "", "IgnoreRaycast", "", "", "", "", "", "Obstacles", "Terrain"]);
        Scenes.Active = Scenes.CreateEmpty("Town");
        var ground = new SceneObject("Ground") { Layer = Layers.NumberOf("Terrain") }.AddComponent<BoxCollider>();
        (ground.Center, ground.Size) = (new Vector3(0, -0.5f, 0), new Vector3(200, 1, 200));
        for (var i = 0; i < 2000; i++)
        {
            var box = new SceneObject("Box").AddComponent<BoxCollider>();
            box.SceneObject.Layer = Layers.NumberOf("Obstacles");
            // 50 columns 4 apart and 40 rows 5 apart, which keeps the middles within 98 of the
            // centre. Box 51 is at -94 and -93.
            box.Transform.Position = new Vector3(i % 50 * 4 - 98, 0.5f, i / 50 * 5 - 98);
        }
        var surface = new SceneObject("Paths").AddComponent<PathSurface>();
        surface.Size = new Vector3(200, 10, 200);
        // Built once the ground and boxes stand, and before any walker asks for a way.
        surface.Build();
        for (var i = 0; i < 200; i++)
        {
            var walker = new SceneObject("Walker").AddComponent<PathAgent>();
            walker.Transform.Position = new Vector3(i % 20 * 8 - 80 + 2, 0, i / 20 * 15 - 70 + 2.5f);
            walker.Speed = 0.2f;
            // The same point mirrored through the centre, so the walkers must cross the whole
            // field of boxes and each other.
            walker.SetDestination(-walker.Transform.Position);
        }
        for (var i = 0; i < 500; i++)
        {
            new SceneObject("Prop").Transform.TweenPosition(new Vector3(i, 50), 0.8f).WithLoops(Tween.Endless, TweenLoop.Yoyo);
        }
        var clip = new SoundClip("Hum", new float[48000 * 2]);
        for (var i = 0; i < 32; i++)
        {
            var voice = new SceneObject("Voice").AddComponent<SoundSource>();
            (voice.Clip, voice.IsLooping, voice.SpatialBlend) = (clip, true, 1);
            voice.Play();
        }
        for (var i = 0; i < 30; i++)
        {
            App.RunFrame(1 / 60f);
        }
    }

    [Benchmark]
    public void Frame()
    {
        for (var i = 0; i < Rays; i++)
        {
            // A grid of 25 by 20 starting points at height 5. The slanted rays reach the ground
            // after about 5.3, well short of 50.
            Queries.Ray(new Ray(new Vector3(i % 25 * 8 - 98, 5, i / 25 * 9 - 90), new Vector3(0.3f, -1, 0.2f).Normalized), _hits, 50);
        }
        App.RunFrame(1 / 60f);
    }
}
