using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Land;

/// <summary>Where one plant stands on the ground.</summary>
internal readonly record struct LandSpot(Vector3 Position, float Turn, float Size);

/// <summary>Small plants that are one mesh, about a place.</summary>
internal sealed record LandPatch(Vector3 Position, Mesh Mesh, Material Material);

/// <summary>
/// Scatters a landscape's plants: the same ones at the same places every time. Works on any thread, and makes no objects.
/// </summary>
internal sealed class LandPlanter
{
    public const float Patch = 15;

    // How far their surfaces may be off from further and further away, in metres.
    private static readonly float[] s_errors = [0.005f, 0.01f, 0.02f, 0.035f, 0.06f];

    private readonly Landscape _land;

    public LandPlanter(Landscape land)
    {
        _land = land;
        var small = new List<(LandPlants Plants, LandSpot Spot)>();
        // Each kind has chances of its own, so it doesn't matter who comes first.
        var found = new List<LandSpot>[land.Plants.Count];
        Parallel.For(0, found.Length, Landscape.Shared, i => found[i] = FindSpots(land.Plants[i], new Random(land.Seed * 31 + i)));
        foreach (var (plants, spots) in land.Plants.Zip(found))
        {
            if (Alive(plants.Model))
            {
                Large.AddRange(spots.Select(spot => (plants.Model, spot)));
            }
            else if (Alive(plants.Mesh) && Alive(plants.Material))
            {
                small.AddRange(spots.Select(spot => (plants, spot)));
            }
        }
        var thinned = small.Select(static plant => plant.Plants.Mesh!).Distinct().ToDictionary(static mesh => mesh, MeshThinner.Thin);
        // One mesh for all that grows in a patch and looks alike.
        var patches = small.GroupBy(static plant => (plant.Plants.Material!.InstanceId, (int)MathF.Floor(plant.Spot.Position.X / Patch), (int)MathF.Floor(plant.Spot.Position.Z / Patch)))
            .Select(static patch => patch.ToArray()).ToArray();
        Patches = new LandPatch[patches.Length];
        Parallel.For(0, patches.Length, Landscape.Shared, i => Patches[i] = Join(patches[i], thinned));
    }

    /// <summary>Those that are objects of their own.</summary>
    public List<(SceneObject Model, LandSpot Spot)> Large { get; } = [];

    public LandPatch[] Patches { get; }

    private List<LandSpot> FindSpots(LandPlants plants, Random random)
    {
        var spots = new List<LandSpot>();
        var reach = MathF.Min(plants.Outer, _land.Size.Length * 0.5f + Vector2.Distance(plants.Around, _land.Middle));
        var count = (int)(plants.Density * MathF.PI * (reach * reach - plants.Inner * plants.Inner) / 100);
        for (var i = 0; i < count; i++)
        {
            // Evenly over the ring.
            var distance = MathF.Sqrt(Maths.LerpUnclamped(plants.Inner * plants.Inner, reach * reach, random.NextSingle()));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var at = plants.Around + new Vector2(cos, sin) * distance;
            var (chance, turn, size) = (random.NextSingle(), random.NextSingle() * 360, Maths.Lerp(plants.Sizes.X, plants.Sizes.Y, random.NextSingle()));
            if (MathF.Abs(at.X - _land.Middle.X) > _land.Size.X * 0.49f || MathF.Abs(at.Y - _land.Middle.Y) > _land.Size.Y * 0.49f
                || chance < plants.Patches * Maths.SmoothStep(0, 1, (0.62f - Landscape.Noise(at * 0.12f, _land.Seed + 11)) * 4)
                || _land.MeadowAt(at) != plants.Meadow
                || _land.RoomAt(at) is var room && (room < plants.Room || room > plants.MostRoom)
                || (plants.Apart > 0 && spots.Exists(spot => Vector2.Distance(new Vector2(spot.Position.X, spot.Position.Z), at) < plants.Apart)))
            {
                continue;
            }
            var height = _land.HeightAt(at);
            if (height <= plants.Highest)
            {
                spots.Add(new LandSpot(new Vector3(at.X, height - 0.02f, at.Y), turn, size));
            }
        }
        return spots;
    }

    private static LandPatch Join((LandPlants Plants, LandSpot Spot)[] plants, Dictionary<Mesh, ThinnedMesh[]> thinned)
    {
        var middle = plants.Aggregate(Vector3.Zero, static (sum, plant) => sum + plant.Spot.Position) / plants.Length;
        var joiner = new MeshJoiner();
        var roots = new Vector4[plants.Sum(static plant => plant.Plants.Mesh!.Vertices.Length * plant.Plants.Mesh.Triangles.Length)];
        foreach (var (kind, spot) in plants)
        {
            var place = Matrix.Place(spot.Position - middle, Quaternion.FromEuler(0, spot.Turn, 0), Vector3.One * spot.Size);
            var first = joiner.VertexCount;
            for (var part = 0; part < kind.Mesh!.Triangles.Length; part++)
            {
                joiner.Add(kind.Mesh, part, place);
            }
            roots.AsSpan(first, joiner.VertexCount - first).Fill(new Vector4(spot.Position - middle, 1));
        }
        var mesh = joiner.ToMesh("Plants");
        mesh.SetTexCoords(1, roots);
        mesh.Detail.Set([.. s_errors.Select(error => Thin(plants, thinned, error))]);
        return new LandPatch(middle, mesh, plants[0].Plants.Material!);
    }

    // As few triangles of each plant as that allows.
    private static ThinnedMesh Thin((LandPlants Plants, LandSpot Spot)[] plants, Dictionary<Mesh, ThinnedMesh[]> thinned, float error)
    {
        var corners = new List<int>();
        var first = 0;
        foreach (var (kind, spot) in plants)
        {
            var mesh = kind.Mesh!;
            var parts = Array.FindLast(thinned[mesh], level => level.Error * spot.Size <= error)?.Triangles ?? mesh.Triangles;
            foreach (var part in parts)
            {
                foreach (var corner in part)
                {
                    corners.Add(first + corner);
                }
                first += mesh.Vertices.Length;
            }
        }
        return new ThinnedMesh([[.. corners]], error);
    }
}
