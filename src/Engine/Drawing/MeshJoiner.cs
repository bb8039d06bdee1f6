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
        // Stretched things keep their normals upright on the surface, and mirrored ones their outside.
        var isMirrored = place.Determinant < 0;
        Vector3 x = Vector3.Cross(place.Up, place.Forward), y = Vector3.Cross(place.Forward, place.Right), z = Vector3.Cross(place.Right, place.Up);
        _normals.AddRange(mesh.Normals.Select(normal => (x * normal.X + y * normal.Y + z * normal.Z).Normalized * (isMirrored ? -1 : 1)));
        _colors.AddRange(mesh.Colors.Length > 0 ? mesh.Colors : Enumerable.Repeat<Color32>(Color.White, mesh.Vertices.Length));
        _coordinates.AddRange(mesh.GetTexCoords(0) is { Length: > 0 } own ? own : Enumerable.Repeat(Vector4.Zero, mesh.Vertices.Length));
        var triangles = mesh.Triangles[part].Select(corner => first + corner);
        _triangles.AddRange(isMirrored ? triangles.Reverse() : triangles);
    }

    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh { Name = name, Vertices = [.. _vertices], Normals = [.. _normals], Colors = [.. _colors], Triangles = [[.. _triangles]] };
        mesh.SetTexCoords(0, [.. _coordinates]);
        // Measured here, where no frame waits for it.
        _ = mesh.Bounds;
        return mesh;
    }
}
