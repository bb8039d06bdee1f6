/*
 * Gives the base command its way to read and set an animator's controller; a missing animator is
 * refused by both, while a null controller is passed on as it is.
 */
using Engine.Motion;
using Roded.Commands;

namespace Roded.Animation.Overrides;

/// <summary>Gives an animator another controller.</summary>
public sealed class SetAnimatorControllerCommand(Animator receiver, AnimatorController value)
    : SetValueCommand<Animator, AnimatorController>(receiver, value)
{
    protected override AnimatorController GetValue(Animator receiver)
    {
        ThrowIfMissing(receiver);
        return receiver.Controller;
    }

    protected override void SetValue(Animator receiver, AnimatorController value)
    {
        ThrowIfMissing(receiver);
        receiver.Controller = value;
    }
}
