using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Layout;

/// <summary>Places its children one after another.</summary>
public abstract class LinearLayoutGroup : LayoutGroup
{
    private float _spacing;

    [Authored]
    public float Spacing { get => _spacing; set => SetLayout(ref _spacing, value); }

    /// <summary>Gives the children the widths they want, or leaves them as they are.</summary>
    [Authored]
    public bool SetsWidths { get; set; } = true;

    [Authored]
    public bool SetsHeights { get; set; } = true;

    /// <summary>Shares out room that is left over even among children that don't ask for it.</summary>
    [Authored]
    public bool ExpandsWidths { get; set; }

    [Authored]
    public bool ExpandsHeights { get; set; }

    /// <summary>The way in which the children follow each other.</summary>
    protected abstract Axis Direction { get; }

    public override void Measure(Axis axis)
    {
        base.Measure(axis);
        var isAlong = axis == Direction;
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in Children)
        {
            var wants = WantedBy(child, axis);
            min = isAlong ? min + wants.Min : MathF.Max(min, wants.Min);
            preferred = isAlong ? preferred + wants.Preferred : MathF.Max(preferred, wants.Preferred);
            flexible = isAlong ? flexible + wants.Flexible : MathF.Max(flexible, wants.Flexible);
        }
        var around = PaddingOf(axis) + (isAlong ? Spacing * Math.Max(0, Children.Count - 1) : 0);
        SetSizes(axis, min + around, MathF.Max(min, preferred) + around, flexible);
    }

    public override void Place(Axis axis)
    {
        var room = RectTransform.Size[(int)axis] - PaddingOf(axis);
        if (axis == Direction)
        {
            PlaceAlong(axis, room);
            return;
        }
        foreach (var child in Children)
        {
            var wants = WantedBy(child, axis);
            var taken = Math.Clamp(room, wants.Min, MathF.Max(wants.Min, wants.Flexible > 0 ? room : wants.Preferred));
            PlaceInSlot(child, axis, PaddingBefore(axis) + (room - taken) * AlignmentOf(axis), taken);
        }
    }

    private void PlaceAlong(Axis axis, float room)
    {
        var spacing = Spacing * Math.Max(0, Children.Count - 1);
        float min = GetMinSize(axis) - PaddingOf(axis) - spacing, preferred = GetPreferredSize(axis) - PaddingOf(axis) - spacing, flexible = GetFlexibleSize(axis);
        room -= spacing;
        // Up to their preferred sizes all children grow equally. Further room goes to the flexible ones.
        var growth = preferred > min ? Maths.Clamp01((room - min) / (preferred - min)) : 1;
        var left = MathF.Max(0, room - preferred);
        var before = PaddingBefore(axis) + (flexible > 0 ? 0 : left * AlignmentOf(axis));
        foreach (var child in Children)
        {
            var wants = WantedBy(child, axis);
            var taken = Maths.Lerp(wants.Min, wants.Preferred, growth) + (flexible > 0 ? left * wants.Flexible / flexible : 0);
            PlaceInSlot(child, axis, before, taken);
            before += taken + Spacing;
        }
    }

    private void PlaceInSlot(RectTransform child, Axis axis, float before, float slot)
    {
        if (SetsSizes(axis))
        {
            PlaceChild(child, axis, before, slot);
            return;
        }
        PlaceChild(child, axis, before + (slot - child.Size[(int)axis]) * AlignmentOf(axis), null);
    }

    private bool SetsSizes(Axis axis) => axis == Axis.Horizontal ? SetsWidths : SetsHeights;

    private (float Min, float Preferred, float Flexible) WantedBy(RectTransform child, Axis axis)
    {
        var share = (axis == Axis.Horizontal ? ExpandsWidths : ExpandsHeights) ? 1 : 0;
        if (!SetsSizes(axis))
        {
            var size = child.Size[(int)axis];
            return (size, size, share);
        }
        return (LayoutSize.Min(child, axis), LayoutSize.Preferred(child, axis), MathF.Max(share, LayoutSize.Flexible(child, axis)));
    }
}

/// <summary>Places its children side by side, the first one on the left.</summary>
public class HorizontalLayoutGroup : LinearLayoutGroup
{
    protected override Axis Direction => Axis.Horizontal;
}

/// <summary>Places its children below each other, the first one on top.</summary>
public class VerticalLayoutGroup : LinearLayoutGroup
{
    protected override Axis Direction => Axis.Vertical;
}
