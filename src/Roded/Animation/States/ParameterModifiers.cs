/*
 * Modifiers that write to an animator's parameters at the moments their flags choose; the base
 * classes lead each such moment through Act to Apply. Two of them set a random number, and the
 * third resets triggers. Each checks for a missing animator before using it.
 */
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Animation.States;

/// <summary>Gives a parameter a random number, both ends included.</summary>
public sealed class FloatParameterRandomizer : AnimatorModifier
{
    [Authored]
    private AnimatorParameter _parameter = new();

    [Authored]
    private float _minValue;

    [Authored]
    private float _maxValue;

    protected override void Apply(Animator animator)
    {
        ThrowIfMissing(animator);
        animator.SetFloat(_parameter, SharedRandom.Range(_minValue, _maxValue));
    }
}

/// <inheritdoc cref="FloatParameterRandomizer"/>
public sealed class IntParameterRandomizer : AnimatorModifier
{
    [Authored]
    private AnimatorParameter _parameter = new();

    [Authored]
    private int _minValue;

    [Authored]
    private int _maxValue;

    protected override void Apply(Animator animator)
    {
        ThrowIfMissing(animator);
        // The upper end of the whole-number range is left out, hence the 1: for 1 to 3 it asks for
        // Range(1, 4).
        animator.SetInt(_parameter, SharedRandom.Range(_minValue, _maxValue + 1));
    }
}

/// <summary>Takes back one trigger, or all of them.</summary>
public sealed class ResetTriggerModifier : AnimatorModifier
{
    /// <summary>
    /// Works alongside the single parameter and does not need one.
    /// </summary>
    [Authored]
    private bool _resetAllTriggers;

    [Authored]
    private AnimatorParameter _parameterToReset = new();

    protected override void Apply(Animator animator)
    {
        ThrowIfMissing(animator);
        // Without a name, or without a parameter at all, there is no single trigger to reset.
        if (!string.IsNullOrEmpty(_parameterToReset?.Name))
        {
            animator.ResetTrigger(_parameterToReset);
        }
        if (_resetAllTriggers)
        {
            animator.ResetAllTriggers();
        }
    }
}
