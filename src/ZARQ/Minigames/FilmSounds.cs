using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Minigames;

/// <summary>The sounds that the timelines of a film call.</summary>
public sealed class FilmSounds : SceneComponent
{
    /// <summary>A line, by its key. It waits for the one before.</summary>
    public void Say(string key) => VOController.PlayVoiceOverQueuedOnce(key);

    public void Sound(string name) => AudioManager.Existing?.PlaySFX(name);
}
