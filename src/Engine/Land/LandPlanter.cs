using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Land;

/// <summary>The place of one plant.</summary>
internal readonly record struct LandSpot(Vector3 Position, float Turn, float Size);

/// <summary>A large plant.</summary>
/// <param name="Kind">Which of the landscape's plants it is.</param>
internal readonly record struct LandTree(int Kind, LandSpot Spot);

/// <summary>Many small plants around a place, joined to one mesh.</summary>
/// <param name="Kind">The index of the landscape's plants whose material the mesh has.</param>
internal sealed record LandPatch(Vector3 Position, Mesh Mesh, int Kind);

/// <summary>
/// Scatters a landscape's plants: the same ones at the same places every time. Works on any thread, and makes no objects.
/// </summary>
internal static class LandPlanter
{
    public const float Patch = 15;

    // How far their surfaces may be off from further and further away, in metres.
    private static readonly float[] s_errors = [0.005f, 0.01f, 0.014f, 0.02f, 0.035f, 0.06f, 0.1f];

    // There are hundreds of plants in the distance, each a few pixels high.
    private const int FewestTriangles = 8;

    // Errors in the shape of a plant among hundreds are less visible than those of a single thing, by this factor.
    private const float Tolerance = 2.5f;

    /// <summary>The plants that become objects of their own.</summary>
    public static LandTree[] FindTrees(Landscape land)
        => [.. FindAll(land, static plants => Alive(plants.Model)).SelectMany(static (spots, kind) => spots.Select(spot => new LandTree(kind, spot)))];

    /// <summary>The meshes of all small plants, which are only decoration.</summary>
    public static LandPatch[] MakePatches(Landscape land)
    {
        var found = FindSmall(land);
        return JoinAll(land, found, MeshesOf(land, found).ToDictionary(static mesh => mesh, Thin));
    }

    /// <summary>Returns simpler and simpler meshes of a plant, for greater and greater distances.</summary>
    public static ThinnedMesh[] Thin(Mesh plant) => MeshThinner.Thin(plant, fewest: FewestTriangles);

    /// <summary>The places of the small plants, for each kind in the landscape.</summary>
    public static LandSpot[][] FindSmall(Landscape land) => FindAll(land, static plants => !Alive(plants.Model) && Alive(plants.Mesh) && Alive(plants.Material));

    /// <summary>The meshes of all kinds that grow anywhere.</summary>
    public static IEnumerable<Mesh> MeshesOf(Landscape land, LandSpot[][] found) => land.Plants.Where((_, i) => found[i].Length > 0).Select(static plants => plants.Mesh!).Distinct();

    // Each kind has its own random numbers, so the order doesn't matter.
    private static LandSpot[][] FindAll(Landscape land, Predicate<LandPlants> isWanted)
    {
        var found = new LandSpot[land.Plants.Count][];
        Parallel.For(0, found.Length, Landscape.Shared, i => found[i] = isWanted(land.Plants[i]) ? FindSpots(land, land.Plants[i], new Random(land.Seed * 31 + i)) : []);
        return found;
    }

    private static LandSpot[] FindSpots(Landscape land, LandPlants plants, Random random)
    {
        var spots = new List<LandSpot>();
        var reach = MathF.Min(plants.Outer, land.Size.Length * 0.5f + Vector2.Distance(plants.Around, land.Middle));
        var count = (int)(plants.Density * MathF.PI * (reach * reach - plants.Inner * plants.Inner) / 100);
        for (var i = 0; i < count; i++)
        {
            // Evenly over the ring.
            var distance = MathF.Sqrt(Maths.LerpUnclamped(plants.Inner * plants.Inner, reach * reach, random.NextSingle()));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var at = plants.Around + new Vector2(cos, sin) * distance;
            var (chance, turn, size) = (random.NextSingle(), random.NextSingle() * 360, Maths.Lerp(plants.Sizes.X, plants.Sizes.Y, random.NextSingle()));
            if (MathF.Abs(at.X - land.Middle.X) > land.Size.X * 0.49f || MathF.Abs(at.Y - land.Middle.Y) > land.Size.Y * 0.49f
                || chance < plants.Patches * Maths.SmoothStep(0, 1, (0.62f - Landscape.Noise(at * 0.12f, land.Seed + 11)) * 4)
                || land.MeadowAt(at) != plants.Meadow
                || land.RoomAt(at) is var room && (room < plants.Room || room > plants.MostRoom)
                || (plants.Apart > 0 && spots.Exists(spot => Vector2.Distance(new Vector2(spot.Position.X, spot.Position.Z), at) < plants.Apart)))
            {
                continue;
            }
            var height = land.HeightAt(at);
            if (height <= plants.Highest)
            {
                spots.Add(new LandSpot(new Vector3(at.X, height - 0.02f, at.Y), turn, size));
            }
        }
        return [.. spots];
    }

