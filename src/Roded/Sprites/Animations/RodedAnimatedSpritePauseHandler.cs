/*
 * Pauses the sprite with the game and notes that it did so. Only then does it resume the sprite,
 * so one that was already paused by other code stays paused when the game goes on.
 */
using Roded.Pausing;

namespace Roded.Sprites.Animations;

/// <summary>Holds the clip of the sprite beside it while the game is paused.</summary>
public sealed class RodedAnimatedSpritePauseHandler : PausableBehaviour
{
    private RodedAnimatedSprite _sprite;
    private bool _isPaused;

    protected override void OnCreated() => _sprite = GetComponent<RodedAnimatedSprite>();

    protected override void OnPaused()
    {
        if (Alive(_sprite) && _sprite.IsPlaying)
        {
            _sprite.Pause();
            _isPaused = true;
        }
    }

    protected override void OnResumed()
    {
        if (_isPaused)
        {
            _isPaused = false;
            IfAlive(_sprite)?.Resume();
        }
    }
}
