/*
 * Times whole frames of a windowless app whose scene holds a camera and one looping scroll list.
 * The setup builds the list and its 500 entries, sets it going and runs it for a while, then
 * either leaves it moving or stops it. The benchmark itself only runs the next frame, so it goes
 * on from the state that the setup and earlier frames left.
 */
using BenchmarkDotNet.Attributes;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Play;
using Roded.Sprites;
using Roded.Types;
using Roded.UI.Scrollers;

namespace Benchmarks;

/// <summary>A frame with a list of 500 pictures that flies past, and with one that rests: 0.5 ms more at most, and no garbage.</summary>
[SimpleJob(warmupCount: 8, iterationCount: 15)]
[MemoryDiagnoser]
public class ListBenchmark : EngineBenchmark
{
    private const int Entries = 500;

    [Params(false, true)]
    public bool IsMoving { get; set; }

    [GlobalSetup]
    public void Start()
    {
        App.Start(new AppOptions { ContentRoot = ProjectContent.Folder, UserFolder = Folder, HasWindow = false, HasFixedClock = true, Assemblies = [typeof(TypeSafeEnum).Assembly] });
        Scenes.Active = Scenes.CreateEmpty("List");
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.IsOrthographic, camera.OrthographicSize, camera.Transform.Position) = (true, 384, new Vector3(0, 0, -100));
        var atlas = Resources.Load<RodedSpriteAtlasData>("Atlases/StickerAtlas")!;
        // Created inactive and switched on only after its clipping points, data and entries are in
        // place, so it doesn't become active half built.
        var list = new SceneObject("List", active: false).AddComponent<ScrollItemController>();
        (list.NbItemContainer, list.IsLoopable, list.LayerMask) = (14, true, "");
        (list.BeginClippingPoint, list.EndClippingPoint) = (new SceneObject("Begin").Transform, new SceneObject("End").Transform);
        (list.BeginClippingPoint.Position, list.EndClippingPoint.Position) = (new Vector3(-600, 0), new Vector3(600, 0));
        list.InitialScrollData = new SceneObject("Data").AddComponent<ScrollData>();
        for (var i = 0; i < Entries; i++)
        {
            var entry = new SceneObject("Entry", list.InitialScrollData.Transform).AddComponent<ScrollDataItem>();
            entry.ItemID = "Entry" + i;
            // Pictures start inactive too. The sprite index wraps round the atlas: with 40
            // sprites, entry 45 would show sprite 5.
            entry.ToBeDisplayed = new SceneObject("Picture", entry.Transform, active: false);
            entry.ToBeDisplayed.AddComponent<BoxCollider>().Size = new Vector3(110, 110, 1);
            var sprite = entry.ToBeDisplayed.AddComponent<RodedSprite>();
            (sprite.AtlasData, sprite.CurrentSprite) = (atlas, atlas.Sprites[i % atlas.SpriteCount]);
        }
        list.SceneObject.SetActive(true);
        App.RunFrame(1 / 60f);
        // Once round, so that every picture has been seen.
        list.ScrollLoop(6000, true);
        // 1000 frames of 1/60 s are about 16.7 s of game time, all spent before anything is
        // measured.
        for (var i = 0; i < 1000; i++)
        {
            App.RunFrame(1 / 60f);
        }
        // Stopped only here, so that the resting list has gone through the same scrolling as the
        // moving one.
        if (!IsMoving)
        {
            list.StopScroll();
        }
    }

    [Benchmark]
    public void Frame() => App.RunFrame(1 / 60f);
}
