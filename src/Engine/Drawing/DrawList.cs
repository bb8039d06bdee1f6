using System;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>One part of a mesh with one material, at one place.</summary>
internal struct DrawItem
{
    public Renderer Renderer;
    public Mesh Mesh;
    public Material Material;
    public int Part;

    /// <summary>0 for all of its triangles, or a coarser level of the mesh.</summary>
    public int Detail;
    public int OutlineDetail;
    public int Queue;
    public int Group;

    /// <summary>The order of the triangles' corners is reversed.</summary>
    public bool IsMirrored;

    /// <summary>Where it shines it marks the picture, for a glow around it.</summary>
    public bool Shines;

    /// <summary>Its mesh stays as it is, so that one call can draw it together with others.</summary>
    public bool IsStill;

    public bool HasBones;

    /// <summary>Before the camera.</summary>
    public float Distance;

    /// <summary>If it is see-through: how many flat things are drawn before it.</summary>
    public int FlatBefore;

    /// <summary>Something stands before all of it.</summary>
    public bool IsHidden;

    /// <summary>The index among all copies in the frame, for the painter; -1 while the item can't be drawn.</summary>
    public int Copy;

    public Gl.GlModels.Model? Model;
}

/// <summary>All items that one camera draws, in their order.</summary>
internal sealed class DrawList
{
    private const int FirstSeeThrough = 2501;
    private const int SeeThroughQueue = 3000;

    // For solid things only the shape matters, not the material.
    private const int WholeShadow = 0;

    // Made once: sorting would make one each time.
    private static readonly Comparison<DrawItem> s_order = Compare;

    private readonly LookGatherer _looks = new();
    private readonly SmallThings _small = new();
    private DrawItem[] _items = new DrawItem[256];
    private Vector3 _eye;
    private Vector3 _forward;
    private int _shineMask;
    private bool _isForShadows;

    public int Count { get; private set; }

    public Span<DrawItem> Items => _items.AsSpan(0, Count);

    /// <param name="shineMask">Layers whose things mark where they shine.</param>
    public void Begin(Vector3 eye, Vector3 forward, int shineMask = 0, bool isForShadows = false)
    {
        // Otherwise the items that a fuller picture left at the end would keep their renderers alive.
        Array.Clear(_items, 0, Count);
        (Count, _eye, _forward, _shineMask, _isForShadows) = (0, eye, forward, shineMask, isForShadows);
    }

    public void Add(Renderer renderer, Mesh mesh, int part, Material? material)
    {
        if (!Alive(material) || material.IsUnseen || renderer.IsUnseen || part < 0 || mesh.Triangles[part].Length == 0)
        {
            return;
        }
        var bounds = renderer.Bounds;
        if (material.Shader is { Reach: var reach and < float.PositiveInfinity } && bounds.DistanceSquared(Picture.Eye) > reach * reach)
        {
            return;
        }
        if (Count == _items.Length)
        {
            Array.Resize(ref _items, Count * 2);
        }
        var isStill = mesh.IsStill;
        _items[Count++] = new DrawItem
        {
            Renderer = renderer,
            Mesh = mesh,
            Material = material,
            Part = part,
            // A group with more than two levels replaces the whole mesh, which is enough unless each triangle takes time.
            Detail = !isStill ? 0 : _isForShadows ? mesh.Detail.ChooseForShadow(bounds) : MeshDetail.LeastTolerance > 0 || renderer.Details is not { Levels.Count: > 2 } ? mesh.Detail.Choose(bounds) : 0,
            OutlineDetail = isStill && !_isForShadows && renderer.HasOutline ? mesh.Detail.ChooseForOutline(bounds) : 0,
            Queue = material.RenderQueue,
            // A number that nothing else in this list has.
            Group = _isForShadows && material.Shader is { ThrowsWholeShadow: true } && renderer.IsSolid(material) ? WholeShadow : renderer.StandsAlone(material) ? -Count : material.Group,
            IsMirrored = !mesh.IsInWorldSpace && renderer.Transform.World.Determinant < 0,
            Shines = (_shineMask >> renderer.SceneObject.Layer & 1) != 0,
            IsStill = isStill,
            HasBones = mesh.BindPoses.Length > 0 && renderer is SkinnedRenderer,
            Distance = Vector3.Dot(bounds.Center - _eye, _forward),
        };
    }

    public void Sort() => _items.AsSpan(0, Count).Sort(s_order);

    /// <summary>Groups transparent items where their order can't be seen, and joins neighbouring particles. Call this after sorting.</summary>
    public void JoinSeeThrough(in Projection projection)
    {
        _looks.Gather(Items[SolidCount..], projection);
        var (to, count) = (SolidCount, Count);
        _small.Begin();
        for (var i = to; i < count;)
        {
            var end = i + 1;
            while (end < count && SmallThings.AreLike(_items[i], _items[end]))
            {
                end++;
            }
            _items[to++] = end - i > 1 ? _small.Join(_items.AsSpan(i, end - i)) : _items[i];
            i = end;
        }
        Count = to;
        Array.Clear(_items, Count, count - Count);
    }

    /// <summary>Whether one call draws both neighbours: different meshes that stay as they are, or copies of one that doesn't.</summary>
    public static bool IsDrawnWith(in DrawItem one, in DrawItem next)
        => next.Group == one.Group && next.IsStill == one.IsStill && next.HasBones == one.HasBones && next.IsMirrored == one.IsMirrored && next.Shines == one.Shines
            && (one.IsStill || (next.Mesh == one.Mesh && next.Part == one.Part && !one.HasBones));

    public static bool IsSeeThrough(in DrawItem item) => item.Queue >= FirstSeeThrough;

    /// <summary>How many of the sorted items are solid: the first ones.</summary>
    public int SolidCount
    {
        get
        {
            var count = Count;
            while (count > 0 && IsSeeThrough(_items[count - 1]))
            {
                count--;
            }
            return count;
        }
    }

    /// <summary>Whether something see-through is drawn before a flat thing at a distance from the camera.</summary>
    public static bool IsBehind(in DrawItem item, float distance)
        => item.Queue < SeeThroughQueue || (item.Queue == SeeThroughQueue && item.Distance >= distance);

    /// <summary>Solid things stand together when they can be drawn together; see-through ones go from far to near, unless they are to be drawn before all those.</summary>
    private static int Compare(DrawItem a, DrawItem b)
    {
        if (a.Queue != b.Queue)
        {
            return a.Queue.CompareTo(b.Queue);
        }
        if (a.Queue >= SeeThroughQueue && a.Distance != b.Distance)
        {
            return b.Distance.CompareTo(a.Distance);
        }
        return a.Group != b.Group ? a.Group.CompareTo(b.Group)
            : a.IsStill != b.IsStill ? a.IsStill.CompareTo(b.IsStill)
            : a.HasBones != b.HasBones ? a.HasBones.CompareTo(b.HasBones)
            : a.IsMirrored != b.IsMirrored ? a.IsMirrored.CompareTo(b.IsMirrored)
            : a.Shines != b.Shines ? a.Shines.CompareTo(b.Shines)
            : !a.IsStill && a.Mesh != b.Mesh ? a.Mesh.InstanceId.CompareTo(b.Mesh.InstanceId)
            : !a.IsStill && a.Part != b.Part ? a.Part.CompareTo(b.Part)
            // Near things first: they hide others, which then needn't be lit.
            : a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance)
            : a.Renderer.InstanceId.CompareTo(b.Renderer.InstanceId);
    }
}
