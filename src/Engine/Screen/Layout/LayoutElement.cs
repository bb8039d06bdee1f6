/*
 * Holds sizes that LayoutSize weighs against those of the object's other components, value by
 * value. A negative value is passed over there, so a set minimum can stand beside a preferred size
 * that comes from a text. 0 does count and can override a larger size of lower priority.
 */
using Engine.Objects;

namespace Engine.Screen.Layout;

/// <summary>Sets the size of an object in a layout, instead of the size of its picture or text. -1 keeps that size.</summary>
public class LayoutElement : CanvasComponent, ILayoutSize
{
    private bool _ignoresLayout;
    private float _minWidth = -1;
    private float _minHeight = -1;
    private float _preferredWidth = -1;
    private float _preferredHeight = -1;
    private float _flexibleWidth = -1;
    private float _flexibleHeight = -1;

    /// <summary>The object keeps its place in spite of its parent's layout.</summary>
    [Authored]
    public bool IgnoresLayout { get => _ignoresLayout; set => SetLayout(ref _ignoresLayout, value); }

    [Authored]
    public float MinWidth { get => _minWidth; set => SetLayout(ref _minWidth, value); }

    [Authored]
    public float MinHeight { get => _minHeight; set => SetLayout(ref _minHeight, value); }

    [Authored]
    public float PreferredWidth { get => _preferredWidth; set => SetLayout(ref _preferredWidth, value); }

    [Authored]
    public float PreferredHeight { get => _preferredHeight; set => SetLayout(ref _preferredHeight, value); }

    /// <summary>
    /// In a row, leftover room is split in proportion: 100 left between shares of 1 and 3 gives 25
    /// and 75.
    /// </summary>
    [Authored]
    public float FlexibleWidth { get => _flexibleWidth; set => SetLayout(ref _flexibleWidth, value); }

    [Authored]
    public float FlexibleHeight { get => _flexibleHeight; set => SetLayout(ref _flexibleHeight, value); }

    /// <summary>
    /// Above the 0 of a LayoutGroup, so these values win over a group on the same object.
    /// </summary>
    [Authored]
    public int LayoutPriority { get; set; } = 1;

    public float GetMinSize(Axis axis) => axis == Axis.Horizontal ? _minWidth : _minHeight;

    public float GetPreferredSize(Axis axis) => axis == Axis.Horizontal ? _preferredWidth : _preferredHeight;

    public float GetFlexibleSize(Axis axis) => axis == Axis.Horizontal ? _flexibleWidth : _flexibleHeight;
}
