using System.Collections;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio;

// Music: two sources take turns, so that a new piece comes while the old one goes.
public sealed partial class AudioManager
{
    private float _musicVolume = 1;
    private readonly float _uiMusicVolume = 1;
    private float _customMusicVolume;
    private bool _isPlayingCustomMusicVolume;
    private Routine _musicFadeIn;
    private Routine _musicFadeOut;
    private Routine _uiMusicFade;
    private SoundSource _fadedOut;
    private Routine _ducking;
    private float _volumeBeforeDucking;

    public SoundSource MusicAudioSource1 { get; private set; }
    public SoundSource MusicAudioSource2 { get; private set; }
    public SoundSource UIMusicAudioSource { get; private set; }
    public bool MusicPaused { get; private set; }

    public float MusicVolume
    {
        get => _musicVolume;
        set => _musicVolume = _videoAudioVolume = value is >= 0 and <= 1 ? value : _musicVolume;
    }

    public SoundSource PlayingMusicAudioSource => MusicAudioSource2.IsPlaying ? MusicAudioSource2 : MusicAudioSource1;

    [AliveOrNull]
    public SoundClip PlayingMusicClip => IfAlive(PlayingMusicAudioSource.Clip);

    public string PlayingMusicClipName => PlayingMusicClip?.Name ?? "";

    public bool IsPlayingMusic => MusicAudioSource1.IsPlaying || MusicAudioSource2.IsPlaying;

    [AliveOrNull]
    public SoundClip FindMusic(string path) => FindClip(path, DefaultMusicPath);

    public void PlayMusic(string path, bool crossFade = true, float? volume = null) => PlayMusic(FindMusic(path), crossFade, volume ?? MusicVolume, false, 0);

    public void PlayMusic(SoundClip audioClip, bool crossFade = true) => PlayMusic(audioClip, crossFade, MusicVolume, false, 0);

    public void PlayMusic(SoundClip audioClip, bool crossFade, float volume, bool playOneShot, int timeSamples)
    {
        if (!Alive(audioClip))
        {
            return;
        }
        var previousVolume = _isPlayingCustomMusicVolume ? _customMusicVolume : _musicVolume;
        (_isPlayingCustomMusicVolume, _customMusicVolume) = (volume != _musicVolume, volume);
        var isGoing = _musicFadeOut is { IsDone: false } && Alive(_fadedOut) && _fadedOut.Clip == audioClip;
        if (IsPlaying(MusicAudioSource1, audioClip) || IsPlaying(MusicAudioSource2, audioClip))
        {
            if (!isGoing)
            {
                return;
            }
        }
        if (!crossFade || MusicPaused || IsMusicMuted)
        {
            SwitchMusic(audioClip, volume, playOneShot, timeSamples);
            return;
        }
        var (next, old) = MusicAudioSource1.IsPlaying && !MusicAudioSource2.IsPlaying ? (MusicAudioSource2, MusicAudioSource1) : (MusicAudioSource1, MusicAudioSource2);
        var isReplacing = IsPlayingMusic;
        (next.Clip, next.IsLooping) = (audioClip, !playOneShot && _isMusicLooping);
        if (isReplacing)
        {
            FadeMusicOut(old, previousVolume);
        }
        else
        {
            old.Clip = null;
        }
        _musicFadeIn?.Stop();
        _musicFadeIn = StartRoutine(FadeIn(new AudioFadeParams { Source = next, EndVolume = volume, StopOnEnd = playOneShot }));
        next.TimeSamples = timeSamples;
    }

    /// <summary>Goes on after <see cref="PauseMusic"/>; what was asked for meanwhile begins now.</summary>
    public void PlayMusic()
    {
        var source = Alive(MusicAudioSource2.Clip) ? MusicAudioSource2 : MusicAudioSource1;
        if (MusicPaused && Alive(source.Clip))
        {
            source.Resume();
            if (!source.IsPlaying)
            {
                source.Play();
            }
        }
        MusicPaused = false;
    }

    public void PauseMusic()
    {
        if (IsPlayingMusic)
        {
            PlayingMusicAudioSource.Pause();
        }
        MusicPaused = true;
    }

    public void StopMusic(bool fadeOut = true)
    {
        _musicFadeIn?.Stop();
        if (fadeOut && !IsMusicMuted && IsPlayingMusic)
        {
            var (faded, other) = MusicAudioSource1.IsPlaying && !MusicAudioSource2.IsPlaying ? (MusicAudioSource1, MusicAudioSource2) : (MusicAudioSource2, MusicAudioSource1);
            other.Stop();
            other.Clip = null;
            FadeMusicOut(faded, faded.Volume);
            return;
        }
        _musicFadeOut?.Stop();
        MusicAudioSource1.Stop();
        MusicAudioSource2.Stop();
        MusicAudioSource1.Clip = MusicAudioSource2.Clip = null;
    }

    public void SetMusicAsLooping(bool loop) => _isMusicLooping = MusicAudioSource1.IsLooping = MusicAudioSource2.IsLooping = loop;

    public void SetMusicVolume(float aVolume)
    {
        if (!IsMusicMuted)
        {
            PlayingMusicAudioSource.Volume = aVolume;
        }
    }

