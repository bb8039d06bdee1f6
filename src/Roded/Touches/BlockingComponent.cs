using Engine.Objects;

namespace Roded.Touches;

/// <summary>Takes every finger and does nothing with it.</summary>
public class BlockingComponent : BaseTouchComponent
{
    public BlockingComponent(SceneComponent owner) : base(owner, true) => TouchHandler.HandleMultipleTouch = true;

    public override bool FingerBegin(TouchEvent touch) => true;
}
