/*
 * Passes one authored value to an animator while a clip plays. The clip builds a behaviour from
 * its template, and the kind of the parameter decides which hook does the work: OnStarted handles
 * triggers, OnFrame the other kinds. Without a name or a bound animator both do nothing.
 */
using Engine.Motion;
using Roded.Animation;

namespace Roded.Timeline.AnimatorParams;

/// <summary>Sets one parameter of an animator.</summary>
public sealed class AnimatorParamClip : TimelineClip
{
    public AnimatorParamBehaviour template = new();

    /// <summary>
    /// Copies field by field, so a new field of the behaviour must be added here too, or it plays
    /// with its default.
    /// </summary>
    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new AnimatorParamBehaviour
    {
        ParamName = template.ParamName,
        ParamValue = template.ParamValue,
        ParamType = template.ParamType,
        ResetAllTriggersOnTrigger = template.ResetAllTriggersOnTrigger,
    };
}

/// <inheritdoc cref="AnimatorParamClip"/>
public sealed class AnimatorParamBehaviour : TimelineBehaviour
{
    public string ParamName = "";
    public float ParamValue;
    public AnimatorParameterKind ParamType;

    /// <summary>Takes back what earlier clips have set and nobody has used.</summary>
    public bool ResetAllTriggersOnTrigger = true;

    protected override void OnStarted()
    {
        if (ParamType != AnimatorParameterKind.Trigger || string.IsNullOrEmpty(ParamName) || GetBound<Animator>() is not { } animator)
        {
            return;
        }
        if (ResetAllTriggersOnTrigger)
        {
            // Must come before SetTrigger, or it would also take back the trigger set here.
            animator.ResetAllTriggers();
        }
        animator.SetTrigger(ParamName);
    }

    protected override void OnFrame()
    {
        if (ParamType == AnimatorParameterKind.Trigger || string.IsNullOrEmpty(ParamName) || GetBound<Animator>() is not { } animator)
        {
            return;
        }
        switch (ParamType)
        {
            case AnimatorParameterKind.Float:
                animator.SetFloat(ParamName, ParamValue);
                break;
            case AnimatorParameterKind.Int:
                // The cast drops the fraction: 2.9 becomes 2, and -2.9 becomes -2.
                animator.SetInt(ParamName, (int)ParamValue);
                break;
            case AnimatorParameterKind.Bool:
                // Zero and negative numbers mean false, so 0.5 is already true.
                animator.SetBool(ParamName, ParamValue > 0);
                break;
        }
    }
}

/// <summary>Leads an animator by its parameters.</summary>
public sealed class AnimatorParamTrack : TimelineTrack<AnimatorParamClip>;
