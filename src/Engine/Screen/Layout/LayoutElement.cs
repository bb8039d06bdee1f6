using Engine.Objects;

namespace Engine.Screen.Layout;

/// <summary>Says what size something wants in a layout, instead of what its picture or text would ask for. -1 leaves it to them.</summary>
public class LayoutElement : CanvasComponent, ILayoutSize
{
    private bool _ignoresLayout;
    private float _minWidth = -1;
    private float _minHeight = -1;
    private float _preferredWidth = -1;
    private float _preferredHeight = -1;
    private float _flexibleWidth = -1;
    private float _flexibleHeight = -1;

    /// <summary>Stands where it stands, whatever its parent lays out.</summary>
    [Authored]
    public bool IgnoresLayout { get => _ignoresLayout; set => Set(ref _ignoresLayout, value); }

    [Authored]
    public float MinWidth { get => _minWidth; set => Set(ref _minWidth, value); }

    [Authored]
    public float MinHeight { get => _minHeight; set => Set(ref _minHeight, value); }

    [Authored]
    public float PreferredWidth { get => _preferredWidth; set => Set(ref _preferredWidth, value); }

    [Authored]
    public float PreferredHeight { get => _preferredHeight; set => Set(ref _preferredHeight, value); }

    [Authored]
    public float FlexibleWidth { get => _flexibleWidth; set => Set(ref _flexibleWidth, value); }

    [Authored]
    public float FlexibleHeight { get => _flexibleHeight; set => Set(ref _flexibleHeight, value); }

    [Authored]
    public int LayoutPriority { get; set; } = 1;

    public float GetMinSize(Axis axis) => axis == Axis.Horizontal ? _minWidth : _minHeight;

    public float GetPreferredSize(Axis axis) => axis == Axis.Horizontal ? _preferredWidth : _preferredHeight;

    public float GetFlexibleSize(Axis axis) => axis == Axis.Horizontal ? _flexibleWidth : _flexibleHeight;

    private void Set<T>(ref T field, T value) where T : struct
    {
        if (!field.Equals(value))
        {
            field = value;
            MarkLayout();
        }
    }
}
