using Engine.Objects;

namespace Roded.Touches;

/// <summary>Tells of a tap as soon as the finger comes down.</summary>
public class TappableComponent(SceneComponent owner) : BaseTouchComponent(owner, true)
{
    public readonly ITappable TappableObj = Require<ITappable>(owner, "tappable", "tappable");

    public override bool FingerBegin(TouchEvent touch) => TappableObj.OnTapped(touch);
}
