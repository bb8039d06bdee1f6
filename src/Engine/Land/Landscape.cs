using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Land;

/// <summary>
/// The ground of an area, described by its features: hills, squares, paths, the sea. Heights, colours and plants follow
/// from them, so a path that is moved in the file moves everything with it.
/// </summary>
public sealed class Landscape : DataAsset
{
    // In metres.
    private const float SeamWidth = 5;

    private readonly Lazy<Task> _prepared;
    private LandFeature[]? _meadows;
    private Task<LandPainting>? _painting;
    private Task<Mesh[]>? _ground;
    private Task<Mesh>? _water;
    private Task<LandTree[]>? _trees;
    private Task<LandPatch[]>? _patches;
    private Lazy<LandFile?>? _built;

    public Landscape() => _prepared = new(() => Task.Run(() => Parallel.ForEach(Features, feature => feature.Prepare(this))));

    /// <summary>Width and depth in metres.</summary>
    [Authored]
    public Vector2 Size { get; private set; } = new(200, 200);

    /// <summary>Where the middle of the ground lies, seen from the object's place.</summary>
    [Authored]
    public Vector2 Middle { get; private set; }

    /// <summary>The corner with the smallest coordinates.</summary>
    internal Vector2 Corner => Middle - Size * 0.5f;

    /// <summary>Metres from one corner of the ground to the next.</summary>
    [Authored]
    public float Cell { get; private set; } = 1.5f;

    /// <summary>One of several that are laid one after the other along z: where it ends all look alike, and so does its water, which ends with it.</summary>
    [Authored]
    public bool IsPiece { get; private set; }

    /// <summary>Pixels of paint in a metre.</summary>
    [Authored]
    public float PaintDetail { get; private set; } = 5;

    [Authored]
    public int Seed { get; private set; } = 1;

    /// <summary>How high the small waves of open ground are.</summary>
    [Authored]
    public float Waves { get; private set; } = 0.35f;

    /// <summary>Where the sea stands; open ground must stay above it.</summary>
    [Authored]
    public float WaterLevel { get; private set; } = -0.5f;

    [Authored]
    public Color Grass { get; private set; } = new(0.61f, 0.84f, 0.42f);

    [Authored]
    public Color OtherGrass { get; private set; } = new(0.72f, 0.9f, 0.5f);

    /// <summary>In their order: each feature changes the result of those before it.</summary>
    [Authored]
    public List<LandFeature> Features { get; private set; } = [];

    private LandFeature[] Meadows => _meadows ??= [.. Features.Where(static feature => feature.HasMeadows)];

    [Authored]
    public List<LandPlants> Plants { get; private set; } = [];

    /// <summary>Options for work on several threads.</summary>
    internal static ParallelOptions Shared { get; } = new() { TaskScheduler = Reading.Workers };

    // All of these are much work: the content build has done it, or else it is done in the background once somebody wants to show the
    // ground, for all visits.

    /// <summary>Ends when all parts of the landscape have been made. Mere decoration isn't made if no pictures are drawn.</summary>
    internal Task Made => Picture.Painter is null ? Task.WhenAll(GroundMade, WaterMade, TreesMade) : Task.WhenAll(GroundMade, WaterMade, TreesMade, PatchesMade, PaintingMade);

    internal LandPainting Painting => PaintingMade.GetAwaiter().GetResult();

    internal Mesh[] Ground => GroundMade.GetAwaiter().GetResult();

    internal Mesh Water => WaterMade.GetAwaiter().GetResult();

    /// <summary>Plants that are objects of their own.</summary>
    internal LandTree[] Trees => TreesMade.GetAwaiter().GetResult();

    /// <summary>The meshes of all small plants; empty if no pictures are drawn.</summary>
    internal LandPatch[] Patches => Picture.Painter is null ? [] : PatchesMade.GetAwaiter().GetResult();

    // This is little work, and doesn't wait behind other work: code that asks for the height of the ground needs it at once.
    private Task Prepared => _prepared.Value;

    private Task<LandPainting> PaintingMade => _painting ??= Begin(nameof(Painting), LandFile.ReadPainting, () => LandPainter.Make(this));

    private Task<Mesh[]> GroundMade => _ground ??= Begin(nameof(Ground), LandFile.ReadMeshes, () => LandMesher.MakeGround(this));

    private Task<Mesh> WaterMade => _water ??= Begin(nameof(Water), static file => LandFile.ReadMeshes(file)[0], () => LandMesher.MakeWater(this));

    private Task<LandTree[]> TreesMade => _trees ??= Begin(nameof(Trees), static file => file.ReadList<LandTree>(), () => LandPlanter.FindTrees(this));

    private Task<LandPatch[]> PatchesMade => _patches ??= Begin(nameof(Patches), file => LandFile.ReadPatches(file, this), () => LandPlanter.MakePatches(this));

    private Task<T> Begin<T>(string what, Func<BinaryReader, T> read, Func<T> make) where T : class
    {
        var built = _built ??= new Lazy<LandFile?>(() => LandFile.Of(this));
        // With pictures the heights are prepared first, so that code that asks for one needn't wait. Otherwise they may not be needed at all.
        return Picture.Painter is null ? Task.Factory.StartNew(Get, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Reading.Workers) : Prepared.ContinueWith(_ => Get(), Reading.Workers);

        T Get() => Lasting.Get(Resources.PathOf(this), what, () => IfAlive(built.Value?.Read(what, read)) ?? Make());

        T Make()
        {
            WaitUntilPrepared();
            return make();
        }
    }

