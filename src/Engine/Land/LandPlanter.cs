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
    private const float Patch = 25;

    private readonly record struct Spot(Vector3 Position, float Turn, float Size);

    public void Plant()
    {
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
            else if (Alive(plants.Mesh))
            {
                foreach (var patch in spots.GroupBy(static spot => ((int)MathF.Floor(spot.Position.X / Patch), (int)MathF.Floor(spot.Position.Z / Patch))))
                {
                    AddPatch(plants, plants.Mesh, [.. patch]);
                }
            }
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

    // One mesh for all plants of a patch, which is left out where it is far away.
    private void AddPatch(LandPlants plants, Mesh plant, Spot[] spots)
    {
        var middle = spots.Aggregate(Vector3.Zero, static (sum, spot) => sum + spot.Position) / spots.Length;
        var count = plant.Vertices.Length;
        var mesh = new Mesh
        {
            Name = plant.Name,
            Vertices = new Vector3[count * spots.Length],
            Normals = new Vector3[count * spots.Length],
            Colors = new Color32[count * spots.Length],
            Triangles = [.. plant.Triangles.Select(part => new int[part.Length * spots.Length])],
        };
        for (var i = 0; i < spots.Length; i++)
        {
            var turn = Quaternion.FromEuler(0, spots[i].Turn, 0);
            for (var vertex = 0; vertex < count; vertex++)
            {
                mesh.Vertices[i * count + vertex] = spots[i].Position - middle + turn * plant.Vertices[vertex] * spots[i].Size;
                mesh.Normals[i * count + vertex] = turn * plant.Normals[vertex];
                mesh.Colors[i * count + vertex] = plant.Colors.Length > 0 ? plant.Colors[vertex] : Color.White;
            }
            for (var part = 0; part < plant.Triangles.Length; part++)
            {
                var triangles = plant.Triangles[part];
                for (var corner = 0; corner < triangles.Length; corner++)
                {
                    mesh.Triangles[part][i * triangles.Length + corner] = triangles[corner] + i * count;
                }
            }
        }
        var patch = new SceneObject(plant.Name);
        patch.Transform.SetParent(parent, keepWorldPose: false);
        patch.Transform.LocalPosition = middle;
        var renderer = patch.AddComponent<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterials.AddRange(plants.Materials);
        renderer.CastsShadows = false;
        var group = patch.AddComponent<LodGroup>();
        group.Size = Patch;
        group.Levels = [new LodLevel { ScreenHeight = 0.35f, Renderers = [renderer] }];
    }
}
