/*
 * Lays out children in equal cells, filled row by row from the top left. Measuring widths collects
 * the children and asks for a width, and placing then sets them across. Heights come second,
 * because a flexible column count follows from the settled width.
 */
using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Layout;

public enum GridConstraint
{
    /// <summary>As many in a row as there is room for.</summary>
    Flexible,
    FixedColumnCount,
    FixedRowCount,
}

/// <summary>Places its children in rows of equal cells.</summary>
public class GridLayoutGroup : LayoutGroup
{
    private Vector2 _cellSize = new(100, 100);
    private Vector2 _spacing;

    [Authored]
    public Vector2 CellSize { get => _cellSize; set => SetLayout(ref _cellSize, value); }

    [Authored]
    public Vector2 Spacing { get => _spacing; set => SetLayout(ref _spacing, value); }

    [Authored]
    public GridConstraint Constraint { get; set; }

    /// <summary>The number of columns or rows, where it is fixed.</summary>
    [Authored]
    public int ConstraintCount { get; set; } = 2;

    public override void Measure(Axis axis)
    {
        base.Measure(axis);
        if (axis == Axis.Vertical)
        {
            var height = LengthOf(RowsWith(Columns), axis);
            SetSizes(axis, height, height, -1);
            return;
        }
        // Without a fixed number it would like to be about as wide as high, and can do with one column.
        var preferred = Constraint == GridConstraint.Flexible ? (int)MathF.Ceiling(MathF.Sqrt(Children.Count)) : Columns;
        SetSizes(axis, LengthOf(Constraint == GridConstraint.Flexible ? 1 : preferred, axis), LengthOf(preferred, axis), -1);
    }

    public override void Place(Axis axis)
    {
        int columns = Columns, along = (int)axis;
        // Only occupied columns count, so that a short row is aligned as a block: 2 children with
        // room for 5 columns take 2.
        var used = axis == Axis.Horizontal ? Math.Min(columns, Math.Max(1, Children.Count)) : RowsWith(columns);
        var before = PaddingBefore(axis) + (RectTransform.Size[along] - LengthOf(used, axis)) * AlignmentOf(axis);
        for (var i = 0; i < Children.Count; i++)
        {
            var cell = axis == Axis.Horizontal ? i % columns : i / columns;
            PlaceChild(Children[i], axis, before + cell * (_cellSize[along] + _spacing[along]), _cellSize[along]);
        }
    }

    /// <summary>
    /// At least 1, as rows and cells are found by dividing by it. One gap is added to the room
    /// because n cells have n - 1 gaps: a width of 320 without padding, cells of 100 and gaps of 10
    /// give 330 / 110 = 3. The 0.001 keeps rounding from losing a column that just fits.
    /// </summary>
    private int Columns => Constraint switch
    {
        GridConstraint.FixedColumnCount => Math.Max(1, ConstraintCount),
        GridConstraint.FixedRowCount => Math.Max(1, (Children.Count + ConstraintCount - 1) / Math.Max(1, ConstraintCount)),
        _ => Math.Max(1, (int)((RectTransform.Size.X - PaddingOf(Axis.Horizontal) + _spacing.X + 0.001f) / MathF.Max(1, _cellSize.X + _spacing.X))),
    };

    /// <summary>
    /// Rounds up: 7 children in 3 columns give 9 / 3 = 3 rows, no children give 0.
    /// </summary>
    private int RowsWith(int columns) => (Children.Count + columns - 1) / columns;

    private float LengthOf(int cells, Axis axis)
        => PaddingOf(axis) + cells * _cellSize[(int)axis] + Math.Max(0, cells - 1) * _spacing[(int)axis];
}
