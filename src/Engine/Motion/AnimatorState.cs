using System.Collections.Generic;
using Engine.Drawing;

namespace Engine.Motion;

/// <summary>A state of an animator: a clip or a blend of several, and the transitions to other states.</summary>
public sealed class AnimatorState
{
    public string Name = "";

    /// <summary>The clip of the state. Without one the layers below stay visible, and the state is one second long.</summary>
    public AnimationClip? Clip;

    /// <summary>Several clips instead, mixed by a parameter.</summary>
    public ClipBlend? Blend;

    public float Speed = 1;

    /// <summary>A float parameter that multiplies the speed.</summary>
    public string SpeedBy = "";

    /// <summary>A float parameter that says where in the round it starts, 0 to 1.</summary>
    public string StartBy = "";

    /// <summary>A float parameter that is the place in the round itself, 0 to 1; time then stands still.</summary>
    public string TimeBy = "";

    public List<AnimatorTransition> Transitions = [];

    public List<AnimatorStateBehaviour> Behaviours = [];
}

/// <summary>Clips side by side along a parameter: walk at 0.3, run at 1. All run in step.</summary>
public sealed class ClipBlend
{
    /// <summary>The float parameter.</summary>
    public string By = "";

    /// <summary>Sorted by their values.</summary>
    public List<BlendPoint> Points = [];
}

public sealed class BlendPoint
{
    public float At;

    public AnimationClip? Clip;
}

/// <summary>A way from one state to the next. The first whose conditions are met is taken.</summary>
public sealed class AnimatorTransition
{
    /// <summary>A state or group, by its name, or by a path of names where several have the same.</summary>
    public string To = "";

    /// <summary>
    /// Conditions on parameters: "Wave", "!IsOpen", "Speed > 0.5 and Kind == 2". Triggers are used up. Empty always holds.
    /// </summary>
    public string When = "";

    /// <summary>Not before this much of the state has been played: 0.9 is shortly before its end, in every round. Below 0 at once.</summary>
    public float After = -1;

    /// <summary>Seconds in which one state flows into the other.</summary>
    public float Fade = 0.15f;

    /// <summary>Where in its round the next state starts, 0 to 1.</summary>
    public float StartAt;
}