    public float HeightAt(Vector2 at)
    {
        WaitUntilPrepared();
        var height = ((Noise(at * 0.045f, Seed) - 0.35f) * 2.2f * Waves + (Noise(at * 0.16f, Seed + 7) - 0.5f) * 0.5f * Waves) * Character(at);
        foreach (var feature in Features)
        {
            height = feature.Shape(at, height);
        }
        return height;
    }

    internal Color GrassAt(Vector2 at)
    {
        var patches = Maths.SmoothStep(0, 1, (Noise(at * 0.07f, Seed + 1) * 0.75f + Noise(at * 0.31f, Seed + 2) * 0.25f - 0.3f) * 2.5f) * Character(at);
        var grass = Color.Lerp(Grass, OtherGrass, patches);
        WaitUntilPrepared();
        if (Meadows.Length > 0)
        {
            var wobble = Noise(at * 0.23f, Seed + 5) * 0.7f + Noise(at * 0.8f, Seed + 6) * 0.3f;
            foreach (var meadow in Meadows)
            {
                grass = meadow.GrassAt(at, grass, patches, wobble);
            }
        }
        return grass;
    }

    /// <summary>The name of the meadow at a place; null for the usual one.</summary>
    internal string? MeadowAt(Vector2 at)
    {
        WaitUntilPrepared();
        for (var i = Meadows.Length - 1; i >= 0; i--)
        {
            if (Meadows[i].MeadowAt(at) is { } name)
            {
                return name;
            }
        }
        return null;
    }

    /// <summary>The features that may paint within a distance of a place.</summary>
    internal LandFeature[] FindPainters(Vector2 around, float reach)
    {
        WaitUntilPrepared();
        return [.. Features.Where(feature => feature.MayPaint(around, reach))];
    }

    /// <param name="painters">All features that may paint here.</param>
    internal GroundPaint PaintAt(Vector2 at, LandFeature[] painters)
    {
        // Where nothing covers it the meadow is seen, which has a picture of its own.
        var ground = new GroundPaint(Grass);
        if (painters.Length == 0)
        {
            return ground;
        }
        // Edges that somebody drew by hand, not with a ruler.
        var wobble = ((Noise(at * 0.6f, Seed + 3) - 0.5f) * 0.5f + (Noise(at * 1.9f, Seed + 4) - 0.5f) * 0.18f) * Character(at);
        foreach (var feature in painters)
        {
            feature.Paint(at, ref ground, wobble);
        }
        return ground;
    }

    /// <summary>How far it is to the nearest path, square or shore; less than 0 on one.</summary>
    public float RoomAt(Vector2 at)
    {
        WaitUntilPrepared();
        var room = float.PositiveInfinity;
        foreach (var feature in Features)
        {
            room = MathF.Min(room, feature.Room(at));
        }
        return room;
    }

    // How much it may differ from the pieces before and after it.
    private float Character(Vector2 at) => IsPiece ? Maths.SmoothStep(0, 1, (Size.Y * 0.5f - MathF.Abs(at.Y - Middle.Y)) / SeamWidth) : 1;

    private void WaitUntilPrepared()
    {
        if (!Prepared.IsCompleted)
        {
            Prepared.GetAwaiter().GetResult();
        }
    }

    /// <summary>Soft unevenness from 0 to 1, the same for the same seed.</summary>
    internal static float Noise(Vector2 at, int seed)
    {
        int x = (int)MathF.Floor(at.X), y = (int)MathF.Floor(at.Y);
        float u = at.X - x, v = at.Y - y;
        (u, v) = (u * u * (3 - 2 * u), v * v * (3 - 2 * v));
        return Maths.LerpUnclamped(
            Maths.LerpUnclamped(Dot(x, y, seed), Dot(x + 1, y, seed), u),
            Maths.LerpUnclamped(Dot(x, y + 1, seed), Dot(x + 1, y + 1, seed), u), v);
    }

    private static float Dot(int x, int y, int seed)
    {
        var mixed = unchecked((uint)(x * 374761393 + y * 668265263 + seed * 974711));
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        return ((mixed ^ mixed >> 16) & 0xffff) / 65535f;
    }
}

/// <summary>A kind of plant that is scattered by rules.</summary>
public sealed class LandPlants
{
    /// <summary>Small ones are planted as a mesh, many in one.</summary>
    public Mesh? Mesh;

    /// <summary>Large ones are objects of their own, such as trees.</summary>
    public SceneObject? Model;

    /// <summary>The material of the mesh.</summary>
    public Material? Material;

    /// <summary>How many on a field of ten by ten metres.</summary>
    public float Density = 1;

    /// <summary>The plants grow between these two distances from a place.</summary>
    public Vector2 Around;
    public float Inner;
    public float Outer = 1000;

    /// <summary>The smallest distance to paths, squares and the shore.</summary>
    public float Room = 0.5f;

    /// <summary>The largest distance to them, for plants along paths.</summary>
    public float MostRoom = float.PositiveInfinity;

    /// <summary>The name of the meadow on which they grow; none for the one that all of the land has.</summary>
    public string? Meadow;

    /// <summary>The greatest height of the ground, for instance for shells by the sea.</summary>
    public float Highest = float.PositiveInfinity;

    /// <summary>The smallest distance between two plants.</summary>
    public float Apart;

    /// <summary>How much they crowd together: 0 for evenly, 1 for thick patches.</summary>
    public float Patches;

    public Vector2 Sizes = new(0.8f, 1.2f);
}
