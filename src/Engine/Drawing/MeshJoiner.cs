using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Makes one mesh of many, each at its place.</summary>
internal sealed class MeshJoiner
{
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Vector4> _coordinates = [];
    private readonly List<int> _triangles = [];

    public int VertexCount => _vertices.Count;

    public void Add(Mesh mesh, int part, Matrix place)
    {
        var first = _vertices.Count;
        _vertices.AddRange(mesh.Vertices.Select(place.Point));
        _normals.AddRange(mesh.Normals.Select(normal => place.Vector(normal).Normalized));
        _colors.AddRange(mesh.Colors.Length > 0 ? mesh.Colors : Enumerable.Repeat<Color32>(Color.White, mesh.Vertices.Length));
        _coordinates.AddRange(mesh.GetTexCoords(0) is { Length: > 0 } own ? own : Enumerable.Repeat(Vector4.Zero, mesh.Vertices.Length));
        _triangles.AddRange(mesh.Triangles[part].Select(corner => first + corner));
    }

    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh { Name = name, Vertices = [.. _vertices], Normals = [.. _normals], Colors = [.. _colors], Triangles = [[.. _triangles]] };
        mesh.SetTexCoords(0, [.. _coordinates]);
        return mesh;
    }
}
