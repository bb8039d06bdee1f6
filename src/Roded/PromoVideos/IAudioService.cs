namespace Roded.PromoVideos;

/// <summary>Keeps the game quiet while a film greets the player.</summary>
public interface IAudioService
{
    void PauseAll();

    /// <summary>Only what it has paused itself.</summary>
    void ResumeAll();

    void Initialize();
}
