/*
 * Wraps clip time by remainder and never reports an end: with four pictures, time 5.5 gives
 * picture 1, or 2 in reverse.
 */
namespace Roded.Sprites.Animations.Behaviours;

/// <summary>Round and round.</summary>
public sealed class RodedSpriteAnimationBehaviourPlayLoop() : RodedSpriteAnimationBehaviour(nameof(RodedSpriteAnimationWrapMode.Loop))
{
    protected override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = false;
        var count = CurrentClip.ClipFrames.Count;
        var frame = (int)ClipTime % count;
        return IsReversed ? count - 1 - frame : frame;
    }
}