    public void PlayUIMusic()
    {
        if (Alive(UIMusicAudioSource.Clip) && !UIMusicAudioSource.IsPlaying)
        {
            UIMusicAudioSource.Resume();
            UIMusicAudioSource.Play();
        }
    }

    public void PlayUIMusic(string path, bool fadeIn = true) => PlayUIMusic(FindMusic(path), fadeIn);

    public void PlayUIMusic(SoundClip audioClip, bool fadeIn = true)
    {
        if (!Alive(audioClip))
        {
            return;
        }
        // A fade that still runs would end what begins now.
        _uiMusicFade?.Stop();
        if (UIMusicAudioSource.Clip == audioClip && UIMusicAudioSource.IsPlaying)
        {
            UIMusicAudioSource.Volume = IsMusicMuted ? 0 : _uiMusicVolume;
            return;
        }
        UIMusicAudioSource.Clip = audioClip;
        if (fadeIn && !IsMusicMuted)
        {
            _uiMusicFade = StartRoutine(FadeIn(new AudioFadeParams { Source = UIMusicAudioSource, EndVolume = _uiMusicVolume }));
        }
        else
        {
            UIMusicAudioSource.Play();
        }
    }

    public void PauseUIMusic() => UIMusicAudioSource.Pause();

    public void StopUIMusic(bool fadeOut = true)
    {
        _uiMusicFade?.Stop();
        if (fadeOut && UIMusicAudioSource.IsPlaying)
        {
            _uiMusicFade = StartRoutine(FadeOut(new AudioFadeParams { Source = UIMusicAudioSource, InitialVolume = UIMusicAudioSource.Volume, StopOnEnd = true }));
            return;
        }
        UIMusicAudioSource.Stop();
        UIMusicAudioSource.Clip = null;
    }

    /// <summary>Lowers the music for a while, so that something else is heard.</summary>
    public void DuckMusic(float duckedVolume, float duckingInterval, float volumeChangePerSecond)
    {
        // A second request must not take the lowered volume for the usual one.
        var usual = _ducking is { IsDone: false } ? _volumeBeforeDucking : PlayingMusicAudioSource.Volume;
        _ducking?.Stop();
        _volumeBeforeDucking = usual;
        _ducking = StartRoutine(Duck(duckedVolume, duckingInterval, volumeChangePerSecond));
    }

    public void PlaySFXWithMusicDucking(SoundClip clip, float duckedVolume, float volumeChangePerSecond)
    {
        if (!Alive(clip))
        {
            EngineLog.Warning("Requested to play null clip!", this);
            return;
        }
        DuckMusic(duckedVolume, clip.Length, volumeChangePerSecond);
        PlaySFX(clip);
    }

    public void CancelMusicDuckingCoroutine()
    {
        if (_ducking is { IsDone: false })
        {
            _ducking.Stop();
            SetMusicVolume(_volumeBeforeDucking);
        }
    }

    private bool _isMusicLooping;

    private static bool IsPlaying(SoundSource source, SoundClip clip) => source.IsPlaying && source.Clip == clip;

    private void SwitchMusic(SoundClip audioClip, float volume, bool playOneShot, int timeSamples)
    {
        _musicFadeIn?.Stop();
        _musicFadeOut?.Stop();
        MusicAudioSource1.Stop();
        (MusicAudioSource1.Clip, MusicAudioSource1.IsLooping) = (audioClip, !playOneShot && _isMusicLooping);
        if (!IsMusicMuted)
        {
            MusicAudioSource1.Volume = volume;
        }
        if (!MusicPaused)
        {
            MusicAudioSource1.Play();
            MusicAudioSource1.TimeSamples = timeSamples;
        }
        MusicAudioSource2.Stop();
        MusicAudioSource2.Clip = null;
    }

    private void FadeMusicOut(SoundSource source, float from)
    {
        _musicFadeOut?.Stop();
        _fadedOut = source;
        _musicFadeOut = StartRoutine(FadeOut(new AudioFadeParams { Source = source, InitialVolume = from, StopOnEnd = true }));
    }

    private IEnumerator Duck(float duckedVolume, float duckingInterval, float volumeChangePerSecond)
    {
        var from = PlayingMusicAudioSource.Volume;
        var ramp = Maths.Clamp01((_volumeBeforeDucking - duckedVolume) / volumeChangePerSecond / duckingInterval * 2) * duckingInterval / 2;
        for (var time = 0f; time < duckingInterval; time += Clock.Delta)
        {
            SetMusicVolume(time < ramp ? Maths.Lerp(from, duckedVolume, time / ramp)
                : time < duckingInterval - ramp ? duckedVolume
                : Maths.Lerp(duckedVolume, _volumeBeforeDucking, (time - duckingInterval + ramp) / ramp));
            yield return null;
        }
        SetMusicVolume(_volumeBeforeDucking);
    }

    private void CreateMusicSources()
    {
        var parent = new SceneObject("MusicSources", Transform).Transform;
        SoundSource Create(string name, float volume)
        {
            var source = new SceneObject(name, parent).AddComponent<SoundSource>();
            (source.Volume, source.IgnoresPause) = (volume, true);
            return source;
        }
        MusicAudioSource1 = Create("Music1", _musicVolume);
        MusicAudioSource2 = Create("Music2", _musicVolume);
        UIMusicAudioSource = Create("UIMusic", _uiMusicVolume);
        UIMusicAudioSource.IsLooping = true;
    }
}
