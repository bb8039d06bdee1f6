using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Engine.Screen.Layout;

/// <summary>Places the children of its object and says how much room they want together.</summary>
public abstract class LayoutGroup : CanvasComponent, ILayoutSize, ILayoutController
{
    private readonly List<RectTransform> _children = [];
    private Vector2 _min;
    private Vector2 _preferred;
    private Vector2 _flexible;
    private Vector4 _padding;
    private TextAlignment _alignment;

    /// <summary>Left, bottom, right and top.</summary>
    [Authored]
    public Vector4 Padding { get => _padding; set => SetLayout(ref _padding, value); }

    /// <summary>Where the children stand when there is more room than they take.</summary>
    [Authored]
    public TextAlignment Alignment { get => _alignment; set => SetLayout(ref _alignment, value); }

    public virtual int LayoutPriority => 0;

    /// <summary>The children in the layout: active ones that don't ignore it. The list is set when the widths are measured.</summary>
    protected IReadOnlyList<RectTransform> Children => _children;

    public float GetMinSize(Axis axis) => _min[(int)axis];

    public float GetPreferredSize(Axis axis) => _preferred[(int)axis];

    public float GetFlexibleSize(Axis axis) => _flexible[(int)axis];

    public virtual void Measure(Axis axis)
    {
        if (axis == Axis.Vertical)
        {
            return;
        }
        _children.Clear();
        foreach (var child in Transform.ChildList)
        {
            if (child is RectTransform place && place.SceneObject.ActiveInHierarchy && place.SceneObject.GetComponent<LayoutElement>() is not { ComponentEnabled: true, IgnoresLayout: true })
            {
                _children.Add(place);
            }
        }
    }

    public abstract void Place(Axis axis);

    protected internal override void OnResized() => MarkLayout();

    protected void SetSizes(Axis axis, float min, float preferred, float flexible)
    {
        _min[(int)axis] = min;
        _preferred[(int)axis] = preferred;
        _flexible[(int)axis] = flexible;
    }

    /// <summary>The sum of both paddings along an axis.</summary>
    protected float PaddingOf(Axis axis) => _padding[(int)axis] + _padding[(int)axis + 2];

    /// <summary>The padding before the first child: on the left or at the top.</summary>
    protected float PaddingBefore(Axis axis) => axis == Axis.Horizontal ? _padding.X : _padding.W;

    /// <summary>0 for left or top, 0.5 for the middle, 1 for right or bottom.</summary>
    protected float AlignmentOf(Axis axis) => (axis == Axis.Horizontal ? (int)_alignment % 3 : (int)_alignment / 3) * 0.5f;

    /// <summary>Puts a child at a distance from the left or top edge, with a size unless that is its own business.</summary>
    protected static void PlaceChild(RectTransform child, Axis axis, float before, float? size)
    {
        var along = (int)axis;
        // Held at the corner where reading begins, so that nothing moves when the group grows.
        var corner = new Vector2(0, 1);
        if (!child.AnchorMin.Equals(corner) || !child.AnchorMax.Equals(corner))
        {
            var whole = child.Size;
            (child.AnchorMin, child.AnchorMax, child.SizeDelta) = (corner, corner, whole);
        }
        var delta = child.SizeDelta;
        delta[along] = size ?? delta[along];
        if (!delta.Equals(child.SizeDelta))
        {
            child.SizeDelta = delta;
        }
        var position = child.AnchoredPosition;
        position[along] = axis == Axis.Horizontal ? before + delta.X * child.Pivot.X : -before - delta.Y * (1 - child.Pivot.Y);
        if (!position.Equals(child.AnchoredPosition))
        {
            child.AnchoredPosition = position;
        }
    }
}
