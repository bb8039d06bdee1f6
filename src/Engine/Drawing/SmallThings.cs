using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>
/// Makes one mesh of the small things in a picture that differ only in their shape, so that a square full of them isn't
/// hundreds of calls. As long as the same ones stand in the picture, only their vertices are written anew, and as long as
/// none of them moves, nothing is.
/// </summary>
internal sealed class SmallThings
{
    // Of one thing; larger ones are worth a call of their own.
    private const int MostVertices = 1200;

    private readonly List<Whole> _wholes = [];
    private int _used;

    public static bool Takes(in DrawItem item)
        => !item.IsMirrored && item.Renderer is MeshRenderer && !item.Renderer.HasOverrides && item.Mesh is { IsInWorldSpace: false, BindPoses.Length: 0, BlendShapes.Count: 0, Vertices.Length: <= MostVertices }
            && item.Mesh.Normals.Length > 0 && item.Mesh.GetTexCoords(1).Length == 0 && item.Material.Shader is { VertexCode: "" };

    /// <summary>Sparks and puffs of one look, which stand behind each other in the list.</summary>
    public static bool TakesParticles(in DrawItem item)
        => item.Renderer is ParticleEmitter && !item.Renderer.HasOverrides && item.Mesh.Vertices.Length <= MostVertices && item.Material.Shader is { VertexCode: "" };

    public void Begin()
    {
        for (var i = 0; i < _wholes.Count; i++)
        {
            _wholes[i].Begin(wasUsed: i < _used);
        }
        _used = 0;
    }

    /// <summary>Makes one of these, in their order. After <see cref="End"/>.</summary>
    public DrawItem Join(ReadOnlySpan<DrawItem> items)
    {
        var whole = TakeWhole();
        foreach (ref readonly var item in items)
        {
            whole.Add(item);
        }
        return whole.Join();
    }

    public void Add(in DrawItem item)
    {
        for (var i = 0; i < _used; i++)
        {
            if (_wholes[i].Suits(item))
            {
                _wholes[i].Add(item);
                return;
            }
        }
        TakeWhole().Add(item);
    }

    /// <summary>Writes what became of them into a list, from a place on. They are never more than what was added.</summary>
    public int End(DrawItem[] items, int to)
    {
        for (var i = 0; i < _used; i++)
        {
            items[to++] = _wholes[i].Join();
        }
        return to;
    }

    private Whole TakeWhole()
    {
        if (_used == _wholes.Count)
        {
            _wholes.Add(new Whole());
        }
        return _wholes[_used++];
    }

    private struct Member
    {
        public DrawItem Item;
        public Matrix Place;
        public int Version;
        public int BuildVersion;
        public bool HasMoved;
    }

    private sealed class Whole
    {
        private readonly Mesh _mesh = new() { Name = "Small things", IsInWorldSpace = true };
        private Vector4[] _coordinates = [];
        private Member[] _members = new Member[16];
        private int _written;
        private bool _isSame;
        private bool _stands;
        private bool _holds;

        private int Count { get; set; }

        /// <summary>What it held in a picture long ago must not be kept alive.</summary>
        public void Begin(bool wasUsed)
        {
            if (!wasUsed && _holds)
            {
                Array.Clear(_members);
                (_written, _holds) = (0, false);
            }
            Count = 0;
        }

        public bool Suits(in DrawItem item)
        {
            ref readonly var first = ref _members[0].Item;
            return item.Material == first.Material && item.Queue == first.Queue && item.Renderer.HasOutline == first.Renderer.HasOutline && item.Renderer.SceneObject.Layer == first.Renderer.SceneObject.Layer
                && item.Distance < Picture.OutlineReach == first.Distance < Picture.OutlineReach;
        }

