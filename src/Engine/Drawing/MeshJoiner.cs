using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Makes one mesh of many, each at its place.</summary>
public sealed class MeshJoiner
{
    private readonly List<(Mesh Mesh, int Part, Matrix Place)> _parts = [];
    private int _cornerCount;

    public int VertexCount { get; private set; }

    public void Add(Mesh mesh, int part, Matrix place)
    {
        _parts.Add((mesh, part, place));
        VertexCount += mesh.Vertices.Length;
        _cornerCount += mesh.Triangles[part].Length;
    }

    public Mesh ToMesh(string name)
    {
        // All but the coordinates are written below, from the first to the last.
        var (vertices, normals) = (GC.AllocateUninitializedArray<Vector3>(VertexCount), GC.AllocateUninitializedArray<Vector3>(VertexCount));
        var (colors, coordinates) = (GC.AllocateUninitializedArray<Color32>(VertexCount), new Vector4[VertexCount]);
        var triangles = GC.AllocateUninitializedArray<int>(_cornerCount);
        var (first, corner) = (0, 0);
        foreach (var (mesh, part, place) in _parts)
        {
            // Stretched things keep their normals upright on the surface, and mirrored ones their outside.
            var isMirrored = place.Determinant < 0;
            var side = isMirrored ? -1 : 1;
            Vector3 x = Vector3.Cross(place.Up, place.Forward) * side, y = Vector3.Cross(place.Forward, place.Right) * side, z = Vector3.Cross(place.Right, place.Up) * side;
            for (var i = 0; i < mesh.Vertices.Length; i++)
            {
                vertices[first + i] = place.Point(mesh.Vertices[i]);
                normals[first + i] = (x * mesh.Normals[i].X + y * mesh.Normals[i].Y + z * mesh.Normals[i].Z).Normalized;
            }
            mesh.GetTexCoords(0).CopyTo(coordinates, first);
            if (mesh.Colors.Length > 0)
            {
                mesh.Colors.CopyTo(colors, first);
            }
            else
            {
                colors.AsSpan(first, mesh.Vertices.Length).Fill(Color.White);
            }
            var corners = triangles.AsSpan(corner, mesh.Triangles[part].Length);
            for (var i = 0; i < corners.Length; i++)
            {
                corners[i] = first + mesh.Triangles[part][i];
            }
            if (isMirrored)
            {
                corners.Reverse();
            }
            first += mesh.Vertices.Length;
            corner += corners.Length;
        }
        var whole = new Mesh { Name = name, Vertices = vertices, Normals = normals, Colors = colors, Triangles = [triangles] };
        whole.SetTexCoords(0, coordinates);
        // Measured here, where no frame waits for it.
        _ = whole.Bounds;
        return whole;
    }
}
