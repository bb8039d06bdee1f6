using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio;

// Effects, the sounds of the interface, and lines that are spoken at once.
public sealed partial class AudioManager
{
    private SoundSource _uisfxAudioSource;
    private SoundSource _vosfxAudioSource;
    private float _sfxVolume = 1;
    private float _vosfxVolume = 1;
    private readonly float _currentUISFXVolume = 1;
    private bool _isPausedUISFX;
    private Routine _delayedSFX;

    public delegate void VOSFXCompleteDelegate();

    /// <summary>After every stop of a spoken line.</summary>
    [NotAuthored]
    public VOSFXCompleteDelegate VOSFXComplete;

    public int MaxSFXAudioSorce => 10;
    public List<SoundSource> SFXAudioSourceList { get; } = [];
    public int CurrentSFXAudioSource { get; private set; } = -1;
    public bool IsPausedSFX { get; private set; }
    public bool IsVOSFXPaused { get; private set; }
    public bool IsVOEnabled { get; private set; } = true;

    public float SFXVolume
    {
        get => _sfxVolume;
        set => _sfxVolume = value is >= 0 and <= 1 ? value : _sfxVolume;
    }

    public float VOSFXVolume
    {
        get => _vosfxVolume;
        set => _vosfxVolume = Maths.Clamp01(value);
    }

    [AliveOrNull]
    public SoundClip FindSFX(string path) => FindClip(path, DefaultSFXPath);

    [AliveOrNull]
    public SoundClip FindVO(string path) => FindClip(path, DefaultVOPath);

    public void PlaySFX(string path, float delay = 0, float? volume = null)
    {
        if (!IsPausedSFX)
        {
            PlaySFX(FindSFX(path), delay, volume ?? SFXVolume);
        }
    }

    public void PlaySFX(SoundClip audioClip) => PlaySFX(audioClip, 0, SFXVolume);

    public void PlaySFX(SoundClip audioClip, float delay) => PlaySFX(audioClip, delay, SFXVolume);

    public void PlaySFXAtVolume(SoundClip audioClip, float volume) => PlaySFX(audioClip, 0, volume);

    /// <summary>Of several that wait for their time, only the latest plays.</summary>
    public void PlaySFX(SoundClip audioClip, float delay, float volume)
    {
        if (!Alive(audioClip) || IsPausedSFX)
        {
            return;
        }
        if (delay <= 0)
        {
            PlayOnPool(audioClip, volume);
            return;
        }
        CancelDelayedSFX();
        _delayedSFX = StartRoutine(PlayLater(audioClip, delay, volume));
    }

    public void PlayRandomSFX(SoundClip[] audioClips)
    {
        if (audioClips.Length > 0)
        {
            PlaySFX(audioClips[SharedRandom.Range(0, audioClips.Length)]);
        }
    }

    public void CancelDelayedSFX() => _delayedSFX?.Stop();

    public bool IsSFXPlaying(SoundClip audioClip) => SFXAudioSourceList.Exists(source => source.Clip == audioClip && source.IsPlaying);

    public void StopSFX() => SFXAudioSourceList.ForEach(static source => source.Stop());

    public void StopSFX(SoundClip audioClip) => SFXAudioSourceList.FindAll(source => source.Clip == audioClip && source.IsPlaying).ForEach(static source => source.Stop());

    public void PauseSFX()
    {
        if (!IsPausedSFX)
        {
            IsPausedSFX = true;
            SFXAudioSourceList.ForEach(static source => source.Pause());
        }
    }

    public void ResumeSFX()
    {
        SFXAudioSourceList.ForEach(static source => source.Resume());
        IsPausedSFX = false;
    }

    public void PauseAllSFX(bool aIsPaused)
    {
        if (aIsPaused)
        {
            PauseSFX();
            PauseUISFX();
            PauseVOSFX();
        }
        else
        {
            ResumeSFX();
            ResumeVOSFX();
            ResumeUISFX();
        }
    }

