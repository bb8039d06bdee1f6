using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion.States;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>
/// Another controller with some clips exchanged. States, parameters and transitions are the other one's, so an animator
/// that changes between them goes on where it is.
/// </summary>
public sealed class AnimatorOverrideController : AnimatorController
{
    private static readonly AnimatorController s_nothing = new();


    [Authored]
    public AnimatorController? Base { get; set; }

    /// <summary>The new clips by the names of those they stand in for.</summary>
    [Authored]
    public Dictionary<string, AnimationClip> Replacements { get; set; } = [];

    /// <summary>How many clips can be exchanged: all of the base's, which stay the ones that <see cref="AnimatorController.Clips"/> tells.</summary>
    public int OverrideCount => Clips.Count;

    internal override AnimatorGraph Graph => BaseOrNothing.Graph;

    private AnimatorController BaseOrNothing => Alive(Base) ? Base : s_nothing;

    /// <summary>The replacement for the clip with a name, or null if there is none.</summary>
    [AliveOrNull]
    public AnimationClip? GetOverride(string clipName) => IfAlive(Replacements.GetValueOrDefault(clipName));

    /// <summary>Takes effect at once, also in a state that is playing; null gives the clip back.</summary>
    public void SetOverride(string clipName, AnimationClip? replacement)
    {
        if (Alive(replacement))
        {
            Replacements[clipName] = replacement;
        }
        else
        {
            Replacements.Remove(clipName);
        }
    }

    /// <summary>Adds all clips of the base controller with their replacements, or null.</summary>
    public void GetOverrides(ICollection<KeyValuePair<AnimationClip, AnimationClip?>> into)
    {
        foreach (var clip in BaseOrNothing.Clips)
        {
            into.Add(new(clip, GetOverride(clip.Name)));
        }
    }

    public void ApplyOverrides(IEnumerable<KeyValuePair<AnimationClip, AnimationClip?>> overrides)
    {
        foreach (var (clip, replacement) in overrides)
        {
            SetOverride(clip.Name, replacement);
        }
    }

    [AliveOrNull]
    internal override AnimationClip? Replace(AnimationClip? clip)
        => !Alive(clip) ? null : Replacements.TryGetValue(clip.Name, out var replacement) && Alive(replacement) ? replacement : BaseOrNothing.Replace(clip);
}
