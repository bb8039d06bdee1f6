using System.Collections.Generic;

namespace Engine.Motion;

/// <summary>
/// A group of states that is entered and left as one. Transitions may lead to the group, which then picks a state, or
/// straight to a state in it.
/// </summary>
public class AnimatorMachine
{
    public string Name = "";

    public List<AnimatorState> States = [];

    public List<AnimatorMachine> Machines = [];

    /// <summary>The state or group it begins with; empty takes the first state.</summary>
    public string Default = "";

    /// <summary>Chooses the beginning; the first that fits. They are asked after the behaviours have heard of the entry.</summary>
    public List<AnimatorTransition> Entry = [];

    /// <summary>Ways out of every state in it, asked before the states' own. Those with a trigger break into transitions.</summary>
    public List<AnimatorTransition> FromAny = [];

    public List<AnimatorStateBehaviour> Behaviours = [];
}

/// <summary>States of which one plays at a time, beside those of the other layers.</summary>
public sealed class AnimatorLayer : AnimatorMachine
{
    /// <summary>How much it covers the layers before it, 0 to 1. The first layer always counts fully.</summary>
    public float Weight = 1;

    /// <summary>Adds its movement to that of the layers before instead of covering it.</summary>
    public bool IsAdditive;

    /// <summary>Names of bones: it moves only these and all below them. Empty is the whole body.</summary>
    public List<string> Mask = [];
}
