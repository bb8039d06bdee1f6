/*
 * Turns the tree of objects below a canvas into batches of vertices and indices in the canvas's
 * space. Build empties the batches of the last run and walks the tree depth first, parents before
 * children, which is also the drawing order. On the way down it carries the alpha of groups and a
 * stack of mask edges; each mesh part then finds a batch and is copied or cut into it. Batches and
 * buffers are reused, so results last only until the next build.
 */
using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen;

/// <summary>
/// Divides all things on a canvas into as few batches as possible. Things with the same look are drawn together, unless
/// another thing lies between them.
/// </summary>
internal sealed class CanvasBatches
{
    // Further back nothing is looked for.
    private const int MostLookedAt = 24;

    private readonly List<FlatBatch> _all = [];
    /// <summary>
    /// Entry i holds the rectangles of the parts in batch i of _all. It stays longer than _all
    /// after a build that needed fewer batches.
    /// </summary>
    private readonly List<List<Rect>> _covered = [];
    private readonly Stack<FlatBatch> _spare = new();
    private readonly List<List<Vector2>> _edges = [];
    private readonly Stack<List<Vector2>> _spareEdges = new();
    private readonly MaskCutter _cutter = new();
    private FlatVertex[] _placed = new FlatVertex[256];
    private Matrix _toCanvas;

    /// <summary>
    /// Taken from whole parts before masks cut them, so Bounds can be larger than what is drawn.
    /// </summary>
    private Vector3 _min;
    private Vector3 _max;

    public IReadOnlyList<FlatBatch> All => _all;

    /// <summary>Around all of it, in the canvas's space.</summary>
    public Bounds Bounds => _all.Count > 0 ? Bounds.FromCorners(_min, _max) : default;

    public void Build(Transform canvas)
    {
        // In an order that gives each its old place back: then its lists are long enough already.
        for (var i = _all.Count - 1; i >= 0; i--)
        {
            _all[i].Vertices.Clear();
            _all[i].Indices.Clear();
            _spare.Push(_all[i]);
        }
        _all.Clear();
        (_min, _max) = (Vector3.One * float.MaxValue, Vector3.One * float.MinValue);
        _toCanvas = canvas.Inverse;
        Add(canvas, 1);
        // Places of the rectangles that a later build may need again.
        for (var i = _all.Count; i < _covered.Count; i++)
        {
            _covered[i].Clear();
        }
    }

    private void Add(Transform place, float alpha)
    {
        var thing = place.SceneObject;
        if (!thing.ActiveInHierarchy || thing.IsMissing)
        {
            return;
        }
        // Groups come first, so that their alpha also counts for graphics that stand before them
        // in the component list.
        foreach (var component in thing.ComponentList)
        {
            if (component is CanvasGroup { IsActiveAndEnabled: true } group)
            {
                alpha *= group.Alpha;
            }
        }
        if (alpha <= 0)
        {
            return;
        }
        var masks = 0;
        var isShut = false;
        // A mask cuts the graphics after it in this list and those below the object, but not
        // graphics before it.
        foreach (var component in thing.ComponentList)
        {
            if (component is Graphic { IsActiveAndEnabled: true } graphic)
            {
                Add(graphic, alpha);
            }
            else if (component is Mask { IsActiveAndEnabled: true } mask)
            {
                var edge = _spareEdges.TryPop(out var spare) ? spare : [];
                mask.GetEdge(_toCanvas * place.World, edge);
                _edges.Add(edge);
                masks++;
                // A point has no edge to cut along.
                isShut |= mask.RectTransform.Rect.Size == Vector2.Zero;
            }
        }
        for (var i = 0; i < place.ChildList.Count && !isShut; i++)
        {
            Add(place.ChildList[i], alpha);
        }
        // Takes off just the edges this object has put on, so that its siblings are not cut by
        // them.
        for (; masks > 0; masks--)
        {
            _spareEdges.Push(_edges[^1]);
            _edges.RemoveAt(_edges.Count - 1);
        }
    }

    private void Add(Graphic graphic, float alpha)
    {
        var mesh = graphic.Mesh;
        if (mesh.Indices.Count == 0)
        {
            return;
        }
        var tint = graphic.Tint;
        tint.A *= alpha;
        var placed = PlaceVertices(mesh, _toCanvas * graphic.Transform.World, tint);
        var indices = CollectionsMarshal.AsSpan(mesh.Indices);
        for (var i = 0; i < mesh.Parts.Count; i++)
        {
            var part = mesh.Parts[i];
            // A part reaches to the start of the next, so parts must be in rising order: starts 0
            // and 6 with 9 indices give 0 to 5 and 6 to 8.
            var end = i + 1 < mesh.Parts.Count ? mesh.Parts[i + 1].First : indices.Length;
            if (end > part.First)
            {
                AddPart(part, indices[part.First..end], placed);
            }
        }
    }