    /// <summary>Makes one mesh of all that grows in a patch and looks alike.</summary>
    public static LandPatch[] JoinAll(Landscape land, LandSpot[][] found, Dictionary<Mesh, ThinnedMesh[]> thinned)
    {
        var small = land.Plants.Zip(found).SelectMany(static kind => kind.Second.Select(spot => (Plants: kind.First, Spot: spot))).ToArray();
        var patches = small.GroupBy(static plant => (plant.Plants.Material!.InstanceId, (int)MathF.Floor(plant.Spot.Position.X / Patch), (int)MathF.Floor(plant.Spot.Position.Z / Patch)))
            .Select(static patch => patch.ToArray()).ToArray();
        var joined = new LandPatch[patches.Length];
        Parallel.For(0, patches.Length, Landscape.Shared, i => joined[i] = Join(patches[i], thinned, land.Plants.IndexOf(patches[i][0].Plants)));
        return joined;
    }

    private static LandPatch Join((LandPlants Plants, LandSpot Spot)[] plants, Dictionary<Mesh, ThinnedMesh[]> thinned, int kind)
    {
        var middle = plants.Aggregate(Vector3.Zero, static (sum, plant) => sum + plant.Spot.Position) / plants.Length;
        var joiner = new MeshJoiner();
        var roots = new Vector4[plants.Sum(static plant => plant.Plants.Mesh!.Vertices.Length * plant.Plants.Mesh.Triangles.Length)];
        foreach (var (one, spot) in plants)
        {
            var place = Matrix.Place(spot.Position - middle, Quaternion.FromEuler(0, spot.Turn, 0), Vector3.One * spot.Size);
            var first = joiner.VertexCount;
            for (var part = 0; part < one.Mesh!.Triangles.Length; part++)
            {
                joiner.Add(one.Mesh, part, place);
            }
            roots.AsSpan(first, joiner.VertexCount - first).Fill(new Vector4(spot.Position - middle, 1));
        }
        var mesh = joiner.ToMesh("Plants");
        mesh.SetTexCoords(1, roots);
        mesh.Detail.Set([.. s_errors.Select(error => Thin(plants, thinned, error))]);
        return new LandPatch(middle, Lasting.Watch(mesh), kind);
    }

    // Uses the simplest version of each plant that is exact enough.
    private static ThinnedMesh Thin((LandPlants Plants, LandSpot Spot)[] plants, Dictionary<Mesh, ThinnedMesh[]> thinned, float error)
    {
        var chosen = Array.ConvertAll(plants, plant => Array.FindLast(thinned[plant.Plants.Mesh!], level => level.Error * plant.Spot.Size <= error)?.Triangles ?? plant.Plants.Mesh!.Triangles);
        var corners = new int[chosen.Sum(static parts => parts.Sum(static part => part.Length))];
        var (first, at) = (0, 0);
        for (var i = 0; i < plants.Length; i++)
        {
            foreach (var part in chosen[i])
            {
                foreach (var corner in part)
                {
                    corners[at++] = first + corner;
                }
                first += plants[i].Plants.Mesh!.Vertices.Length;
            }
        }
        return new ThinnedMesh([corners], error / Tolerance);
    }
}
