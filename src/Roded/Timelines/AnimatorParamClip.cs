using Engine.Motion;

namespace Roded.Timeline.AnimatorParams;

/// <summary>Sets one parameter of an animator.</summary>
public sealed class AnimatorParamClip : TimelineClip
{
    public AnimatorParamBehaviour template = new();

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
    public bool ResetAllTriggersOnTrigger = true;
}

/// <summary>Leads an animator by its parameters.</summary>
public sealed class AnimatorParamTrack : TimelineTrack<AnimatorParamClip>;
