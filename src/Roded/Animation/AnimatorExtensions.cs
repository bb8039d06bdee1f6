/*
 * Resets the triggers of an animator by walking its parameter list; parameters of other kinds keep
 * their values.
 */
using Engine.Motion;

namespace Roded.Animation;

public static class AnimatorExtensions
{
    public static void ResetAllTriggers(this Animator animator)
    {
        foreach (var parameter in animator.Parameters)
        {
            if (parameter.Kind == AnimatorParameterKind.Trigger)
            {
                animator.ResetTrigger(parameter.Hash);
            }
        }
    }
}
