namespace Roded.PromoVideos;

/// <summary>Keeps the game quiet while a film greets the player.</summary>
public interface IAudioService
{
    void PauseAll();

    /// <summary>Lets the sounds go on that this service has paused.</summary>
    void ResumeAll();

    void Initialize();
}