    /// <summary>Playing, or paused inside its clip.</summary>
    public bool IsAudioSourcePlaying(SoundSource audioSource)
        => Alive(audioSource) && (audioSource.IsPlaying || (Alive(audioSource.Clip) && audioSource.Time > 0 && audioSource.Time < audioSource.Clip.Length));

    public void PlayUISFX(string path) => PlayUISFX(FindSFX(path), true);

    public void PlayUISFX(SoundClip audioClip, bool playOneShot)
    {
        if (!Alive(audioClip))
        {
            return;
        }
        if (playOneShot)
        {
            _uisfxAudioSource.PlayOnce(audioClip);
            return;
        }
        _uisfxAudioSource.Clip = audioClip;
        _uisfxAudioSource.Play();
    }

    public void PauseUISFX()
    {
        _isPausedUISFX = true;
        _uisfxAudioSource.Pause();
    }

    public void ResumeUISFX()
    {
        if (_isPausedUISFX)
        {
            _uisfxAudioSource.Resume();
        }
        _isPausedUISFX = false;
    }

    public bool IsUISFXPlaying() => _uisfxAudioSource.IsPlaying;

    public void StopUISFX()
    {
        _uisfxAudioSource.Stop();
        _uisfxAudioSource.Clip = null;
    }

    public void PlayVOSFX(string path)
    {
        if (!IsVOSFXPaused && IsVOEnabled)
        {
            PlayVOSFX(FindVO(path));
        }
    }

    public void PlayVOSFX(SoundClip audioClip) => PlayVOSFX(audioClip, 1);

    public void PlayVOSFX(SoundClip audioClip, float aPercentVolumeAdjustment)
    {
        if (!Alive(audioClip) || IsVOSFXPaused || !IsVOEnabled)
        {
            return;
        }
        StopVOSFX();
        (_vosfxAudioSource.Clip, _vosfxAudioSource.Volume) = (audioClip, VOSFXVolume * aPercentVolumeAdjustment);
        _vosfxAudioSource.Play();
    }

    public void StopVOSFX()
    {
        _vosfxAudioSource.Stop();
        _vosfxAudioSource.Clip = null;
        VOSFXComplete?.Invoke();
    }

    public void EnableVO(bool enable)
    {
        if (IsVOEnabled == enable)
        {
            return;
        }
        IsVOEnabled = enable;
        if (!enable && _vosfxAudioSource.IsPlaying)
        {
            StopVOSFX();
        }
        _vosfxAudioSource.Volume = enable ? VOSFXVolume : 0;
    }

    public void PauseVOSFX()
    {
        IsVOSFXPaused = true;
        _vosfxAudioSource.Pause();
    }

    public void ResumeVOSFX()
    {
        if (IsVOSFXPaused)
        {
            _vosfxAudioSource.Resume();
        }
        IsVOSFXPaused = false;
    }

    public bool IsVOSFXPlaying() => _vosfxAudioSource.IsPlaying;

    private IEnumerator PlayLater(SoundClip audioClip, float delay, float volume)
    {
        yield return new WaitSeconds(delay);
        PlayOnPool(audioClip, volume);
    }

    // A free source plays again; with all ten busy the oldest is cut off.
    private void PlayOnPool(SoundClip audioClip, float volume)
    {
        if (CurrentSFXAudioSource < 0 || CurrentSFXAudioSource >= SFXAudioSourceList.Count || IsAudioSourcePlaying(SFXAudioSourceList[CurrentSFXAudioSource]))
        {
            CurrentSFXAudioSource = (CurrentSFXAudioSource + 1) % MaxSFXAudioSorce;
        }
        while (SFXAudioSourceList.Count <= CurrentSFXAudioSource)
        {
            SFXAudioSourceList.Add(AddSource(SFXVolume));
        }
        var source = SFXAudioSourceList[CurrentSFXAudioSource];
        source.Stop();
        (source.Clip, source.Pitch, source.Volume) = (audioClip, 1, IsSFXMuted ? 0 : volume);
        source.Play();
    }
}
