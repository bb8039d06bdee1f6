using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Puts an object on, in or beside a loaded model of any size.</summary>
public class AssetVisualBoundsBehaviour : SelfTriggeringBehavior
{
    /// <summary>0 is the lower corner of the model, 1 the upper one.</summary>
    [Serializable]
    public class ExtentLimits
    {
        public float XRatio;
        public float YRatio;
        public float ZRatio;
    }

    [Authored]
    protected AssetVisual _assetVisual;

    [Authored]
    protected bool _moveOutOfBounds;

    [Authored]
    protected Transform _transformToMove;

    [Authored]
    protected ExtentLimits _extentLimits = new();

    /// <summary>Above 0 for each axis along which it moves.</summary>
    [Authored]
    protected Vector3 _movementAxis;

    public AssetVisual AssetVisual
    {
        set => _assetVisual = value;
    }

    public static float GetRatioValue(float ratio, float min, float max) => Maths.LerpUnclamped(min, max, ratio);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _assetVisual = IfAlive(_assetVisual) ?? CurrentWorldObject?.AssetVisual;
    }

    public override void TriggerBehavior()
    {
        if (!Alive(_assetVisual))
        {
            return;
        }
        base.TriggerBehavior();
        if (_moveOutOfBounds && Alive(_transformToMove))
        {
            var (min, max, at) = (_assetVisual.Min, _assetVisual.Max, _transformToMove.Position);
            _transformToMove.Position = new Vector3(
                _movementAxis.X > 0 ? GetRatioValue(_extentLimits.XRatio, min.X, max.X) : at.X,
                _movementAxis.Y > 0 ? GetRatioValue(_extentLimits.YRatio, min.Y, max.Y) : at.Y,
                _movementAxis.Z > 0 ? GetRatioValue(_extentLimits.ZRatio, min.Z, max.Z) : at.Z);
        }
    }
}
