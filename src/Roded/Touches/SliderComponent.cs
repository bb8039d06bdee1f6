using Engine.Objects;

namespace Roded.Touches;

/// <summary>Follows one finger at a time.</summary>
public class SliderComponent(SceneComponent owner) : BaseTouchComponent(owner, true)
{
    public readonly ITouchable DraggableObj = Require<ITouchable>(owner, "draggable", "draggable");

    public override bool FingerBegin(TouchEvent touch) => TouchHandler.ClaimedTouches.Count == 0 && DraggableObj.OnTouchBegan(touch);

    public override void FingerMove(TouchEvent touch) => DraggableObj.OnTouchMoved(touch);

    public override void FingerEnd(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);

    public override void FingerCancel(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);
}
