namespace Roded.Pausing;

/// <summary>Stands still while the game is paused; a <see cref="PausableComponent"/> tells it when.</summary>
public interface IPausable
{
    void OnPause();

    void OnResume();
}
