using System;

namespace Roded.Sprites.Animations.Behaviours;

/// <summary>From one end to the other, and stays there.</summary>
public sealed class RodedSpriteAnimationBehaviourPlayOnce() : RodedSpriteAnimationBehaviour(nameof(RodedSpriteAnimationWrapMode.Once))
{
    protected override int GetNextFrame(out bool animCompleted)
    {
        var last = CurrentClip.ClipFrames.Count - 1;
        var frame = (int)ClipTime;
        // Backwards the end comes with its picture, forwards after it was seen.
        animCompleted = IsReversed ? frame >= last : frame > last;
        return IsReversed ? Math.Max(0, last - frame) : Math.Min(last, frame);
    }
}
