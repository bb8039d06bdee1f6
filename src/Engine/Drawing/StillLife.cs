using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Draws all that stands below it in one go, however many different things there are. They must not move, unless they are
/// released for a while, and come nearer or go away together: for a street, not for a forest.
/// </summary>
public sealed class StillLife : SceneComponent
{
    // Where the camera is further away from its edge, it is shown plainer, without outlines and shadows.
    private const float FarDistance = 45;

    private readonly List<MeshRenderer> _joined = [];
    private readonly List<SceneObject> _made = [];
    private readonly List<Piece> _pieces = [];

    // By how many each thing is held: it may be moved and turn glassy at once.
    private readonly Dictionary<Transform, int> _released = [];

    // Until it is done, all are drawn by themselves.
    private Task<Whole[]>? _joining;

    protected internal override void OnFirstFrame()
    {
        _joined.AddRange(GetComponentsInChildren<MeshRenderer>().Where(static renderer => renderer.IsActiveAndEnabled && Alive(renderer.Mesh) && !HasMovingBones(renderer)));
        var groups = GetComponentsInChildren<LodGroup>().Where(static group => group.Levels.Count > 0).ToArray();
        var detailed = groups.SelectMany(static group => group.Levels).SelectMany(static level => level.Renderers).ToHashSet();
        List<Part> near = PartsOf(0), far = PartsOf(1);
        var name = SceneObject.Name;
        _joining = Task.Run(() => LooksOf(near).Concat(LooksOf(far)).Select(look => Join(look, name)).ToArray());
        if (Assets.Loading.IsExact)
        {
            Show(_joining.Result);
        }

        // What is drawn on a level of detail.
        List<Part> PartsOf(int level)
        {
            var shown = groups.SelectMany(group => group.Levels[Math.Min(level, group.Levels.Count - 1)].Renderers).ToHashSet();
            var parts = new List<Part>();
            foreach (var renderer in _joined)
            {
                if (shown.Contains(renderer) || !detailed.Contains(renderer))
                {
                    AddParts(parts, renderer, level > 0);
                }
            }
            return parts;
        }
    }

    protected internal override void OnFrame()
    {
        if (_joining is { IsCompleted: true })
        {
            Show(_joining.Result);
        }
    }

    /// <summary>Draws one of the things by itself, so that it can move, until everybody who released it lets it rejoin.</summary>
    public void Release(Transform thing)
    {
        var holders = _released[thing] = _released.GetValueOrDefault(thing) + 1;
        if (holders == 1)
        {
            SetReleased(thing, true);
        }
    }

    public void Rejoin(Transform thing)
    {
        var holders = _released.GetValueOrDefault(thing);
        if (holders > 1)
        {
            _released[thing] = holders - 1;
        }
        else if (_released.Remove(thing))
        {
            SetReleased(thing, false);
        }
    }

    protected internal override void OnDestroyed()
    {
        SetJoined(false);
        _made.ForEach(Destroy);
    }

    // Bones that nobody moves are no reason to draw it by itself.
    private static bool HasMovingBones(MeshRenderer renderer)
        => renderer is SkinnedRenderer skinned && (skinned.Bones.Count == 0 || skinned.Mesh!.BindPoses.Length == 0 || Alive(renderer.GetComponentInParent<Animator>()));

    private void AddParts(List<Part> parts, MeshRenderer renderer, bool isFar)
    {
        var place = Transform.Inverse * (renderer is SkinnedRenderer skinned ? skinned.Bones[0].World * renderer.Mesh!.BindPoses[0] : renderer.Transform.World);
        for (var i = 0; i < renderer.SharedMaterials.Count; i++)
        {
            var (first, count) = MeshRenderer.PartsOf(renderer.Mesh!, i);
            for (var part = first; part < first + count; part++)
            {
                parts.Add(new Part(renderer, renderer.Mesh!, part, renderer.SharedMaterials[i], place, isFar));
            }
        }
    }

