using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Layout;

public enum FitMode
{
    Unconstrained,
    MinSize,
    PreferredSize,
}

/// <summary>Gives its own rectangle the size that its content wants.</summary>
public class ContentSizeFitter : CanvasComponent, ILayoutController
{
    [Authored]
    public FitMode HorizontalFit { get; set; }

    [Authored]
    public FitMode VerticalFit { get; set; }

    public void Measure(Axis axis)
    {
    }

    public void Place(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? HorizontalFit : VerticalFit;
        if (fit != FitMode.Unconstrained)
        {
            var size = RectTransform.Size;
            size[(int)axis] = fit == FitMode.MinSize ? LayoutSize.Min(RectTransform, axis) : LayoutSize.Preferred(RectTransform, axis);
            RectTransform.Size = size;
        }
    }

    protected internal override void OnResized() => MarkLayout();
}

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>As large as possible within the parent.</summary>
    FitInParent,

    /// <summary>Covers the parent and may reach beyond it.</summary>
    EnvelopeParent,
}

/// <summary>Keeps the shape of its own rectangle.</summary>
public class AspectRatioFitter : CanvasComponent, ILayoutController
{
    [Authored]
    public AspectMode Mode { get; set; }

    /// <summary>Width by height.</summary>
    [Authored]
    public float AspectRatio { get; set; } = 1;

    public void Measure(Axis axis)
    {
    }

    public void Place(Axis axis)
    {
        if (AspectRatio <= 0 || Mode == AspectMode.None)
        {
            return;
        }
        var size = RectTransform.Size;
        if (Mode is AspectMode.FitInParent or AspectMode.EnvelopeParent)
        {
            if (RectTransform.Parent is not RectTransform parent)
            {
                return;
            }
            // With its anchors in the parent's corners the rectangle hears when the parent gets another size.
            (RectTransform.AnchorMin, RectTransform.AnchorMax) = (Vector2.Zero, Vector2.One);
            var (width, height) = (parent.Size.Y * AspectRatio, parent.Size.X / AspectRatio);
            size = width < parent.Size.X == (Mode == AspectMode.FitInParent) ? new Vector2(width, parent.Size.Y) : new Vector2(parent.Size.X, height);
        }
        else if (Mode == AspectMode.WidthControlsHeight)
        {
            size.Y = size.X / AspectRatio;
        }
        else
        {
            size.X = size.Y * AspectRatio;
        }
        RectTransform.Size = size;
    }

    protected internal override void OnResized() => MarkLayout();
}
