/*
 * Plays a clip to its end and back. The base class adds to ClipTime and asks GetNextFrame for a
 * picture; this class keeps the direction and starts the count again at each turn. Play must run
 * first, as it sets the direction and clears the turn flag.
 */
namespace Roded.Sprites.Animations.Behaviours;

/// <summary>There and back again, once or for good.</summary>
public sealed class RodedSpriteAnimationBehaviourPingPong(bool looping)
    : RodedSpriteAnimationBehaviour(looping ? nameof(RodedSpriteAnimationWrapMode.PingPong) : nameof(RodedSpriteAnimationWrapMode.PingPongOnce))
{
    private readonly bool _looping = looping;
    private bool _isGoingForward = true;
    private bool _hasChangedDirection;

    protected override bool IsBackward => !_isGoingForward;

    public override void Play(int frame, bool playInReverse)
    {
        base.Play(frame, playInReverse);
        (_isGoingForward, _hasChangedDirection) = (!playInReverse, false);
    }

    protected override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = false;
        var count = CurrentClip.ClipFrames.Count;
        if (ClipTime >= count)
        {
            _isGoingForward = !_isGoingForward;
            if (_looping || !_hasChangedDirection)
            {
                // Not again the one at which it turns.
                Turn(ClipTime - count + 1);
            }
            else
            {
                animCompleted = true;
            }
            // With three pictures the order is 0, 1, 2, 1, 0; without looping, the second turn
            // ends the clip and its flipped direction keeps the last picture.
            _hasChangedDirection = true;
        }
        var frame = (int)ClipTime % count;
        return _isGoingForward ? frame : count - 1 - frame;
    }
}
