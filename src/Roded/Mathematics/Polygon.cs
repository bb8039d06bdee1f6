/*
 * Keeps an outline in local space and derives triangles, a mesh and a collider from it. Refresh
 * runs both steps in the order they need: Triangulate stores the indices and the projected
 * corners, then CreateMesh builds from them. Changing Vertices or a setting has no effect on the
 * mesh until Refresh runs again. The point tests work on the outline's world positions, laid flat
 * on ProjectedPlane, with the same indices. The static Triangulate cuts any flat outline by
 * clipping ears and holds no state.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Roded.Mathematics;

/// <summary>A flat shape drawn by its outline: it shows itself, can be stood on or touched, and gives random points inside.</summary>
public class Polygon : SceneComponent
{
    public bool Visible;

    /// <summary>The picture fills the shape's whole box, or else keeps its proportions.</summary>
    public bool StretchUV;

    public bool InvertU;
    public bool InvertV;
    public bool HideHandles;
    public bool DragAround;
    public bool DisplayTriangulation;
    public Color Color = Color.White;

    /// <summary>The outline, in the object's space.</summary>
    public List<Vector3> Vertices = [new(1, 0, 0), new(-0.5f, 0.8660254f, 0), new(-0.5f, -0.8660254f, 0)];

    /// <summary>
    /// Follows Vertices.Count at each Triangulate; setting it doesn't add or remove corners.
    /// </summary>
    public int VerticesCount = 3;

    /// <summary>Where the shape is laid flat to test points of the world.</summary>
    public PlaneType ProjectedPlane;

    public bool UseColliderDepth;
    public float ColliderDepth = 1;

    [Authored]
    private bool _render;

    /// <summary>
    /// Three places in Vertices for each triangle, equally valid in _projectedVertices, which has
    /// the same order. Null while the outline can't be cut.
    /// </summary>
    private int[] _triangulationIndices;
    /// <summary>
    /// World positions as of the last Triangulate or IsInside; GetRandomPoint doesn't renew them.
    /// </summary>
    private Vector2[] _projectedVertices;

    /// <summary>The outline could be cut into triangles.</summary>
    public bool IsValid => _triangulationIndices is not null;

    /// <summary>Along the outline in the world, without the way back from the last corner to the first.</summary>
    public float Length
    {
        get
        {
            var length = 0f;
            var vertices = GetWorldSpaceVertices();
            for (var i = 1; i < vertices.Length; i++)
            {
                length += Vector3.Distance(vertices[i - 1], vertices[i]);
            }
            return length;
        }
    }

    public bool Render
    {
        get => _render;
        set
        {
            // Refresh still sees the old _render and leaves the renderer off, so the renderer is
            // switched on after it.
            if (value && !_render)
            {
                Refresh();
            }
            if (GetComponent<MeshRenderer>() is { } renderer)
            {
                renderer.ComponentEnabled = value;
            }
            _render = value;
        }
    }

    /// <summary>Cuts an outline into triangles, three places each; null when it is no proper outline.</summary>
    public static int[] Triangulate(Vector2[] vertices)
    {
        var left = vertices.Length;
        if (left < 3)
        {
            return null;
        }
        var places = new List<int>(left);
        for (var i = 0; i < left; i++)
        {
            places.Add(i);
        }
        // The ear test expects a counter-clockwise outline, so one that runs the other way is read
        // backwards.
        if (SignedArea(vertices) <= 0)
        {
            places.Reverse();
        }

        var triangles = new List<int>((left - 2) * 3);
        // Allows two rounds over the remaining corners without finding an ear, then gives up, as
        // with an outline that crosses itself. Each ear found starts the count anew.
        var attempts = 2 * left;
        var v = left - 1;
        while (left > 2)
        {
            if (attempts-- <= 0)
            {
                return null;
            }
            // Three neighbouring places, wrapping at the end. With four corners the first try is
            // 3, 0, 1. After a removal, v already points at the following corner.
            var u = v >= left ? 0 : v;
            v = u + 1 >= left ? 0 : u + 1;
            var w = v + 1 >= left ? 0 : v + 1;
            if (IsEar(vertices, places, u, v, w))
            {
                triangles.Add(places[u]);
                triangles.Add(places[v]);
                triangles.Add(places[w]);
                places.RemoveAt(v);
                left--;
                attempts = 2 * left;
            }
        }
        // Turns each triangle clockwise and puts the last one first. The square (0,0), (1,0),
        // (1,1), (0,1) is cut into 3, 0, 1 and 1, 2, 3, and returned as 3, 2, 1, 1, 0, 3.
        triangles.Reverse();
        return [.. triangles];
    }

    /// <summary>
    /// Runs counter-clockwise from (1, 0, 0); three corners give the default outline of Vertices. A
    /// count of zero or less gives an empty array.
    /// </summary>
    public static Vector3[] GenerateUnitCircle(int verticesCount)
    {
        var circle = new Vector3[Math.Max(verticesCount, 0)];
        for (var i = 0; i < circle.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / verticesCount);
            circle[i] = new Vector3(cos, sin, 0);
        }
        return circle;
    }

    /// <summary>A point in any of the triangles, each as likely whatever its size.</summary>
    public static Vector2 GetRandomPoint(Vector2[] vertices, int[] indices)
    {
        if (indices is null)
        {
            return new Vector2(float.NaN, float.NaN);
        }
        // A multiple of three, so that it lands on the first corner of a triangle: with six
        // indices, 0 or 3.
        var k = SharedRandom.Range(0, indices.Length / 3) * 3;
        return Triangle.GetRandomPoint(vertices[indices[k]], vertices[indices[k + 1]], vertices[indices[k + 2]]);
    }

    /// <summary>In the coordinates of <see cref="ProjectedPlane"/>.</summary>
    public Vector2 GetRandomPoint() => GetRandomPoint(_projectedVertices, _triangulationIndices);

    public void Refresh()
    {
        Triangulate();
        CreateMesh();
    }

    public void Triangulate()
    {
        VerticesCount = Vertices.Count;
        ProjectVertices();
        // Cut by local x and y, whatever ProjectedPlane says; z is ignored.
        _triangulationIndices = Triangulate(GetOutline());
    }

    public void CreateMesh()
    {
        // For an outline that can't be cut, the former mesh and collider stay as they are.
        if (!IsValid || Vertices.Count <= 2)
        {
            return;
        }
        var renderer = GetComponent<MeshRenderer>();
        // The name marks the owner. A mesh named after another instance isn't changed; this
        // component gets a new one. Without a renderer, a mesh is still made for the collider.
        var mesh = Own(Alive(renderer) ? renderer.Mesh : null, InstanceId.ToString(CultureInfo.InvariantCulture));
        Fill(mesh, [.. Vertices], _triangulationIndices);
        mesh.SetTexCoords(0, MakeTexCoords());
        CreateCollider(mesh);
        if (Alive(renderer))
        {
            renderer.Mesh = mesh;
            renderer.ComponentEnabled = _render;
        }
    }

    /// <summary>
    /// Ignores a place outside the list and sets z to 0. Call Refresh after the last change.
    /// </summary>
    public void SetVertice(int index, Vector2 vertex)
    {
        if (index >= 0 && index < Vertices.Count)
        {
            Vertices[index] = new Vector3(vertex.X, vertex.Y, 0);
        }
    }

    public void SetVertice(int index, Vector3 vertex) => SetVertice(index, (Vector2)vertex);

    public Vector3 ToWorldSpaceVertice(int index) => ToWorldSpaceVertice(Vertices[index]);
    public Vector3 ToWorldSpaceVertice(Vector3 vertex) => Transform.ToWorld(vertex);
    public Vector3 ToLocalSpaceVertice(Vector3 worldPoint) => Transform.ToLocal(worldPoint);
    public Vector3[] GetWorldSpaceVertices() => Vertices.ConvertAll(ToWorldSpaceVertice).ToArray();
    public Vector2 ToVector2(Vector3 vertex) => Plane.ToVector2(vertex, ProjectedPlane);

    /// <summary>
    /// Requires IsValid, as the loop reads the indices. The corners are projected anew because the
    /// object may have moved. Distance along the dropped axis doesn't count: on Xy, a point far off
    /// in z can be inside.
    /// </summary>
    public bool IsInside(Vector3 worldPosition)
    {
        ProjectVertices();
        var point = ToVector2(worldPosition);
        for (var i = 0; i + 2 < _triangulationIndices.Length; i += 3)
        {
            // The triangles were stored back to front.
            if (Triangle.IsInside(Corner(i + 2), Corner(i + 1), Corner(i), point))
            {
                return true;
            }
        }
        return false;

        Vector2 Corner(int i) => _projectedVertices[_triangulationIndices[i]];
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Refresh();
    }

    /// <summary>
    /// Positive when the outline runs counter-clockwise. It begins with the last corner to close
    /// the loop, so it needs at least one corner.
    /// </summary>
    private static float SignedArea(Vector2[] vertices)
    {
        var area = 0f;
        var previous = vertices[^1];
        foreach (var vertex in vertices)
        {
            area += Triangle.Cross(previous, vertex);
            previous = vertex;
        }
        return area / 2;
    }

    private static bool IsEar(Vector2[] vertices, List<int> places, int u, int v, int w)
    {
        Vector2 a = vertices[places[u]], b = vertices[places[v]], c = vertices[places[w]];
        // Refuses corners that bend inwards or lie on a straight line; the loop below refuses
        // those whose triangle holds another corner.
        if (Triangle.Cross(b - a, c - a) < float.Epsilon)
        {
            return false;
        }
        for (var p = 0; p < places.Count; p++)
        {
            if (p != u && p != v && p != w && Triangle.IsInside(a, b, c, vertices[places[p]]))
            {
                return false;
            }
        }
        return true;
    }

    // A mesh of this component is used again; anybody else's is left alone.
    private static Mesh Own(Mesh current, string name) => Alive(current) && current.Name == name ? current : new Mesh { Name = name };

    private static void Fill(Mesh mesh, Vector3[] vertices, int[] triangles)
    {
        mesh.Vertices = vertices;
        mesh.Triangles = [triangles];
        mesh.RecalculateNormals();
        mesh.MarkChanged();
    }

    private Vector2[] GetOutline() => Vertices.ConvertAll(static vertex => (Vector2)vertex).ToArray();

    private void ProjectVertices()
    {
        _projectedVertices = new Vector2[Vertices.Count];
        for (var i = 0; i < _projectedVertices.Length; i++)
        {
            _projectedVertices[i] = ToVector2(ToWorldSpaceVertice(i));
        }
    }

    private Vector4[] MakeTexCoords()
    {
        // Starts inside out, so that the first corner sets both ends.
        Vector2 min = new(float.MaxValue, float.MaxValue), max = -min;
        for (var i = 0; i < VerticesCount; i++)
        {
            min = Vector2.Min(min, Vertices[i]);
            max = Vector2.Max(max, Vertices[i]);
        }
        var size = max - min;
        // One scale for both directions keeps the proportions: on a box of 4 by 2, u runs from 0
        // to 2 and v from 0 to 1.
        var shorter = MathF.Min(size.X, size.Y);
        return Vertices.ConvertAll(vertex =>
        {
            var u = (vertex.X - min.X) / (StretchUV ? size.X : shorter);
            var v = (vertex.Y - min.Y) / (StretchUV ? size.Y : shorter);
            return new Vector4(InvertU ? 1 - u : u, InvertV ? 1 - v : v);
        }).ToArray();
    }

    private void CreateCollider(Mesh mesh)
    {
        if (GetComponent<MeshCollider>() is not { } collider)
        {
            return;
        }
        if (UseColliderDepth)
        {
            // The solid gets a mesh of its own, since filling the one passed in would give the
            // visible shape depth too.
            mesh = Own(collider.Mesh, GetMeshColliderName());
            Fill(mesh, Extrude(out var triangles), triangles);
        }
        // Own may have returned the very mesh the collider holds, so it is taken away first to
        // make the assignment a real change.
        collider.Mesh = null;
        collider.Mesh = mesh;
    }

    private string GetMeshColliderName() => InstanceId.ToString(CultureInfo.InvariantCulture) + " (Collider)";

    private Vector3[] Extrude(out int[] triangles)
    {
        var n = Vertices.Count;
        var vertices = new Vector3[n * 2];
        // The first n vertices carry one face and the next n the other. Adding the indices
        // backwards turns the second face the opposite way.
        var all = new List<int>(_triangulationIndices);
        for (var i = _triangulationIndices.Length - 1; i >= 0; i--)
        {
            all.Add(_triangulationIndices[i] + n);
        }
        // Colliders are solid on the front only, so the sides must face outwards, in whichever direction the outline runs.
        var isCounterClockwise = SignedArea(GetOutline()) > 0;
        for (var i = 0; i < n; i++)
        {
            vertices[i] = Vertices[i] - Vector3.Forward * (ColliderDepth * 0.5f);
            vertices[i + n] = Vertices[i] + Vector3.Forward * (ColliderDepth * 0.5f);
            // Wraps round, so the last side leads back to corner 0. Each side takes two triangles;
            // a square has 6 + 6 + 24 = 36 indices.
            var j = (i + 1) % n;
            // Both faces have a fixed direction from Triangulate, but the sides follow the outline
            // itself, so their winding must be chosen here.
            all.AddRange(isCounterClockwise ? [i, j + n, i + n, i, j, j + n] : [i, i + n, j + n, i, j + n, j]);
        }
        triangles = [.. all];
        return vertices;
    }
}
