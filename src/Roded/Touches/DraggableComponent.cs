using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Touches;

public enum DragAxis
{
    XAxis = 0,
    YAxis = 1,
    ZAxis = 2,
    XyAxis = 3,
    XzAxis = 4,
    YzAxis = 5,
    AllAxis = 6,
}

/// <summary>Moves its owner with the finger, at the depth where it was grabbed.</summary>
public class DraggableComponent : BaseTouchComponent
{
    public Camera AssignedCamera;

    public readonly ITouchable DraggableObj;

    private DragAxis _axis = DragAxis.AllAxis;
    private Vector3 _offSet;
    private Vector3 _screenPoint;

    public DraggableComponent(SceneComponent owner) : this(owner, Picture.MainCamera)
    {
    }

    public DraggableComponent(SceneComponent owner, Camera camera) : base(owner, true)
    {
        DraggableObj = owner as ITouchable;
        AssignedCamera = camera;
    }

    public DragAxis Axis
    {
        get => _axis;
        set => _axis = value;
    }

    public override bool FingerBegin(TouchEvent touch)
    {
        if (TouchHandler.ClaimedTouches.Count > 0 || !Alive(DraggableObj) || !Alive(Owner) || !Alive(AssignedCamera) || !DraggableObj.OnTouchBegan(touch))
        {
            return false;
        }
        _offSet = Owner.Transform.Position;
        _screenPoint = AssignedCamera.WorldToScreen(_offSet);
        _offSet -= Selected(WorldPoint(touch));
        return true;
    }

    public override void FingerMove(TouchEvent touch)
    {
        if (Alive(Owner) && Alive(AssignedCamera))
        {
            Owner.Transform.Position = _offSet + Selected(WorldPoint(touch));
            DraggableObj.OnTouchMoved(touch);
        }
    }

    public override void FingerEnd(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);

    public override void FingerCancel(TouchEvent touch) => DraggableObj.OnTouchEnded(touch);

    private Vector3 WorldPoint(TouchEvent touch) => AssignedCamera.ScreenToWorld(new Vector3(touch.Position.X, touch.Position.Y, _screenPoint.Z));

    private Vector3 Selected(Vector3 point) => new(
        _axis is DragAxis.XAxis or DragAxis.XyAxis or DragAxis.XzAxis or DragAxis.AllAxis ? point.X : 0,
        _axis is DragAxis.YAxis or DragAxis.XyAxis or DragAxis.YzAxis or DragAxis.AllAxis ? point.Y : 0,
        _axis is DragAxis.ZAxis or DragAxis.XzAxis or DragAxis.YzAxis or DragAxis.AllAxis ? point.Z : 0);
}
