using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>The controller of a <see cref="RodedAnimator"/>: clips by their names, and free places for clips that are added later.</summary>
public sealed class ClipController : AnimatorController
{
    [Authored]
    private List<AnimationClip> _clips = [];

    [Authored]
    private int _customAnimationCount;

    /// <summary>Seconds in which one clip flows into the next.</summary>
    [Authored]
    private float _fade = 0.1f;

    protected override void OnAssetEnabled()
    {
        var layer = new AnimatorLayer { Name = "Clips" };
        Floats[RodedAnimator.SpeedParameterId] = 1;
        foreach (var clip in _clips)
        {
            Add(layer, clip);
        }
        for (var i = 0; i < _customAnimationCount; i++)
        {
            Add(layer, new AnimationClip { Name = RodedAnimator.PlaceName(i), Length = 1 });
        }
        Layers = [layer];
        base.OnAssetEnabled();
    }

    private void Add(AnimatorLayer layer, AnimationClip clip)
    {
        if (Alive(clip))
        {
            Triggers.Add(clip.Name);
            layer.States.Add(new AnimatorState { Name = clip.Name, Clip = clip, SpeedBy = RodedAnimator.SpeedParameterId });
            layer.FromAny.Add(new AnimatorTransition { To = clip.Name, When = clip.Name, Fade = _fade });
        }
    }
}
