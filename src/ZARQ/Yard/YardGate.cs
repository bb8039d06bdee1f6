using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.Yard;

/// <summary>A wall that sinks into the ground and comes up again. Whoever is on the way finds another one, or the old one back.</summary>
public sealed class YardGate : YardToy
{
    private const float Depth = 1.25f;

    private PathObstacle _obstacle = null!;
    private bool _isOpen;

    /// <summary>What moves.</summary>
    [Authored]
    private Transform _wall = null!;

    public override void Touch()
    {
        base.Touch();
        _isOpen = !_isOpen;
        _obstacle.ComponentEnabled = !_isOpen;
        Tweens.Kill(_wall);
        _wall.TweenLocalPosition(_isOpen ? Vector3.Down * Depth : Vector3.Zero, 0.7f).WithEase(_isOpen ? Ease.InBack : Ease.OutBack);
    }

    protected override void OnCreated() => _obstacle = GetComponent<PathObstacle>()!;
}
