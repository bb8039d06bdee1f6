using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion.States;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>The kinds of parameters; stored files and timelines know them by these numbers.</summary>
public enum AnimatorParameterKind
{
    Float = 1,
    Int = 3,
    Bool = 4,

    /// <summary>Stays set until a transition has used it.</summary>
    Trigger = 9,
}

/// <summary>A parameter that a controller declares. The hash is <see cref="Animator.Hash"/> of its name.</summary>
public readonly record struct AnimatorParameterInfo(string Name, int Hash, AnimatorParameterKind Kind, float Default);

/// <summary>Defines an animator: its parameters, and its layers with their states, clips and transitions.</summary>
public class AnimatorController : DataAsset
{
    private AnimatorGraph? _graph;

    /// <summary>Parameters with the values they begin with.</summary>
    [Authored]
    public Dictionary<string, float> Floats { get; set; } = [];

    [Authored]
    public Dictionary<string, int> Ints { get; set; } = [];

    [Authored]
    public Dictionary<string, bool> Bools { get; set; } = [];

    [Authored]
    public List<string> Triggers { get; set; } = [];

    /// <summary>The first one moves the whole body, the others lie over it.</summary>
    [Authored]
    public List<AnimatorLayer> Layers { get; set; } = [];

    public IReadOnlyList<AnimatorParameterInfo> Parameters => Graph.Parameters;

    /// <summary>All clips of all states, each once.</summary>
    public IReadOnlyList<AnimationClip> Clips => Graph.Clips;

    /// <summary>Made at its first use; later changes in the lists are ignored.</summary>
    internal virtual AnimatorGraph Graph => _graph ??= new AnimatorGraph(this);

    /// <summary>The clip that is played instead of a clip in a state.</summary>
    [AliveOrNull]
    internal virtual AnimationClip? Replace(AnimationClip? clip) => IfAlive(clip);

    // So that content with mistakes says so when it is read, and not when a pup should wave.
    protected internal override void OnAssetEnabled()
    {
        if (Layers.Count > 0)
        {
            _ = Graph;
        }
    }
}
