using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a figure move faster or slower.</summary>
public class AnimationSpeedBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private Animator _animator;

    [Authored]
    private float _animationSpeed = 1;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(_animator)?.Speed = _animationSpeed;
    }
}