    private static IEnumerable<Part[]> LooksOf(IEnumerable<Part> parts)
        => parts.GroupBy(static part => (part.Material, part.HasOutline, part.CastsShadows)).Select(static look => look.ToArray());

    private static Whole Join(Part[] parts, string name)
    {
        var joiner = new MeshJoiner();
        var firsts = new int[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            firsts[i] = joiner.VertexCount;
            joiner.Add(parts[i].Mesh, parts[i].Number, parts[i].Place);
        }
        return new Whole(joiner.ToMesh(name), parts, firsts);
    }

    private void Show(Whole[] wholes)
    {
        _joining = null;
        var levels = new[] { new LodLevel(), new LodLevel() };
        foreach (var (mesh, parts, firsts) in wholes)
        {
            var whole = new SceneObject(SceneObject.Name + (parts[0].IsFar ? " (joined, from afar)" : " (joined)"), Transform) { Layer = SceneObject.Layer };
            var drawn = whole.AddComponent<MeshRenderer>();
            drawn.Mesh = mesh;
            drawn.SharedMaterials.Add(parts[0].Material);
            (drawn.HasOutline, drawn.CastsShadows) = (parts[0].HasOutline, parts[0].CastsShadows);
            levels[parts[0].IsFar ? 1 : 0].Renderers.Add(drawn);
            _made.Add(whole);
            _pieces.AddRange(parts.Select((part, i) => new Piece(part.Renderer, mesh, firsts[i], part.Mesh.Vertices.Length)));
        }
        if (wholes.Length > 0)
        {
            var bounds = levels[0].Renderers.Select(static renderer => renderer.Bounds).Aggregate(static (all, more) =>
            {
                all.Encapsulate(more);
                return all;
            });
            var middle = new SceneObject(SceneObject.Name + " (middle)", Transform);
            middle.Transform.Position = bounds.Center;
            _made.Add(middle);
            var details = middle.AddComponent<LodGroup>();
            // As high in the picture as a metre is from there, through a lens of 45 degrees.
            levels[0].ScreenHeight = 1.2f / (bounds.Extents.Length + FarDistance);
            (details.Size, details.Levels) = (1, [.. levels]);
        }
        SetJoined(true);
        foreach (var thing in _released.Keys)
        {
            SetReleased(thing, true);
        }
    }

    private void SetReleased(Transform thing, bool isReleased)
    {
        if (_joining is not null)
        {
            // Still drawn by itself, and it is released again when all are joined.
            return;
        }
        foreach (var renderer in _joined.Where(renderer => Alive(renderer) && renderer.Transform.IsChildOf(thing)))
        {
            renderer.IsJoined = !isReleased;
        }
        foreach (var piece in _pieces.Where(piece => Alive(piece.Renderer) && piece.Renderer.Transform.IsChildOf(thing)))
        {
            // Triangles whose corners all lie in one point are not drawn.
            var vertices = piece.Whole.Vertices.AsSpan(piece.First, piece.Count);
            if (isReleased)
            {
                piece.Hidden ??= vertices.ToArray();
                vertices.Fill(piece.Hidden.FirstOrDefault());
            }
            else
            {
                piece.Hidden?.CopyTo(vertices);
                piece.Hidden = null;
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

    /// <summary>A part of a thing's mesh, and where it stands.</summary>
    private sealed record Part(MeshRenderer Renderer, Mesh Mesh, int Number, Material Material, Matrix Place, bool IsFar)
    {
        public bool HasOutline { get; } = Renderer.HasOutline && !IsFar;

        public bool CastsShadows { get; } = Renderer.CastsShadows && !IsFar;
    }

    /// <summary>All parts that look alike, and at which vertex each begins.</summary>
    private sealed record Whole(Mesh Mesh, Part[] Parts, int[] Firsts);

    /// <summary>What one thing gave to a joined mesh.</summary>
    private sealed record Piece(MeshRenderer Renderer, Mesh Whole, int First, int Count)
    {
        /// <summary>Where its vertices belong, while it is released.</summary>
        public Vector3[]? Hidden { get; set; }
    }
}
