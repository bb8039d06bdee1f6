using Engine.Objects;
using Roded.Curves;

namespace ZARQ.WorldObjects;

/// <summary>Puts its object at a share of a path, and sets a <see cref="BezierRatioTriggerBehaviour"/> to the same place.</summary>
public sealed class BezierPathPlacementHelper : SceneComponent
{
    [Authored, Needed]
    private BezierPath _bezierPath;

    /// <summary>0 to 1.</summary>
    [Authored]
    private float _bezierPathRatio;

    [Authored]
    private BezierRatioTriggerBehaviour _ratioTriggerBehaviour;

    protected override void OnCreated()
    {
        if (Alive(_bezierPath))
        {
            if (!_bezierPath.IsPreCalculated)
            {
                _bezierPath.PreCalculatePoints();
                _bezierPath.UpdateLength();
            }
            Transform.Position = _bezierPath.GetPointOnPath(_bezierPathRatio);
            IfAlive(_ratioTriggerBehaviour)?.RatioToTrigger = _bezierPathRatio;
        }
    }
}
