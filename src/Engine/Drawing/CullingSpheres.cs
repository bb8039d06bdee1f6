using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Answers whether places are in a camera's sight, from the first frame on and without a window too. Those out of sight cost
/// nothing, however many there are.
/// </summary>
public sealed class CullingSpheres : IDisposable
{
    private const int Nowhere = -1;

    private static readonly List<Watch> s_watches = [];

    // In sight until now, new or moved; all others change only when a camera finds them.
    private static List<CullingSpheres> s_due = [];
    private static List<CullingSpheres> s_looking = [];

    private readonly List<bool> _wasVisible = [];
    private Transform? _followed;
    private Action? _place;
    private Watch? _watch;
    private int _leaf = Nowhere;
    private int _lookedIn;
    private bool _isPlaced;
    private bool _isDue;
    private bool _isGone;

    public CullingSpheres() => BeDue();

    /// <summary>The view of one camera, and the spheres that may come into it.</summary>
    private sealed class Watch(Camera camera)
    {
        public Camera Camera => camera;
        public BoxTree<CullingSpheres> Tree { get; } = new();
        public Frustum Sight { get; set; }
        public Vector3 Eye { get; set; }
    }

    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            PlaceAnew();
        }
    }

    /// <summary>Centre and radius of each place to watch. If they change later, <see cref="Follow"/> tells when.</summary>
    public List<(Vector3 Center, float Radius)> Spheres { get; } = [];

    /// <summary>Spheres that are further away from the camera count as invisible.</summary>
    public float Reach { get; set; } = float.PositiveInfinity;

    /// <summary>Told of each place in the first picture, and then once when it has come into sight or left it.</summary>
    public Action<int, bool>? Changed { get; set; }

    public bool IsVisible(int sphere) => Alive(Camera) && IsVisible(sphere, new Frustum(Camera.Projection), Camera.Transform.Position);

    /// <summary>Has the places set anew whenever this one has moved, so that nobody needs to look in each frame.</summary>
    public void Follow(Transform transform, Action place)
    {
        (_followed, _place) = (transform, place);
        transform.Moved += OnMoved;
    }

    public void Dispose()
    {
        _isGone = true;
        IfAlive(_followed)?.Moved -= OnMoved;
        LeaveTree();
    }

    internal static void UpdateAll()
    {
        // The handlers that are told of a change may make more spheres due, which belong to the next round.
        (s_due, s_looking) = (s_looking, s_due);
        foreach (var one in s_looking)
        {
            one._isDue = false;
            one.Settle();
        }
        for (var i = s_watches.Count - 1; i >= 0; i--)
        {
            var watch = s_watches[i];
            if (!Alive(watch.Camera))
            {
                s_watches.RemoveAt(i);
                continue;
            }
            (watch.Sight, watch.Eye) = (new Frustum(watch.Camera.Projection), watch.Camera.Transform.Position);
            watch.Tree.Find(watch.Sight, s_looking);
        }
        foreach (var one in s_looking)
        {
            // Each sphere is checked once for each picture.
            if (!one._isGone && one._lookedIn != Picture.Number)
            {
                one._lookedIn = Picture.Number;
                one.Look();
            }
        }
        s_looking.Clear();
    }

    internal static void Reset()
    {
        s_watches.Clear();
        s_due.Clear();
        s_looking.Clear();
    }

    private void OnMoved(Transform moved) => PlaceAnew();

    private void PlaceAnew()
    {
        _isPlaced = false;
        BeDue();
    }

    private void BeDue()
    {
        if (!_isDue && !_isGone)
        {
            _isDue = true;
            s_due.Add(this);
        }
    }

    private void Settle()
    {
        if (_isPlaced || _isGone)
        {
            return;
        }
        _isPlaced = true;
        if (Alive(_followed))
        {
            // A transform tells of its next move only after its position was read.
            _ = _followed.Position;
            _place!();
        }
        if (_watch?.Camera != Camera)
        {
            LeaveTree();
            _watch = Alive(Camera) ? FindWatch(Camera) : null;
        }
        if (_watch is null || Spheres.Count == 0)
        {
            return;
        }
        var whole = BoundsOf(0);
        for (var i = 1; i < Spheres.Count; i++)
        {
            whole.Encapsulate(BoundsOf(i));
        }
        if (_leaf == Nowhere)
        {
            _leaf = _watch.Tree.Add(this, whole);
        }
        else
        {
            _watch.Tree.Move(_leaf, whole);
        }
    }

    private static Watch FindWatch(Camera camera)
    {
        var watch = s_watches.Find(known => known.Camera == camera);
        if (watch is null)
        {
            s_watches.Add(watch = new Watch(camera));
        }
        return watch;
    }

    private void LeaveTree()
    {
        if (_leaf != Nowhere)
        {
            _watch!.Tree.Remove(_leaf);
            _leaf = Nowhere;
        }
    }

    private void Look()
    {
        var hasCamera = Alive(Camera) && _watch is not null;
        for (var i = 0; i < Spheres.Count; i++)
        {
            var isVisible = hasCamera && IsVisible(i, _watch!.Sight, _watch.Eye);
            if (isVisible)
            {
                BeDue();
            }
            if (i == _wasVisible.Count)
            {
                _wasVisible.Add(!isVisible);
            }
            if (_wasVisible[i] != isVisible)
            {
                _wasVisible[i] = isVisible;
                Guard.Raise(Changed, i, isVisible);
            }
        }
    }

    private bool IsVisible(int sphere, in Frustum sight, Vector3 eye)
        => sight.Sees(BoundsOf(sphere)) && Vector3.Distance(Spheres[sphere].Center, eye) - Spheres[sphere].Radius <= Reach;

    private Bounds BoundsOf(int sphere) => new(Spheres[sphere].Center, Vector3.One * (Spheres[sphere].Radius * 2));
}
