using Engine.Sound;

namespace Roded.Audio;

/// <summary>Lets a game replace the framework's own sound.</summary>
public interface IAudioService
{
    void LoadLocationAudioData(string locationID);

    void StageLoaded();

    void PlayLoopingSFX(string sfxTag, SoundClip beginClip, SoundClip loopClip, SoundClip endClip, float volume, bool fadeIn);

    void PlayMusic(SoundClip audioClip, bool crossFade);

    void PlayMusic(SoundClip audioClip, bool crossFade, float volume, bool playOneShot, int timeSamples);

    void PlayRandomSFX(SoundClip[] clips, int maxClipCount);

    void PlaySFX(SoundClip clip);

    void StopSFX(SoundClip clip);

    void StopLoopingSFX(string sfxTag, bool fadeOut);

    void StopMusic(bool fadeOut);
}
