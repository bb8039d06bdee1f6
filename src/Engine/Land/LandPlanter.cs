using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Land;

/// <summary>Scatters a landscape's plants: the same ones at the same places every time.</summary>
internal sealed class LandPlanter(Landscape land, Transform parent)
{
    private const float Patch = 45;

    private readonly record struct Spot(Vector3 Position, float Turn, float Size);

    public void Plant()
    {
        var small = new List<(LandPlants Plants, Spot Spot)>();
        for (var i = 0; i < land.Plants.Count; i++)
        {
            var plants = land.Plants[i];
            var spots = FindSpots(plants, new Random(land.Seed * 31 + i));
            if (Alive(plants.Model))
            {
                foreach (var spot in spots)
                {
                    var plant = Instantiate(plants.Model, parent);
                    plant.Transform.SetLocalPose(spot.Position, Quaternion.FromEuler(0, spot.Turn, 0));
                    plant.Transform.LocalScale = Vector3.One * spot.Size;
                }
            }
            else if (Alive(plants.Mesh) && Alive(plants.Material))
            {
                small.AddRange(spots.Select(spot => (plants, spot)));
            }
        }
        // One mesh for all that grows in a patch and looks alike.
        foreach (var patch in small.GroupBy(static plant => (plant.Plants.Material!.InstanceId, (int)MathF.Floor(plant.Spot.Position.X / Patch), (int)MathF.Floor(plant.Spot.Position.Z / Patch))))
        {
            AddPatch([.. patch]);
        }
    }

    private List<Spot> FindSpots(LandPlants plants, Random random)
    {
        var spots = new List<Spot>();
        var reach = MathF.Min(plants.Outer, land.Size.Length * 0.5f);
        var count = (int)(plants.Density * MathF.PI * (reach * reach - plants.Inner * plants.Inner) / 100);
        for (var i = 0; i < count; i++)
        {
            // Evenly over the ring.
            var distance = MathF.Sqrt(Maths.LerpUnclamped(plants.Inner * plants.Inner, reach * reach, random.NextSingle()));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var at = plants.Around + new Vector2(cos, sin) * distance;
            var (chance, turn, size) = (random.NextSingle(), random.NextSingle() * 360, Maths.Lerp(plants.Sizes.X, plants.Sizes.Y, random.NextSingle()));
            if (MathF.Abs(at.X) > land.Size.X * 0.49f || MathF.Abs(at.Y) > land.Size.Y * 0.49f
                || chance < plants.Patches * Maths.SmoothStep(0, 1, (0.62f - Landscape.Noise(at * 0.12f, land.Seed + 11)) * 4)
                || land.RoomAt(at) < plants.Room
                || (plants.Apart > 0 && spots.Exists(spot => Vector2.Distance(new Vector2(spot.Position.X, spot.Position.Z), at) < plants.Apart)))
            {
                continue;
            }
            spots.Add(new Spot(new Vector3(at.X, land.HeightAt(at) - 0.02f, at.Y), turn, size));
        }
        return spots;
    }

    // Left out where it is far away.
    private void AddPatch((LandPlants Plants, Spot Spot)[] plants)
    {
        var middle = plants.Aggregate(Vector3.Zero, static (sum, plant) => sum + plant.Spot.Position) / plants.Length;
        var joiner = new MeshJoiner();
        foreach (var (kind, spot) in plants)
        {
            var place = Matrix.Place(spot.Position - middle, Quaternion.FromEuler(0, spot.Turn, 0), Vector3.One * spot.Size);
            for (var part = 0; part < kind.Mesh!.Triangles.Length; part++)
            {
                joiner.Add(kind.Mesh, part, place);
            }
        }
        var patch = new SceneObject("Plants");
        patch.Transform.SetParent(parent, keepWorldPose: false);
        patch.Transform.LocalPosition = middle;
        var renderer = patch.AddComponent<MeshRenderer>();
        renderer.Mesh = joiner.ToMesh("Plants");
        renderer.SharedMaterials.Add(plants[0].Plants.Material!);
        renderer.CastsShadows = false;
        var group = patch.AddComponent<LodGroup>();
        group.Size = Patch;
        group.Levels = [new LodLevel { ScreenHeight = 0.35f, Renderers = [renderer] }];
    }
}
