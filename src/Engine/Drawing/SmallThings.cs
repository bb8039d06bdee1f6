using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Makes one mesh of neighbouring sparks, puffs, lines and trails of one look, which change all the time, so that a lively square isn't dozens of calls.</summary>
internal sealed class SmallThings
{
    // Of one thing; larger ones are worth a call of their own.
    private const int MostVertices = 1200;

    private readonly List<Whole> _wholes = [];
    private int _used;

    private static bool Takes(in DrawItem item)
        => item.Mesh is { IsInWorldSpace: true, Vertices.Length: <= MostVertices } && !item.Renderer.HasOverrides && item.Material.Shader is { MovesVertices: false };

    /// <summary>Whether two can become one.</summary>
    public static bool AreLike(in DrawItem one, in DrawItem next) => one.Material == next.Material && one.FlatBefore == next.FlatBefore && Takes(one) && Takes(next);

    public void Begin() => _used = 0;

    /// <summary>Makes one of these, in their order.</summary>
    public DrawItem Join(ReadOnlySpan<DrawItem> items)
    {
        if (_used == _wholes.Count)
        {
            _wholes.Add(new Whole());
        }
        var whole = items[0];
        (whole.Mesh, whole.Part) = (_wholes[_used++].Write(items), 0);
        return whole;
    }

    private sealed class Whole
    {
        private readonly Mesh _mesh = new() { Name = "Small things", IsInWorldSpace = true };
        private readonly List<(int Vertices, int BuildVersion, int Mesh)> _parts = [];
        private Vector4[] _coordinates = [];

        public Mesh Write(ReadOnlySpan<DrawItem> items)
        {
            var isSame = items.Length == _parts.Count;
            for (var i = 0; i < items.Length && isSame; i++)
            {
                isSame = _parts[i] == PartOf(items[i].Mesh);
            }
            if (!isSame)
            {
                MakeRoom(items);
            }
            var first = 0;
            foreach (ref readonly var item in items)
            {
                item.Mesh.Vertices.CopyTo(_mesh.Vertices, first);
                item.Mesh.Normals.CopyTo(_mesh.Normals, first);
                item.Mesh.Colors.CopyTo(_mesh.Colors, first);
                item.Mesh.GetTexCoords(0).CopyTo(_coordinates, first);
                first += item.Mesh.Vertices.Length;
            }
            if (isSame)
            {
                _mesh.MarkMoved();
            }
            else
            {
                _mesh.MarkChanged();
            }
            return _mesh;
        }

        private static (int, int, int) PartOf(Mesh mesh) => (mesh.Vertices.Length, mesh.BuildVersion, mesh.InstanceId);

        // This part of the mesh stays while the same things are in it. The unused rest has triangles without a size.
        private void MakeRoom(ReadOnlySpan<DrawItem> items)
        {
            _parts.Clear();
            int vertices = 0, corners = 0;
            foreach (ref readonly var item in items)
            {
                _parts.Add(PartOf(item.Mesh));
                vertices += item.Mesh.Vertices.Length;
                corners += item.Mesh.Triangles[item.Part].Length;
            }
            if (_mesh.Vertices.Length < vertices)
            {
                var room = vertices * 3 / 2;
                (_mesh.Vertices, _mesh.Normals, _mesh.Colors, _coordinates) = (new Vector3[room], new Vector3[room], new Color32[room], new Vector4[room]);
                _mesh.SetTexCoords(0, _coordinates);
            }
            if (_mesh.Triangles[0].Length < corners)
            {
                _mesh.Triangles = [new int[corners * 3 / 2 / 3 * 3]];
            }
            int first = 0, corner = 0;
            var triangles = _mesh.Triangles[0];
            foreach (ref readonly var item in items)
            {
                foreach (var place in item.Mesh.Triangles[item.Part])
                {
                    triangles[corner++] = first + place;
                }
                first += item.Mesh.Vertices.Length;
            }
            Array.Clear(triangles, corner, triangles.Length - corner);
        }
    }
}
