using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Counts a parameter up each time the state is entered, and starts over after the last number.</summary>
public sealed class IntParameterIncreaser : AnimatorBehaviour
{
    [Authored]
    private AnimatorParameter _parameter = new();

    [Authored]
    private int _maxValue;

    protected override void OnStateEntered(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEntered(animator, state, layer);
        ThrowIfMissing(animator);
        animator.SetInt(_parameter, (animator.GetInt(_parameter) + 1) % (_maxValue + 1));
    }
}
