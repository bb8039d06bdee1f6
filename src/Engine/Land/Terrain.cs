using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Engine.Land;

/// <summary>Makes the ground of a landscape: what one walks on, the water, and what grows.</summary>
public sealed class Terrain : SceneComponent
{
    private const int ChunkCells = 50;

    // Deep water beyond the ground reaches to where the haze hides everything.
    private const float Horizon = 700;

    [Authored]
    public Landscape? Landscape { get; set; }

    /// <summary>Painted by the landscape.</summary>
    [Authored]
    public Material? Ground { get; set; }

    /// <summary>None for land without a sea.</summary>
    [Authored]
    public Material? Water { get; set; }

    /// <summary>The height of the ground in the world, without asking colliders.</summary>
    public float HeightAt(Vector3 position)
    {
        var local = Transform.ToLocal(position);
        return Alive(Landscape) ? Transform.ToWorld(new Vector3(local.X, Landscape.HeightAt(new Vector2(local.X, local.Z)), local.Z)).Y : 0;
    }

    protected internal override void OnCreated()
    {
        if (!Alive(Landscape))
        {
            EngineLog.Warning("A terrain has no landscape.", this);
            return;
        }
        var land = Landscape;
        var columns = (int)MathF.Ceiling(land.Size.X / land.Cell);
        var rows = (int)MathF.Ceiling(land.Size.Y / land.Cell);
        var heights = new float[(columns + 3) * (rows + 3)];
        Parallel.For(0, rows + 3, row =>
        {
            for (var column = 0; column < columns + 3; column++)
            {
                heights[row * (columns + 3) + column] = land.HeightAt(PlaceOf(land, column - 1, row - 1));
            }
        });
        var ground = Alive(Ground) ? Ground.Copy() : null;
        if (Alive(ground))
        {
            ground.SetTexture("_Paint", land.Painting);
        }
        for (var row = 0; row < rows; row += ChunkCells)
        {
            for (var column = 0; column < columns; column += ChunkCells)
            {
                AddGround(land, heights, columns + 3, (column, row, Math.Min(column + ChunkCells, columns), Math.Min(row + ChunkCells, rows)), ground);
            }
        }
        if (Alive(Water))
        {
            AddWater(land, Water);
        }
        new LandPlanter(land, Transform).Plant();
    }

    private static Vector2 PlaceOf(Landscape land, int column, int row) => new Vector2(column, row) * land.Cell - land.Size * 0.5f;

    private void AddGround(Landscape land, float[] heights, int stride, (int Left, int Back, int Right, int Front) part, Material? material)
    {
        int width = part.Right - part.Left + 1, depth = part.Front - part.Back + 1;
        var mesh = new Mesh { Name = "Ground", Vertices = new Vector3[width * depth], Normals = new Vector3[width * depth] };
        var places = new Vector4[width * depth];
        for (var row = 0; row < depth; row++)
        {
            for (var column = 0; column < width; column++)
            {
                var (i, at) = (row * width + column, (row + part.Back + 1) * stride + column + part.Left + 1);
                var place = PlaceOf(land, column + part.Left, row + part.Back);
                mesh.Vertices[i] = new Vector3(place.X, heights[at], place.Y);
                mesh.Normals[i] = new Vector3(heights[at - 1] - heights[at + 1], 2 * land.Cell, heights[at - stride] - heights[at + stride]).Normalized;
                places[i] = new Vector4(place.X / land.Size.X + 0.5f, place.Y / land.Size.Y + 0.5f, 0, 0);
            }
        }
        mesh.SetTexCoords(0, places);
        mesh.Triangles = [Weave(width, depth)];
        var chunk = AddChild("Ground", mesh, material);
        chunk.Layer = Layers.NumberOf("Terrain");
        chunk.AddComponent<MeshCollider>().Mesh = mesh;
    }

    private SceneObject AddChild(string name, Mesh mesh, Material? material)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(Transform, keepWorldPose: false);
        if (Alive(material))
        {
            var renderer = child.AddComponent<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.SharedMaterials.Add(material);
            renderer.CastsShadows = false;
        }
        return child;
    }

    // Two triangles for each cell of a grid of points, seen from above.
    private static int[] Weave(int width, int depth)
    {
        var triangles = new List<int>((width - 1) * (depth - 1) * 6);
        for (var row = 0; row < depth - 1; row++)
        {
            for (var column = 0; column < width - 1; column++)
            {
                var a = row * width + column;
                triangles.AddRange([a, a + width, a + width + 1, a, a + width + 1, a + 1]);
            }
        }
        return [.. triangles];
    }

    private void AddWater(Landscape land, Material material)
    {
        const float cell = 3;
        const int around = 2;
        int width = (int)(land.Size.X / cell) + 1 + 2 * around, depth = (int)(land.Size.Y / cell) + 1 + 2 * around;
        var mesh = new Mesh { Name = "Water", Vertices = new Vector3[width * depth], Normals = new Vector3[width * depth], Colors = new Color32[width * depth] };
        Parallel.For(0, depth, row =>
        {
            for (var column = 0; column < width; column++)
            {
                var place = new Vector2(column - around, row - around) * cell - land.Size * 0.5f;
                // No ground is left there, and the outermost ring is drawn out to the horizon.
                var isOutside = column < around || row < around || column >= width - around || row >= depth - around;
                var depthHere = land.WaterLevel - land.HeightAt(place);
                var i = row * width + column;
                mesh.Vertices[i] = new Vector3(Stretch(place.X, column, width), land.WaterLevel, Stretch(place.Y, row, depth));
                mesh.Normals[i] = Vector3.Up;
                mesh.Colors[i] = new Color(isOutside ? 0 : Maths.Clamp01(1 - depthHere / 2.2f), 0, 0);
            }
        });
        // Nothing under high ground.
        var triangles = new List<int>();
        var woven = Weave(width, depth);
        for (var i = 0; i < woven.Length; i += 3)
        {
            if (mesh.Colors[woven[i]].R < 255 || mesh.Colors[woven[i + 1]].R < 255 || mesh.Colors[woven[i + 2]].R < 255)
            {
                triangles.AddRange([woven[i], woven[i + 1], woven[i + 2]]);
            }
        }
        mesh.Triangles = [[.. triangles]];
        AddChild("Water", mesh, material).Layer = Layers.NumberOf("Water");
    }

    private static float Stretch(float place, int index, int count) => index == 0 ? -Horizon : index == count - 1 ? Horizon : place;
}
