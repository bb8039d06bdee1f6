using System.Globalization;
using Engine;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Patterns.Singleton;
using ZARQ.Characters;

/// <summary>
/// The game's own sounds: the music and the air of each place, effects that make room for themselves, and sounds that
/// stand in the world.
/// </summary>
public sealed partial class ZARQAudioManager : SingletonComponent<ZARQAudioManager>
{
    /// <summary>How loud the music is beside an effect that makes it step back.</summary>
    public const float DEFAULT_DUCKING_VOLUME = 0;

    /// <summary>A sound at a moment of an animation or of an activity.</summary>
    [ContentRow(nameof(TriggerTime), nameof(SFXName))]
    public struct sSFXTrigger
    {
        /// <summary>"{0}" in it stands for the random number.</summary>
        public string SFXName;

        /// <summary>Picks one of so many sounds; 0 is no choice.</summary>
        public int RandomMaxIndex;

        /// <summary>In seconds, on the clock of the calling code.</summary>
        public float TriggerTime;

        /// <summary>Plays only for this pup; <see cref="CharacterName.NONE"/> stands for all.</summary>
        public CharacterName CharacterName;

        public bool WithMusicDucking;
        public bool IsRepeatableEachAnimationLoop;

        public bool HasTriggered { get; set; }
    }

    [AliveOrNull]
    public SoundClip GetSFXClip(string path) => AudioManager.Instance?.FindSFX(path);

    [AliveOrNull]
    public SoundClip GetMusicClip(string path) => AudioManager.Instance?.FindMusic(path);

    public void StopSFX(string sfxName)
    {
        foreach (var source in AudioManager.Existing?.SFXAudioSourceList ?? [])
        {
            if (source.IsPlaying && Alive(source.Clip) && source.Clip.Name == sfxName)
            {
                source.Stop();
            }
        }
    }

    public bool IsSFXFading(string sfxName) => false;

    public void ClearFadeoutLoopingTag(string tag)
    {
    }

    /// <summary>Plays a sound after a delay. A new call replaces one that still waits.</summary>
    public void PlayDelayedSfx(string path, float delay) => AudioManager.Instance?.PlaySFX(GetSFXClip(path), delay);

    public void StopDelayedSfx() => AudioManager.Existing?.CancelDelayedSFX();

    /// <summary>The music steps back as long as the effect lasts.</summary>
    public void PlaySFXWithMusicDucking(string clipName, float duckedVolume = DEFAULT_DUCKING_VOLUME, float volumeChangePerSecond = 2, float sfxVolume = 1)
    {
        AudioManager.Existing?.CancelMusicDuckingCoroutine();
        PlaySFXAtVolumeWithMusicDucking(GetSFXClip(clipName), sfxVolume, duckedVolume, volumeChangePerSecond);
    }

    /// <inheritdoc cref="PlaySFXWithMusicDucking"/>
    public void PlaySFXAtVolumeWithMusicDucking(SoundClip clip, float sfxVolume, float duckedVolume, float volumeChangePerSecond = 2)
    {
        if (!Alive(clip))
        {
            EngineLog.Warning("Requested to play null clip!", this);
        }
        else if (AudioManager.Instance is { } audio)
        {
            audio.DuckMusic(duckedVolume, clip.Length, volumeChangePerSecond);
            audio.PlaySFXAtVolume(clip, sfxVolume);
        }
    }

    /// <summary>Not while the same effect began less than some seconds ago.</summary>
    public void PlaySFXWithCooldown(string clipName, float cooldown)
    {
        if (AudioManager.Instance is { } audio && GetSFXClip(clipName) is { } clip
            && audio.SFXAudioSourceList.Find(source => source.Clip == clip && audio.IsAudioSourcePlaying(source)) is var busy
            && (!Alive(busy) || busy.Time > cooldown))
        {
            audio.PlaySFXAtVolume(clip, 1);
        }
    }

