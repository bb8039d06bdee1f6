/*
 * Recomputes the cell size and spacing of the GridLayoutGroup found by GetComponent each time
 * OnResized runs. OnEnabled settles the starting size and spacing, OnResized scales from them, and
 * OnDisabled writes them back to the group. Without a live group, all three leave the layout
 * alone.
 */
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;

namespace Roded.UI.Utilities;

/// <summary>Gives a grid with a fixed number of columns square cells that fill the width.</summary>
public sealed class GridLayoutGroupScaler : CanvasComponent
{
    [Authored]
    private RectTransform _parentRectTransform;

    [Authored]
    private Vector2 _initialCellSize;

    [Authored]
    private Vector2 _initialSpacing;

    private GridLayoutGroup _layoutGroup;

    protected override void OnCreated()
    {
        base.OnCreated();
        _layoutGroup = GetComponent<GridLayoutGroup>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!Alive(_layoutGroup))
        {
            return;
        }
        // A zero vector means that nothing was authored, so the group's own value is taken; an
        // authored value stays.
        if (_initialCellSize.Equals(default))
        {
            _initialCellSize = _layoutGroup.CellSize;
        }
        if (_initialSpacing.Equals(default))
        {
            _initialSpacing = _layoutGroup.Spacing;
        }
    }

    protected override void OnDisabled()
    {
        if (Alive(_layoutGroup))
        {
            (_layoutGroup.CellSize, _layoutGroup.Spacing) = (_initialCellSize, _initialSpacing);
        }
        base.OnDisabled();
    }

    protected override void OnResized()
    {
        base.OnResized();
        // A count below one must stop here, because the width is divided by it next.
        if (!Alive(_layoutGroup) || !Alive(_parentRectTransform) || _layoutGroup.Constraint != GridConstraint.FixedColumnCount || _layoutGroup.ConstraintCount < 1)
        {
            return;
        }
        var count = _layoutGroup.ConstraintCount;
        var side = _parentRectTransform.Size.X / count - 0.5f * _layoutGroup.Spacing.X * count;
        _layoutGroup.CellSize = new Vector2(side, side);
        // Spacing keeps its proportion to the cell: from a starting cell of 100 and spacing of 10,
        // a side of 80 gives 8. A starting width of zero can't be divided by.
        if (_initialCellSize.X > 0)
        {
            _layoutGroup.Spacing = _initialSpacing * (side / _initialCellSize.X);
        }
    }
}
