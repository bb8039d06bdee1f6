using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Tests.Drawing;

public sealed class CoverTests : EngineTest
{
    // A hilly piece of ground, 40 m wide, with a picture that lies on it as a map does, or is drawn out to the east.
    private static Mesh Ground(bool isMap = true)
    {
        const int side = 41;
        var (vertices, coordinates, corners) = (new Vector3[side * side], new Vector4[side * side], new List<int>());
        for (var i = 0; i < vertices.Length; i++)
        {
            var (x, z) = (i % side, i / side);
            vertices[i] = new Vector3(x, x is > 10 and < 14 && z is > 10 and < 14 ? 1 : 0, z);
            var part = x / (side - 1f);
            coordinates[i] = new Vector4(isMap ? part : part * part, z / (side - 1f), 0, 0);
            if (x < side - 1 && z < side - 1)
            {
                corners.AddRange([i, i + side, i + side + 1, i, i + side + 1, i + 1]);
            }
        }
        var mesh = new Mesh { Vertices = vertices, Triangles = [[.. corners]] };
        mesh.SetTexCoords(0, coordinates);
        return mesh;
    }

    // A wall, 6 m wide, 10 m before the eye.
    [Theory]
    [InlineData(0, 20, "", 0, true)]
    [InlineData(0, 5, "", 0, false)]
    [InlineData(0, 10, "", 0, false)]
    [InlineData(6.5f, 20, "", 0, false)]
    [InlineData(6.5f, 60, "", 0, true)]
    [InlineData(0, 20, "", 180, false)]
    [InlineData(0, 20, "blend Alpha", 0, false)]
    public void WhatStandsWhollyBehindAWallIsHidden(float x, float z, string look, float turn, bool isHidden)
    {
        Write("Shaders/Wall.shader", $"{look}\nsurface:\nvoid surface(inout Surface s) {{ }}");
        var camera = Make<Camera>();
        var wall = Make<MeshRenderer>();
        wall.Mesh = new Mesh { Vertices = [new(-3, -3, 0), new(-3, 3, 0), new(3, 3, 0), new(3, -3, 0)], Triangles = [[0, 1, 2, 0, 2, 3]] };
        wall.SharedMaterials.Add(new Material(Shader.Find("Wall")));
        (wall.Transform.Position, wall.Transform.Rotation) = (new Vector3(0, 0, 10), Quaternion.FromEuler(0, turn, 0));
        // The picture is measured while a frame is made.
        Frames(1);
        var list = new DrawList();
        list.Begin(Vector3.Zero, Vector3.Forward);
        wall.Collect(list);
        var cover = new Cover();
        cover.Draw(list.Items[..list.SolidCount], camera.Projection);
        Assert.Equal(isHidden, cover.Hides(new Bounds(new Vector3(x, 0, z), Vector3.One * 2)));
    }

    [Fact]
    public void ALargeMeshIsSplitIntoNeighbours()
    {
        var mesh = Ground();
        var corners = Array.ConvertAll(mesh.Triangles[0], static corner => (ushort)corner);
        var cells = MeshCell.Split(mesh.Vertices, corners);
        Assert.Equal(mesh.Triangles[0].Chunk(3).Select(static t => (t[0], t[1], t[2])).Order(), corners.Chunk(3).Select(static t => ((int)t[0], (int)t[1], (int)t[2])).Order());
        Assert.InRange(cells.Length, 6, 20);
        var next = 0;
        foreach (var cell in cells)
        {
            Assert.Equal(next, cell.First);
            next += cell.Count;
            Assert.InRange(cell.Box.Size.X * cell.Box.Size.Z, 0, 40 * 40 / 4);
            Assert.All(corners[cell.First..next], corner => Assert.True(cell.Box.Contains(mesh.Vertices[corner])));
        }
        Assert.Equal(corners.Length, next);
    }

    [Fact]
    public void FlatGroundNeedsFewTrianglesUnlessItsPictureWouldShift()
    {
        Assert.Empty(MeshThinner.Thin(Ground(isMap: false)));
        var mesh = Ground();
        var fewest = MeshThinner.Thin(mesh).Last(static level => level.Error < 0.001f).Triangles[0];
        Assert.InRange(fewest.Length / 3, 160, 800);
        // The next piece of the ground begins at its edge.
        Assert.All(Enumerable.Range(0, mesh.Vertices.Length).Where(i => mesh.Vertices[i] is { X: 0 or 40 } or { Z: 0 or 40 }), i => Assert.Contains(i, fewest));
        // The hill is still there.
        Assert.Contains(fewest, corner => mesh.Vertices[corner].Y == 1);
    }
}
