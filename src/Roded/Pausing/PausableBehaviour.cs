using Engine.Objects;

namespace Roded.Pausing;

/// <summary>A component that hears of the game's pause while it is enabled.</summary>
public abstract class PausableBehaviour : SceneComponent
{
    protected override void OnEnabled()
    {
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    protected override void OnDisabled()
    {
        PauseManager.Paused -= OnPaused;
        PauseManager.Resumed -= OnResumed;
    }

    protected abstract void OnPaused();

    protected abstract void OnResumed();
}
