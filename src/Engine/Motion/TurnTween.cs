using System;
using Engine.Numbers;

namespace Engine.Motion;

/// <summary>Which way something turns to its new angles.</summary>
public enum TurnWay
{
    Shortest,

    /// <summary>Through all the degrees that are given: 360 is once round.</summary>
    AsGiven,
}

/// <summary>A turn given in degrees. A relative one goes through all its degrees, or nobody would see a full round.</summary>
internal sealed class TurnTween : Tween<Vector3>
{
    private readonly Func<Quaternion> _get;
    private readonly Action<Quaternion> _set;
    private readonly Vector3 _degrees;
    private readonly TurnWay _way;
    private Vector3 _start;
    private Vector3 _end;
    private Quaternion _startTurn;
    private Quaternion _endTurn;

    public TurnTween(object target, Func<Quaternion> get, Action<Quaternion> set, Vector3 degrees, float seconds, TurnWay way)
    {
        (_get, _set, _degrees, _way) = (get, set, degrees, way);
        Target = target;
        Length = Math.Max(0, seconds);
    }

    private bool GoesAsGiven => IsRelative || _way == TurnWay.AsGiven;

    private protected override float FindWay()
    {
        _startTurn = GivenStart is { } given ? Quaternion.FromEuler(given) : _get();
        _start = GivenStart ?? _startTurn.Euler;
        _end = IsRelative ? _start + _degrees : _degrees;
        _endTurn = Quaternion.FromEuler(_end);
        return GoesAsGiven ? Vector3.Distance(_start, _end) : Quaternion.Angle(_startTurn, _endTurn);
    }

    private protected override void Show(bool tells)
    {
        var ratio = EasedRatio + (Loop == TweenLoop.Incremental ? Round : 0);
        _set(ratio == 0 ? _startTurn
            : ratio == 1 ? _endTurn
            : GoesAsGiven ? Quaternion.FromEuler(Vector3.LerpUnclamped(_start, _end, ratio))
            : Quaternion.SlerpUnclamped(_startTurn, _endTurn, ratio));
    }
}
