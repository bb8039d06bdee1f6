/*
 * Finds the triangles of a mesh near a box or along a ray without testing them all. Of hands out
 * one tree per mesh and builds it anew when the mesh's version has changed; Read puts a saved one
 * in its place. Build sorts triangle numbers into ranges and stores the boxes depth first, each
 * parent before its branches. Find and RayCast therefore walk the node array in one forward loop,
 * without a stack, and jump over any branch whose box they miss.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Physics;

/// <summary>The triangles of a mesh, sorted into boxes inside boxes.</summary>
internal sealed class TriangleTree
{
    private const int LeafSize = 4;

    /// <summary>
    /// The table holds its meshes weakly, so a tree goes when its mesh does, even though the tree
    /// refers to the mesh.
    /// </summary>
    private static readonly ConditionalWeakTable<Mesh, TriangleTree> s_trees = [];

    private struct Node
    {
        public Vector3 Min;
        public Vector3 Max;

        // The first of its triangles in the order, or its left child; the right one follows the left one's whole branch.
        public int First;
        /// <summary>
        /// Zero for a box that only holds other boxes, so loops over its triangles do nothing.
        /// </summary>
        public int Count;
        /// <summary>
        /// Index of the node after this whole branch, where a walk goes on if it misses the box.
        /// For a leaf that is simply the next node.
        /// </summary>
        public int Right;
    }

    private readonly Mesh _mesh;
    private readonly int _version;
    private readonly int[] _corners;
    private readonly int[] _order;
    private readonly Node[] _nodes;

    private TriangleTree(Mesh mesh, int[] order, Node[] nodes)
    {
        (_mesh, _version, _order, _nodes) = (mesh, mesh.Version, order, nodes);
        // Several parts are joined into one list, so triangle numbers run on from one part to the
        // next.
        _corners = mesh.Triangles.Length == 1 ? mesh.Triangles[0] : [.. mesh.Triangles.SelectMany(static part => part)];
    }

    private TriangleTree(Mesh mesh)
        : this(mesh, new int[MeshThinner.CountTriangles(mesh)], [])
    {
        var middles = new Vector3[_order.Length];
        for (var i = 0; i < _order.Length; i++)
        {
            _order[i] = i;
            // The sum of the corners is three times the middle. It is only compared with other
            // sums, so dividing would change nothing.
            middles[i] = Corner(i, 0) + Corner(i, 1) + Corner(i, 2);
        }
        var nodes = new List<Node>();
        // Build reads the first triangle of its range, so an empty mesh has to keep an empty node
        // array, in which nothing is ever found.
        if (_order.Length > 0)
        {
            Build(nodes, 0, _order.Length, middles);
        }
        _nodes = [.. nodes];
    }

    public static TriangleTree Of(Mesh mesh)
    {
        if (s_trees.TryGetValue(mesh, out var tree) && tree._version == mesh.Version)
        {
            return tree;
        }
        tree = new TriangleTree(mesh);
        s_trees.AddOrUpdate(mesh, tree);
        return tree;
    }

    /// <summary>Reads a saved tree for the same mesh.</summary>
    public static void Read(Mesh mesh, BinaryReader file) => s_trees.AddOrUpdate(mesh, new TriangleTree(mesh, file.ReadList<int>(), file.ReadList<Node>()));

    public void Write(BinaryWriter file)
    {
        // Read expects this order of the two lists. The corners aren't saved, as they are taken
        // from the mesh again.
        file.WriteList<int>(_order);
        file.WriteList<Node>(_nodes);
    }

    public void GetCorners(int triangle, Span<Vector3> corners)
    {
        for (var i = 0; i < 3; i++)
        {
            corners[i] = Corner(triangle, i);
        }
    }

    public Vector2 TexCoordAt(int triangle, int set, float u, float v)
    {
        var values = _mesh.GetTexCoords(set);
        if (values.Length == 0)
        {
            return Vector2.Zero;
        }
        // u and v weigh the second and third corner, as RayCast returns them, and the first gets
        // the rest: u = 0.25 and v = 0.5 leave it 0.25.
        return values[_corners[triangle * 3]] * (1 - u - v) + values[_corners[triangle * 3 + 1]] * u + values[_corners[triangle * 3 + 2]] * v;
    }

    /// <summary>
    /// Adds the triangles of each leaf whose box overlaps or touches the bounds, without testing
    /// them singly, so some may lie outside. The list isn't cleared first.
    /// </summary>
    public void Find(Bounds bounds, List<int> triangles)
    {
        Vector3 min = bounds.Min, max = bounds.Max;
        for (var at = 0; at < _nodes.Length;)
        {
            var node = _nodes[at];
            if (node.Min.X > max.X || node.Max.X < min.X || node.Min.Y > max.Y || node.Max.Y < min.Y || node.Min.Z > max.Z || node.Max.Z < min.Z)
            {
                at = node.Right;
                continue;
            }
            for (var i = 0; i < node.Count; i++)
            {
                triangles.Add(_order[node.First + i]);
            }
            // The next node is the left child of a parent, or whatever follows a leaf.
            at++;
        }
    }

    /// <summary>The nearest triangle whose front the ray meets.</summary>
    /// <param name="isMirrored">The object's scale turns the mesh inside out, so its fronts are its backs.</param>
    public bool RayCast(Vector3 origin, Vector3 direction, float furthest, bool isMirrored, out int triangle, out float distance, out float u, out float v)
    {
        triangle = -1;
        distance = furthest;
        u = v = 0;
        for (var at = 0; at < _nodes.Length;)
        {
            var node = _nodes[at];
            // distance shrinks with each hit, so boxes that begin behind the nearest triangle so
            // far are passed over.
            if (!Meets(node, origin, direction, distance))
            {
                at = node.Right;
                continue;
            }
            for (var i = 0; i < node.Count; i++)
            {
                var candidate = _order[node.First + i];
                if (Meets(candidate, origin, direction, isMirrored, out var t, out var tu, out var tv) && t < distance)
                {
                    (triangle, distance, u, v) = (candidate, t, tu, tv);
                }
            }
            at++;
        }
        return triangle >= 0;
    }

    private static bool Meets(in Node node, Vector3 origin, Vector3 direction, float furthest)
    {
        // Narrows the stretch of the ray inside the box axis by axis; starting at 0 leaves out
        // boxes behind the origin. For X from 2 to 4, origin 0 and direction 0.5, it is 4 to 8.
        float enter = 0, leave = furthest;
        for (var axis = 0; axis < 3; axis++)
        {
            var one = 1 / direction[axis];
            float near = (node.Min[axis] - origin[axis]) * one, far = (node.Max[axis] - origin[axis]) * one;
            if (near > far)
            {
                (near, far) = (far, near);
            }
            // Zero times infinity gives NaN, which fails these comparisons and leaves the stretch
            // as it was.
            enter = near > enter ? near : enter;
            leave = far < leave ? far : leave;
        }
        return enter <= leave;
    }

    private bool Meets(int triangle, Vector3 origin, Vector3 direction, bool isMirrored, out float distance, out float u, out float v)
    {
        distance = u = v = 0;
        Vector3 a = Corner(triangle, 0), ab = Corner(triangle, 1) - a, ac = Corner(triangle, 2) - a;
        var side = Vector3.Cross(direction, ac);
        // Near zero if the ray runs along the triangle's plane or the triangle has no area; the
        // check below rejects both before anything is divided by it.
        var facing = Vector3.Dot(ab, side);
        // Left-handed triangles run clockwise seen from the front, which makes this negative for backs.
        if (isMirrored ? facing >= -1e-12f : facing <= 1e-12f)
        {
            return false;
        }
        var way = origin - a;
        u = Vector3.Dot(way, side) / facing;
        var across = Vector3.Cross(way, ab);
        v = Vector3.Dot(direction, across) / facing;
        // Measured in lengths of direction, so it is a true distance only if that has length 1.
        distance = Vector3.Dot(ac, across) / facing;
        return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0;
    }

    private Vector3 Corner(int triangle, int corner) => _mesh.Vertices[_corners[triangle * 3 + corner]];

    /// <summary>
    /// Needs a count of at least 1. Nine triangles split into 4 and 5, and the 5 into 2 and 3. That
    /// gives nodes 0 to 4, whose Right values are 5, 2, 5, 4 and 5.
    /// </summary>
    private void Build(List<Node> nodes, int first, int count, Vector3[] middles)
    {
        Vector3 min = Corner(_order[first], 0), max = min, low = middles[_order[first]], high = low;
        for (var i = first; i < first + count; i++)
        {
            for (var corner = 0; corner < 3; corner++)
            {
                min = Vector3.Min(min, Corner(_order[i], corner));
                max = Vector3.Max(max, Corner(_order[i], corner));
            }
            low = Vector3.Min(low, middles[_order[i]]);
            high = Vector3.Max(high, middles[_order[i]]);
        }
        var index = nodes.Count;
        nodes.Add(new Node { Min = min, Max = max, First = first, Count = count > LeafSize ? 0 : count });
        if (count > LeafSize)
        {
            var size = high - low;
            // Splits along the axis on which the middles, not the boxes, are spread widest.
            var axis = size.X > size.Y ? (size.X > size.Z ? 0 : 2) : size.Y > size.Z ? 1 : 2;
            Array.Sort(_order, first, count, Comparer<int>.Create((a, b) => middles[a][axis].CompareTo(middles[b][axis])));
            // Halving by count leaves neither side empty, so this ends even if all middles
            // coincide.
            Build(nodes, first, count / 2, middles);
            Build(nodes, first + count / 2, count - count / 2, middles);
        }
        // Where to go on when this branch is passed over.
        var node = nodes[index];
        // Known only now that both branches have been added. Node is a struct, so the changed copy
        // has to be written back.
        node.Right = nodes.Count;
        nodes[index] = node;
    }
}
