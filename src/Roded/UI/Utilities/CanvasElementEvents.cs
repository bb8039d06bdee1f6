using System;
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI.Utilities;

/// <summary>Tells when the canvases were next brought up to date, after it was switched on or asked to tell again.</summary>
public sealed class CanvasElementEvents : CanvasComponent, ICanvasElement
{
    public event Action GraphicUpdateCompleted;
    public event Action LayoutCompleted;

    /// <summary>Once for each stage.</summary>
    public event Action Rebuilt;

    /// <summary>Lays this out now, and tells after the next update.</summary>
    public void ForceRebuild()
    {
        Canvas.ForceLayout(RectTransform);
        CanvasUpdates.Register(this);
    }

    public void OnRebuild(CanvasStage stage) => Guard.Raise(Rebuilt);

    public void OnLayoutCompleted() => Guard.Raise(LayoutCompleted);

    public void OnGraphicsCompleted() => Guard.Raise(GraphicUpdateCompleted);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CanvasUpdates.Register(this);
    }

    protected override void OnDisabled()
    {
        CanvasUpdates.Unregister(this);
        base.OnDisabled();
    }
}
