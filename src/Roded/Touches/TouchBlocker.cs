using Engine.Objects;

namespace Roded.Touches;

/// <summary>Swallows every touch over its collider.</summary>
public class TouchBlocker : SceneComponent
{
    public TouchPriority Priority = TouchPriority.Interface6;

    [NotAuthored]
    public BlockingComponent BlockingComponent;

    protected override void OnFirstFrame()
    {
        BlockingComponent = new BlockingComponent(this);
        BlockingComponent.RegisterTouchComponent(Priority);
    }

    protected override void OnDestroyed()
    {
        BlockingComponent?.UnregisterTouchComponent();
        BlockingComponent = null;
    }
}