    /// <summary>Cuts no other effect short.</summary>
    public void PlaySFXWithSafeAudioRemoval(string path, bool localized = false, float volume = 1)
    {
        if (AudioManager.Instance is not { IsPausedSFX: false } audio || audio.LoadSFXClip(path, localized) is not { } clip)
        {
            return;
        }
        var source = audio.SFXAudioSourceList.Find(source => !audio.IsAudioSourcePlaying(source));
        if (!Alive(source))
        {
            source = AddComponent<SoundSource>();
            source.IgnoresPause = true;
            audio.SFXAudioSourceList.Add(source);
        }
        (source.Clip, source.Pitch, source.Volume, source.SpatialBlend) = (clip, 1, audio.IsSFXMuted ? 0 : volume, 0);
        source.Play();
    }

    public void PlaySFXIfVOEnabled(SoundClip clip)
    {
        if (AudioManager.Instance is { IsVOEnabled: true } audio)
        {
            audio.PlaySFX(clip);
        }
    }

    /// <summary>Lets them sound again.</summary>
    /// <param name="resetCalledByAnimationLoop">Only those that sound in every round.</param>
    public static void ResetTimedTriggers(sSFXTrigger[] triggers, bool resetCalledByAnimationLoop = false)
    {
        for (var i = 0; i < triggers?.Length; i++)
        {
            triggers[i].HasTriggered &= resetCalledByAnimationLoop && !triggers[i].IsRepeatableEachAnimationLoop;
        }
    }

    /// <summary>Plays all sounds whose time has come and that haven't played yet.</summary>
    /// <param name="loopCount">The length of all earlier rounds in seconds.</param>
    public static void TriggerTimedSFXs(sSFXTrigger[] triggers, float currentTime, CharacterName currentCharacter = CharacterName.NONE, float loopCount = 0, float volume = 1)
    {
        for (var i = 0; i < triggers?.Length; i++)
        {
            TriggerTimedSFX(ref triggers[i], currentTime, currentCharacter, loopCount, volume);
        }
    }

    /// <inheritdoc cref="TriggerTimedSFXs"/>
    public static void TriggerTimedSFX(ref sSFXTrigger trigger, float currentTime, CharacterName currentCharacter = CharacterName.NONE, float loopCount = 0, float volume = 1)
    {
        if (trigger.HasTriggered || currentTime < trigger.TriggerTime + loopCount
            || (trigger.CharacterName != CharacterName.NONE && trigger.CharacterName != currentCharacter))
        {
            return;
        }
        trigger.HasTriggered = true;
        if (string.IsNullOrEmpty(trigger.SFXName) || AudioManager.Existing is not { } audio)
        {
            return;
        }
        var name = trigger.RandomMaxIndex > 0
            ? string.Format(CultureInfo.InvariantCulture, trigger.SFXName, SharedRandom.Range(1, trigger.RandomMaxIndex + 1))
            : trigger.SFXName;
        if (trigger.WithMusicDucking)
        {
            Instance?.PlaySFXWithMusicDucking(name, sfxVolume: volume);
        }
        else
        {
            audio.PlaySFX(name, volume: volume);
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        m_StartLoopTimer.OnDone += PlayLoopOfMusic;
        if (AudioManager.Instance is { } audio)
        {
            audio.PostCreate += RefillPools;
            audio.PostDestroy += OnAudioManagerDestroyed;
        }
    }

    protected override void OnFrame()
    {
        FollowAudioManager();
        FollowBeginningOfMusic();
    }

    private void OnAudioManagerDestroyed()
    {
        m_StartLoopTimer.Stop();
        m_StartLoopTimer.OnDone -= PlayLoopOfMusic;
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
            if (stopExisting)
            {
                StopLoopingSFX();
            }
            AudioManager.Instance?.PlayLoopingSFX(m_TagName, m_StartSFXName, m_LoopingSFXName, m_EndSFXName, 1, fadeIn: true);
        }

        public void StopLoopingSFX() => AudioManager.Existing?.StopLoopingSFX(m_TagName, fadeOut: false);
    }
}
