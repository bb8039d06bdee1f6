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
    public int Queue;
    public int Group;

    /// <summary>Its triangles run the other way round.</summary>
    public bool IsMirrored;

    /// <summary>Before the camera, for what is see-through.</summary>
    public float Distance;
}

/// <summary>What one camera draws, in the order in which it is drawn.</summary>
internal sealed class DrawList
{
    private const int FirstSeeThrough = 2501;
    private const int SeeThroughQueue = 3000;

    // Made once: sorting would make one each time.
    private static readonly Comparison<DrawItem> s_order = Compare;

    // As many copies of one mesh are few calls already.
    private const int FewCopies = 2;

    private readonly SmallThings _small = new();
    private DrawItem[] _items = new DrawItem[256];
    private Vector3 _eye;
    private Vector3 _forward;

    public int Count { get; private set; }

    public ReadOnlySpan<DrawItem> Items => _items.AsSpan(0, Count);

    public void Begin(Vector3 eye, Vector3 forward)
    {
        // What a fuller picture left at the end would never be let go.
        Array.Clear(_items, 0, Count);
        (Count, _eye, _forward) = (0, eye, forward);
    }

    public void Add(Renderer renderer, Mesh mesh, int part, Material? material)
    {
        if (!Alive(material) || part < 0 || mesh.Triangles[part].Length == 0)
        {
            return;
        }
        if (Count == _items.Length)
        {
            Array.Resize(ref _items, Count * 2);
        }
        _items[Count++] = new DrawItem
        {
            Renderer = renderer,
            Mesh = mesh,
            Material = material,
            Part = part,
            Queue = material.RenderQueue,
            // A number that nothing else in this list has.
            Group = renderer.StandsAlone(material) ? -Count : material.Group,
            IsMirrored = !mesh.IsInWorldSpace && renderer.Transform.World.Determinant < 0,
            Distance = Vector3.Dot(renderer.Bounds.Center - _eye, _forward),
        };
    }

    public void Sort() => _items.AsSpan(0, Count).Sort(s_order);

    /// <summary>Makes one of the small solid things that stand alone, and one of neighbouring sparks; after they were sorted.</summary>
    public void JoinSmallThings()
    {
        var (to, solid, count) = (0, SolidCount, Count);
        _small.Begin();
        for (var i = 0; i < solid;)
        {
            var end = i + 1;
            while (end < solid && IsDrawnWith(_items[i], _items[end]))
            {
                end++;
            }
            var isSmall = end - i <= FewCopies && SmallThings.Takes(_items[i]);
            for (; i < end; i++)
            {
                if (isSmall && !_items[i].Renderer.HasOverrides)
                {
                    _small.Add(_items[i]);
                }
                else
                {
                    _items[to++] = _items[i];
                }
            }
        }
        to = _small.End(_items, to);
        for (var i = solid; i < count;)
        {
            var end = i + 1;
            if (SmallThings.TakesParticles(_items[i]))
            {
                while (end < count && _items[end].Material == _items[i].Material && SmallThings.TakesParticles(_items[end]))
                {
                    end++;
                }
            }
            _items[to++] = end - i > 1 ? _small.Join(_items.AsSpan(i, end - i)) : _items[i];
            i = end;
        }
        Count = to;
        Array.Clear(_items, Count, count - Count);
    }

    /// <summary>Whether neighbours are copies that one call draws.</summary>
    public static bool IsDrawnWith(in DrawItem one, in DrawItem next)
        => next.Mesh == one.Mesh && next.Part == one.Part && next.Group == one.Group && next.IsMirrored == one.IsMirrored;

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

    /// <summary>Solid things stand together when they can be drawn together; see-through ones go from far to near.</summary>
    private static int Compare(DrawItem a, DrawItem b)
    {
        if (a.Queue != b.Queue)
        {
            return a.Queue.CompareTo(b.Queue);
        }
        if (IsSeeThrough(a) && a.Distance != b.Distance)
        {
            return b.Distance.CompareTo(a.Distance);
        }
        return a.Group != b.Group ? a.Group.CompareTo(b.Group)
            : a.Mesh != b.Mesh ? a.Mesh.InstanceId.CompareTo(b.Mesh.InstanceId)
            : a.Part != b.Part ? a.Part.CompareTo(b.Part)
            : a.IsMirrored != b.IsMirrored ? a.IsMirrored.CompareTo(b.IsMirrored)
            // What stands before others hides them, which saves the work of lighting them.
            : a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance)
            : a.Renderer.InstanceId.CompareTo(b.Renderer.InstanceId);
    }
}