    private ReadOnlySpan<FlatVertex> PlaceVertices(FlatMesh mesh, in Matrix place, Color tint)
    {
        var vertices = CollectionsMarshal.AsSpan(mesh.Vertices);
        if (_placed.Length < vertices.Length)
        {
            _placed = new FlatVertex[vertices.Length * 2];
        }
        var isPlain = tint.Equals(Color.White);
        for (var i = 0; i < vertices.Length; i++)
        {
            _placed[i] = vertices[i];
            _placed[i].Position = place.Point(vertices[i].Position);
            if (!isPlain)
            {
                _placed[i].Color = vertices[i].Color * tint;
            }
        }
        // A view of the shared buffer, which the next graphic overwrites, so its vertices must be
        // copied before then.
        return _placed.AsSpan(0, vertices.Length);
    }

    private void AddPart(in FlatMesh.Part part, ReadOnlySpan<int> indices, ReadOnlySpan<FlatVertex> vertices)
    {
        Vector3 min = Vector3.One * float.MaxValue, max = -min;
        foreach (var index in indices)
        {
            min = Vector3.Min(min, vertices[index].Position);
            max = Vector3.Max(max, vertices[index].Position);
        }
        (_min, _max) = (Vector3.Min(_min, min), Vector3.Max(_max, max));
        var covered = Rect.FromCorners((Vector2)min, (Vector2)max);
        var batch = FindBatch(part, covered);
        if (_edges.Count > 0 && !IsInsideMasks(covered))
        {
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                _cutter.Cut(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]], _edges, batch);
            }
            return;
        }
        // Copies only the used range of vertices and shifts the indices to it. With 10 vertices in
        // the batch, indices 4 to 7 copy four vertices, and index 5 becomes 10 + 5 - 4 = 11.
        int first = batch.Vertices.Count, lowest = int.MaxValue, highest = 0;
        foreach (var index in indices)
        {
            lowest = Math.Min(lowest, index);
            highest = Math.Max(highest, index);
        }
        batch.Vertices.AddRange(vertices.Slice(lowest, highest - lowest + 1));
        foreach (var index in indices)
        {
            batch.Indices.Add(first + index - lowest);
        }
    }

    /// <summary>
    /// If all four corners are inside each edge of a convex mask, the whole rectangle is, and the
    /// part can be copied without cutting triangles.
    /// </summary>
    private bool IsInsideMasks(Rect covered)
    {
        Span<Vector2> corners = [covered.Min, new(covered.X, covered.Max.Y), covered.Max, new(covered.Max.X, covered.Y)];
        foreach (var edge in _edges)
        {
            for (var i = 0; i < edge.Count; i++)
            {
                Vector2 from = edge[i], way = edge[(i + 1) % edge.Count] - from;
                foreach (var corner in corners)
                {
                    // Negative means left of the edge, which is outside, so edges must run
                    // clockwise with Y up. For an edge from (0, 0) to (0, 10), the corner (5, 3)
                    // gives 50 and (-1, 3) gives -10. A corner on the edge counts as inside.
                    if ((corner.X - from.X) * way.Y - (corner.Y - from.Y) * way.X < 0)
                    {
                        return false;
                    }
                }
            }
        }
        return true;
    }

    /// <summary>
    /// Goes back from the newest batch. Joining an older one draws the part before all batches
    /// after it, so the search ends at a batch that has another look and overlaps the part. A
    /// button beside the labels joins the earlier buttons; one over a label gets a new batch.
    /// </summary>
    private FlatBatch FindBatch(in FlatMesh.Part part, Rect covered)
    {
        for (var i = _all.Count - 1; i >= 0 && i >= _all.Count - MostLookedAt; i--)
        {
            if (_all[i].Texture == part.Texture && _all[i].Material == part.Material)
            {
                _covered[i].Add(covered);
                return _all[i];
            }
            if (Overlaps(_covered[i], covered))
            {
                break;
            }
        }
        var batch = _spare.TryPop(out var spare) ? spare : new FlatBatch();
        (batch.Texture, batch.Material) = (part.Texture, part.Material);
        _all.Add(batch);
        if (_covered.Count < _all.Count)
        {
            _covered.Add([]);
        }
        _covered[_all.Count - 1].Clear();
        _covered[_all.Count - 1].Add(covered);
        return batch;
    }

    private static bool Overlaps(List<Rect> covered, Rect with)
    {
        foreach (var rect in covered)
        {
            if (rect.Overlaps(with))
            {
                return true;
            }
        }
        return false;
    }
}
