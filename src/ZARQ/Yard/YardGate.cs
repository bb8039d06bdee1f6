using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Physics;

namespace ZARQ.Yard;

/// <summary>Two wings that swing open and shut. Whoever is on the way finds another one, or the old one back.</summary>
public sealed class YardGate : YardToy
{
    private const float OpenTurn = 105;

    private PathObstacle _obstacle;
    private bool _isOpen;

    [Authored]
    private Transform _left;

    [Authored]
    private Transform _right;

    public override void Touch()
    {
        base.Touch();
        _isOpen = !_isOpen;
        _obstacle.ComponentEnabled = !_isOpen;
        // What rolls bounces off it only when it is shut; fingers feel it always.
        GetComponent<Collider>().IsTrigger = _isOpen;
        var turn = _isOpen ? OpenTurn : 0;
        Swing(_left, -turn);
        Swing(_right, 180 + turn);
    }

    protected override void OnCreated() => _obstacle = GetComponent<PathObstacle>();

    private static void Swing(Transform wing, float turn)
    {
        Tweens.Kill(wing);
        wing.TweenLocalRotation(Quaternion.FromEuler(new Vector3(0, turn, 0)), 0.9f).WithEase(Ease.OutBack);
    }
}
