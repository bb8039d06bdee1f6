using Roded.Pausing;

namespace Roded.Animation;

/// <summary>Lets an interpolation wait while the game is paused.</summary>
public sealed class InterpolationAnimationPauseHandler : PausableBehaviour
{
    protected override void OnPaused()
    {
    }

    protected override void OnResumed()
    {
    }
}
