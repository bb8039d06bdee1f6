using Roded.Pausing;

namespace Roded.Animation;

/// <summary>Lets an interpolation wait while the game is paused.</summary>
public sealed class InterpolationAnimationPauseHandler : PausableBehaviour
{
    protected override void OnPaused() => Pause(true);

    protected override void OnResumed() => Pause(false);

    private void Pause(bool isPaused)
    {
        if (GetComponent<InterpolationAnimation>() is { } animation)
        {
            animation.Pause(isPaused);
        }
    }
}
