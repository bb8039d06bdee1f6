using System;
using Engine.Numbers;

namespace Engine.Objects;

/// <summary>
/// The place of something on a canvas: a rectangle held by anchors in its parent's rectangle. It follows its parent at once,
/// and may be moved like any other object: then its distance from the anchors changes.
/// </summary>
public sealed class RectTransform : Transform
{
    /// <summary>Hears of each whose size or pivot is another.</summary>
    internal static Action<RectTransform> Resized = static _ => { };

    /// <summary>Hears of each that has come, gone, or got other children.</summary>
    internal static Action<RectTransform> Rearranged = static _ => { };

    private Vector2 _anchorMin = new(0.5f, 0.5f);
    private Vector2 _anchorMax = new(0.5f, 0.5f);
    private Vector2 _pivot = new(0.5f, 0.5f);
    private Vector2 _sizeDelta = new(100, 100);
    private Vector2 _size = new(100, 100);

    // The distance from the anchors as it was last set, and the local place that went with it.
    private Vector2 _distance;
    private Vector2 _place;

    /// <summary>The corner of the parent, 0 to 1, that the left and bottom edges keep to.</summary>
    [Authored]
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set
        {
            _anchorMin = value;
            Follow();
        }
    }

    /// <summary>The anchors of the right and top edges.</summary>
    [Authored]
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set
        {
            _anchorMax = value;
            Follow();
        }
    }

    /// <summary>The point of the rectangle, 0 to 1, that it turns around and is placed by.</summary>
    [Authored]
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (!_pivot.Equals(value))
            {
                _pivot = value;
                Follow(isReshaped: true);
            }
        }
    }

    /// <summary>From the anchors to the pivot.</summary>
    [Authored]
    public Vector2 AnchoredPosition
    {
        get => _distance + ((Vector2)LocalPosition - _place);
        set
        {
            (_distance, _place) = (value, LocalPosition);
            Follow();
        }
    }

    /// <summary>The size in addition to the distance between the anchors; the whole size if they are equal.</summary>
    [Authored]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            _sizeDelta = value;
            Follow();
        }
    }

    /// <summary>From the lower left anchor to that corner of the rectangle.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - Vector2.Scale(_sizeDelta, _pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper right anchor to that corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + Vector2.Scale(_sizeDelta, Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>In local space; the pivot is at zero.</summary>
    public Rect Rect => new(-Vector2.Scale(_pivot, _size), _size);

    /// <summary>The whole width and height, including the distance between the anchors.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = _sizeDelta + value - _size;
    }

    /// <summary>The corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void GetCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = ToWorld(rect.Min);
        corners[1] = ToWorld(new Vector2(rect.X, rect.Max.Y));
        corners[2] = ToWorld(rect.Max);
        corners[3] = ToWorld(new Vector2(rect.Max.X, rect.Y));
    }

    /// <summary>Fills the parent's rectangle but for a margin.</summary>
    public void Fill(float margin = 0)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        SetOffsets(new Vector2(margin, margin), new Vector2(-margin, -margin));
    }

    /// <summary>Where a ray passes through the plane of the rectangle, in its own space; null when it never does.</summary>
    public Vector2? Meet(Ray ray)
    {
        Vector3 origin = ToLocal(ray.Origin), way = VectorToLocal(ray.Direction);
        var distance = -origin.Z / way.Z;
        return way.Z != 0 && distance >= 0 ? (Vector2)(origin + way * distance) : null;
    }

    internal override void OnAttached(bool keepsWorldPose)
    {
        if (keepsWorldPose)
        {
            // Place and size stay the same, so the values relative to the anchors change.
            var parent = ParentRect;
            _place = LocalPosition;
            _distance = _place - AnchorPoint(parent);
            _sizeDelta = _size - Vector2.Scale(parent.Size, _anchorMax - _anchorMin);
        }
        Follow();
    }

    protected internal override void OnEnabled()
    {
        Resized(this);
        Rearranged(this);
    }

    protected internal override void OnDisabled()
    {
        Rearranged(this);
    }

    protected internal override void OnChildrenChanged()
    {
        Rearranged(this);
    }

    private Rect ParentRect => ParentOrNull is RectTransform parent ? parent.Rect : default;

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        _sizeDelta = max - min;
        AnchoredPosition = min + Vector2.Scale(_sizeDelta, _pivot);
    }

    // The point between the anchors that the distance counts from.
    private Vector2 AnchorPoint(Rect parent)
        => parent.Min + Vector2.Scale(parent.Size, _anchorMin + Vector2.Scale(_anchorMax - _anchorMin, _pivot));

    /// <summary>Takes the place and size that anchors and parent give it now, and lets its children do the same.</summary>
    private void Follow(bool isReshaped = false)
    {
        var parent = ParentRect;
        var distance = AnchoredPosition;
        var place = AnchorPoint(parent) + distance;
        if (!place.Equals((Vector2)LocalPosition))
        {
            LocalPosition = new Vector3(place.X, place.Y, LocalPosition.Z);
        }
        (_distance, _place) = (distance, place);

        var size = Vector2.Scale(parent.Size, _anchorMax - _anchorMin) + _sizeDelta;
        if (size.Equals(_size) && !isReshaped)
        {
            return;
        }
        _size = size;
        Touch();
        Resized(this);
        foreach (var child in ChildList)
        {
            if (child is RectTransform rectangle)
            {
                rectangle.Follow();
            }
        }
    }
}
