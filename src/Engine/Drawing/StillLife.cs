using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Draws all that stands below it in one go, however many different things there are. They must not move, unless they are
/// released for a while, and are always drawn as from near: for a street, not for a forest.
/// </summary>
public sealed class StillLife : SceneComponent
{
    private readonly List<MeshRenderer> _joined = [];
    private readonly List<SceneObject> _made = [];
    private readonly List<Piece> _pieces = [];

    protected internal override void OnFirstFrame()
    {
        var coarse = GetComponentsInChildren<LodGroup>().SelectMany(static group => group.Levels.Skip(1)).SelectMany(static level => level.Renderers).ToHashSet();
        _joined.AddRange(GetComponentsInChildren<MeshRenderer>().Where(static renderer => renderer is not SkinnedRenderer && renderer.IsActiveAndEnabled && Alive(renderer.Mesh)));
        var parts = _joined.Where(renderer => !coarse.Contains(renderer))
            .SelectMany(static renderer => renderer.SharedMaterials.SelectMany((_, i) => PartsOf(renderer, i), (material, part) => (Renderer: renderer, Material: material, Part: part)));
        foreach (var look in parts.GroupBy(static part => (part.Material, part.Renderer.HasOutline, part.Renderer.CastsShadows)).ToArray())
        {
            var joiner = new MeshJoiner();
            var pieces = new List<(MeshRenderer Renderer, int First)>();
            foreach (var (renderer, _, part) in look)
            {
                pieces.Add((renderer, joiner.VertexCount));
                joiner.Add(renderer.Mesh!, part, Transform.Inverse * renderer.Transform.World);
            }
            var whole = new SceneObject(SceneObject.Name + " (joined)") { Layer = SceneObject.Layer };
            whole.Transform.SetParent(Transform, keepWorldPose: false);
            var drawn = whole.AddComponent<MeshRenderer>();
            drawn.Mesh = joiner.ToMesh(SceneObject.Name);
            drawn.SharedMaterials.Add(look.Key.Material);
            (drawn.HasOutline, drawn.CastsShadows) = (look.Key.HasOutline, look.Key.CastsShadows);
            _made.Add(whole);
            _pieces.AddRange(pieces.Select(piece => new Piece(piece.Renderer, drawn.Mesh, drawn.Mesh.Vertices.AsSpan(piece.First, piece.Renderer.Mesh!.Vertices.Length).ToArray(), piece.First)));
        }
        SetJoined(true);
    }

    /// <summary>Draws one of the things by itself, so that it can move, until it stands in its place again.</summary>
    public void Release(Transform thing) => SetReleased(thing, true);

    public void Rejoin(Transform thing) => SetReleased(thing, false);

    protected internal override void OnDestroyed()
    {
        SetJoined(false);
        _made.ForEach(Destroy);
    }

    private static IEnumerable<int> PartsOf(MeshRenderer renderer, int material)
    {
        var (first, count) = MeshRenderer.PartsOf(renderer.Mesh!, material);
        return Enumerable.Range(first, count);
    }

    private void SetReleased(Transform thing, bool isReleased)
    {
        foreach (var renderer in _joined.Where(renderer => Alive(renderer) && renderer.Transform.IsChildOf(thing)))
        {
            renderer.IsJoined = !isReleased;
        }
        foreach (var piece in _pieces.Where(piece => Alive(piece.Renderer) && piece.Renderer.Transform.IsChildOf(thing)))
        {
            // Triangles whose corners all lie in one point are not drawn.
            var vertices = piece.Whole.Vertices.AsSpan(piece.First, piece.Vertices.Length);
            if (isReleased)
            {
                vertices.Fill(piece.Vertices.FirstOrDefault());
            }
            else
            {
                piece.Vertices.CopyTo(vertices);
            }
            piece.Whole.MarkMoved();
        }
    }

    private void SetJoined(bool isJoined)
    {
        foreach (var renderer in _joined)
        {
            renderer.IsJoined = isJoined;
        }
    }

    /// <summary>What one thing gave to a joined mesh.</summary>
    private sealed record Piece(MeshRenderer Renderer, Mesh Whole, Vector3[] Vertices, int First);
}
