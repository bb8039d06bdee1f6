/*
 * Reads and writes all clip replacements of a controller at once, for the base command to
 * exchange.
 */
using Engine.Motion;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Exchanges clips of a controller.</summary>
public sealed class SetAnimationClipBindingsCommand(AnimatorOverrideController receiver, AnimationClipBindingList value)
    : SetValueCommand<AnimatorOverrideController, AnimationClipBindingList>(receiver, value)
{
    protected override AnimationClipBindingList GetValue(AnimatorOverrideController receiver)
    {
        ThrowIfMissing(receiver);
        // A new list on each call, so what was read stays as it was when later replacements are
        // applied.
        var bindings = new AnimationClipBindingList(receiver.OverrideCount);
        receiver.GetOverrides(bindings);
        return bindings;
    }

    protected override void SetValue(AnimatorOverrideController receiver, AnimationClipBindingList value)
    {
        ThrowIfMissing(receiver);
        receiver.ApplyOverrides(value);
    }
}
