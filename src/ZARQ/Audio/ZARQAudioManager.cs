using Engine.Objects;
using Engine.Sound;
using Roded.Patterns.Singleton;
using ZARQ.Characters;
using ZARQ.Worlds;

/// <summary>
/// The game's own sounds: the music and the air of each place, effects that make room for themselves, and sounds that
/// stand in the world.
/// </summary>
public sealed partial class ZARQAudioManager : SingletonComponent<ZARQAudioManager>
{
    /// <summary>How loud the music is beside an effect that makes it step back.</summary>
    public const float DEFAULT_DUCKING_VOLUME = 0;

    /// <summary>Off, the places have no music.</summary>
    public bool WorldBGMusicEnabled { get; set; } = true;

    /// <summary>A sound at a moment of an animation or of an activity.</summary>
    public struct sSFXTrigger
    {
        /// <summary>"{0}" in it stands for the random number.</summary>
        public string SFXName;

        /// <summary>Picks one of so many sounds; 0 is no choice.</summary>
        public int RandomMaxIndex;

        /// <summary>Seconds on the clock of whoever asks.</summary>
        public float TriggerTime;

        /// <summary>Only for this pup; <see cref="CharacterName.NONE"/> is any.</summary>
        public CharacterName CharacterName;

        public bool WithMusicDucking;
        public bool IsRepeatableEachAnimationLoop;

        public bool HasTriggered { get; set; }
    }

    [AliveOrNull]
    public SoundClip GetSFXClip(string path) => null;

    [AliveOrNull]
    public SoundClip GetMusicClip(string path) => null;

    public void StopSFX(string sfxName)
    {
    }

    public bool IsSFXFading(string sfxName) => false;

    public void ClearFadeoutLoopingTag(string tag)
    {
    }

    /// <summary>One waits at a time; the newest counts.</summary>
    public void PlayDelayedSfx(string path, float delay)
    {
    }

    public void StopDelayedSfx()
    {
    }

    /// <summary>The music steps back as long as the effect lasts.</summary>
    public void PlaySFXWithMusicDucking(string clipName, float duckedVolume = DEFAULT_DUCKING_VOLUME, float volumeChangePerSecond = 2, float sfxVolume = 1)
    {
    }

    /// <inheritdoc cref="PlaySFXWithMusicDucking"/>
    public void PlaySFXAtVolumeWithMusicDucking(SoundClip clip, float sfxVolume, float duckedVolume, float volumeChangePerSecond = 2)
    {
    }

    /// <summary>Not while the same effect began less than some seconds ago.</summary>
    public void PlaySFXWithCooldown(string clipName, float cooldown)
    {
    }

    /// <summary>Cuts no other effect short.</summary>
    public void PlaySFXWithSafeAudioRemoval(string path, bool localized = false, float volume = 1)
    {
    }

    public void PlaySFXIfVOEnabled(SoundClip clip)
    {
    }

    /// <summary>Music with a beginning that is played once.</summary>
    public void PlayMusic(string startClip, string loopClip, bool fadeOut = false, bool crossFade = false)
    {
    }

    public void StopBackgroundMusic(bool fadeOut = false)
    {
    }

    public SoundSource GetPlayingMusicAudioSource() => null;

    public void PlayBackgroundMusicByWorldType(World world, bool crossfade = true)
    {
    }

    public void PlayBackgroundMusicByLocation(Location location, bool crossfade = true)
    {
    }

    public void PlayBackgroundMusicByCurrentLocation(bool crossfade = true)
    {
    }

    public void PlayAmbientSFX(AmbientSFXType ambience)
    {
    }

    public void PlayCurrentWorldAmbientSFX()
    {
    }

    public void StopAmbientSFX(AmbientSFXType ambience)
    {
    }

    public void StopAllAmbientSFX()
    {
    }

    public bool IsAmbientSFXPlaying(AmbientSFXType ambience) => false;

    /// <summary>Lets them sound again.</summary>
    /// <param name="resetCalledByAnimationLoop">Only those that sound in every round.</param>
    public static void ResetTimedTriggers(sSFXTrigger[] triggers, bool resetCalledByAnimationLoop = false)
    {
    }

    /// <summary>Plays what is due by now and has not sounded yet.</summary>
    /// <param name="loopCount">Seconds of the rounds before.</param>
    public static void TriggerTimedSFXs(sSFXTrigger[] triggers, float currentTime, CharacterName currentCharacter = CharacterName.NONE, float loopCount = 0, float volume = 1)
    {
    }

    /// <inheritdoc cref="TriggerTimedSFXs"/>
    public static void TriggerTimedSFX(ref sSFXTrigger trigger, float currentTime, CharacterName currentCharacter = CharacterName.NONE, float loopCount = 0, float volume = 1)
    {
    }

    /// <summary>A loop with a beginning and an end, heard everywhere.</summary>
    public sealed class LoopingSFXHelper(string startSFX, string loopingSFX, string endSFX, string tagName)
    {
        public string m_StartSFXName = startSFX;
        public string m_LoopingSFXName = loopingSFX;
        public string m_EndSFXName = endSFX;
        public string m_TagName = tagName;

        public void PlayLoopingSFX(bool stopExisting = true)
        {
        }

        public void StopLoopingSFX()
        {
        }
    }
}
