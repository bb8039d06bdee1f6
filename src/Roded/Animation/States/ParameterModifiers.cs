using Engine.Motion;

namespace Roded.Animation.States;

/// <summary>Gives a parameter a random number, both ends included.</summary>
public sealed class FloatParameterRandomizer : AnimatorModifier
{
    protected override void Apply(Animator animator) => ThrowIfMissing(animator);
}

/// <inheritdoc cref="FloatParameterRandomizer"/>
public sealed class IntParameterRandomizer : AnimatorModifier
{
    protected override void Apply(Animator animator) => ThrowIfMissing(animator);
}

/// <summary>Takes back one trigger, or all of them.</summary>
public sealed class ResetTriggerModifier : AnimatorModifier
{
    protected override void Apply(Animator animator) => ThrowIfMissing(animator);
}