        public void Add(in DrawItem item)
        {
            if (Count == 0)
            {
                _isSame = _stands = _holds = true;
            }
            if (Count == _members.Length)
            {
                Array.Resize(ref _members, Count * 2);
            }
            ref var member = ref _members[Count];
            var place = item.Mesh.IsInWorldSpace ? Matrix.Identity : item.Renderer.Transform.World;
            _isSame &= Count < _written && member.Item.Mesh == item.Mesh && member.Item.Part == item.Part && member.BuildVersion == item.Mesh.BuildVersion;
            var hasMoved = member.Version != item.Mesh.Version || !IsSame(member.Place, place);
            _stands &= _isSame && !hasMoved;
            member = new Member { Item = item, Place = place, HasMoved = hasMoved, Version = item.Mesh.Version, BuildVersion = item.Mesh.BuildVersion };
            Count++;
        }

        public DrawItem Join()
        {
            var whole = _members[0].Item;
            if (Count == 1)
            {
                _written = 0;
                return whole;
            }
            _isSame &= Count == _written;
            if (!_isSame || !_stands)
            {
                Write();
            }
            // Those that are gone must not be kept alive.
            Array.Clear(_members, Count, _members.Length - Count);
            _written = Count;
            (whole.Mesh, whole.Part) = (_mesh, 0);
            return whole;
        }

        private static bool IsSame(in Matrix a, in Matrix b)
            => a.Position.X == b.Position.X && a.Position.Y == b.Position.Y && a.Position.Z == b.Position.Z && a.Right.X == b.Right.X && a.Right.Y == b.Right.Y && a.Right.Z == b.Right.Z
                && a.Up.X == b.Up.X && a.Up.Y == b.Up.Y && a.Up.Z == b.Up.Z && a.Forward.X == b.Forward.X && a.Forward.Y == b.Forward.Y && a.Forward.Z == b.Forward.Z;

        private void Write()
        {
            if (!_isSame)
            {
                MakeRoom();
            }
            var first = 0;
            for (var i = 0; i < Count; i++)
            {
                ref readonly var member = ref _members[i];
                var mesh = member.Item.Mesh;
                if (_isSame && !member.HasMoved)
                {
                    first += mesh.Vertices.Length;
                    continue;
                }
                var place = member.Place;
                // Stretched things keep their normals upright on the surface.
                Vector3 x = Vector3.Cross(place.Up, place.Forward), y = Vector3.Cross(place.Forward, place.Right), z = Vector3.Cross(place.Right, place.Up);
                for (var v = 0; v < mesh.Vertices.Length; v++)
                {
                    var normal = mesh.Normals[v];
                    _mesh.Vertices[first + v] = place.Point(mesh.Vertices[v]);
                    _mesh.Normals[first + v] = (x * normal.X + y * normal.Y + z * normal.Z).Normalized;
                }
                if (mesh.Colors.Length > 0)
                {
                    mesh.Colors.CopyTo(_mesh.Colors, first);
                }
                else
                {
                    Array.Fill(_mesh.Colors, Color.White, first, mesh.Vertices.Length);
                }
                first += mesh.Vertices.Length;
            }
            if (_isSame)
            {
                _mesh.MarkMoved();
            }
            else
            {
                _mesh.MarkChanged();
            }
        }

        // What stays as long as the same things are there. The rest of the room is triangles without a size.
        private void MakeRoom()
        {
            int vertices = 0, corners = 0;
            for (var i = 0; i < Count; i++)
            {
                vertices += _members[i].Item.Mesh.Vertices.Length;
                corners += _members[i].Item.Mesh.Triangles[_members[i].Item.Part].Length;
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
            for (var i = 0; i < Count; i++)
            {
                var mesh = _members[i].Item.Mesh;
                var own = mesh.GetTexCoords(0);
                if (own.Length > 0)
                {
                    own.CopyTo(_coordinates, first);
                }
                else
                {
                    Array.Clear(_coordinates, first, mesh.Vertices.Length);
                }
                foreach (var place in mesh.Triangles[_members[i].Item.Part])
                {
                    triangles[corner++] = first + place;
                }
                first += mesh.Vertices.Length;
            }
            Array.Clear(triangles, corner, triangles.Length - corner);
        }
    }
}
