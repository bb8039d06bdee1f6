using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Types.Routines;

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
    private AddressableAudioClip _addressableVOSFX;
    private StoppableRoutine _vosfxUpdate;

    // Where effects that begin now are heard from; null is everywhere.
    private Vector3? _placeOfEffects;

    public delegate void VOSFXCompleteDelegate();

    /// <summary>After every stop of a spoken line.</summary>
    [NotAuthored]
    public VOSFXCompleteDelegate VOSFXComplete;

    public int MaxSFXAudioSorce => 10;
    public List<SoundSource> SFXAudioSourceList { get; } = [];
    public int CurrentSFXAudioSource { get; private set; } = -1;
    public bool IsPausedSFX { get; private set; }
    public bool IsVOSFXPaused { get; private set; }
    public bool IsVOEnabled { get; internal set; } = true;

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

    /// <summary>Effects that begin before it is disposed come from a place: as loud as ever near by, and softer from far away.</summary>
    public PlacedEffects PlaceEffects(Vector3 place)
    {
        var before = _placeOfEffects;
        _placeOfEffects = place;
        return new PlacedEffects(this, before);
    }

    public readonly ref struct PlacedEffects(AudioManager audio, Vector3? before)
    {
        public void Dispose() => audio._placeOfEffects = before;
    }

    public void PlaySFX(string path, bool localized = false, float delay = 0, float? volume = null)
    {
        if (!IsPausedSFX)
        {
            PlaySFX(LoadSFXClip(path, localized), delay, volume ?? SFXVolume);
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
            PlayOnPool(audioClip, volume, _placeOfEffects);
            return;
        }
        CancelDelayedSFX();
        _delayedSFX = StartRoutine(PlayLater(audioClip, delay, volume, _placeOfEffects));
    }

    public void PlayRandomSFX(SoundClip[] audioClips)
    {
        if (audioClips.Length > 0)
        {
            PlaySFX(audioClips[SharedRandom.Range(0, audioClips.Length)]);
        }
    }

    public void PlayRandomSFX(string[] paths, bool localized, float delay)
    {
        if (paths.Length > 0)
        {
            PlaySFX(paths[SharedRandom.Range(0, paths.Length)], localized, delay, 1);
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

    public void PlaySFX() => ResumeSFX();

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
        if (_isPausedUISFX)
        {
            // The rest of one from before the pause would hold this one back.
            _uisfxAudioSource.Stop();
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
        if (IsVOSFXPaused || !IsVOEnabled)
        {
            return;
        }
        if (UseAddressableVO)
        {
            PlayVOSFX(FindAddressableVO(path, UseLocalizedVO));
        }
        else
        {
            PlayVOSFX(FindVO(path, UseLocalizedVO));
        }
    }

    /// <summary>Tells when it has been heard to its end.</summary>
    public void PlayVOSFX(AddressableAudioClip addressableClip)
    {
        if (addressableClip?.Audio is not { } clip || IsVOSFXPaused || !IsVOEnabled)
        {
            return;
        }
        if (addressableClip == _addressableVOSFX)
        {
            // The stop before a new beginning must not unload the clip.
            _addressableVOSFX = null;
        }
        PlayVOSFX(clip);
        addressableClip.CurrentTime = 0;
        _addressableVOSFX = addressableClip;
        _vosfxUpdate = this.StartStoppableRoutine(EndVOSFX(addressableClip));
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
        _vosfxUpdate?.Stop();
        _addressableVOSFX?.Unload();
        (_vosfxUpdate, _addressableVOSFX) = (null, null);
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

    private IEnumerator EndVOSFX(AddressableAudioClip clip)
    {
        while (clip.CurrentTime < clip.Duration)
        {
            yield return null;
            clip.CurrentTime += IsVOSFXPaused ? 0 : Clock.Delta;
        }
        StopVOSFX();
    }

    private IEnumerator PlayLater(SoundClip audioClip, float delay, float volume, Vector3? place)
    {
        yield return new WaitSeconds(delay);
        PlayOnPool(audioClip, volume, place);
    }

    // A free source plays again; with all ten busy the oldest is cut off.
    private void PlayOnPool(SoundClip audioClip, float volume, Vector3? place)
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
        // Everything in the picture counts as near.
        (source.HeardFrom, source.SpatialBlend) = (place, place is null ? 0 : 1);
        (source.Rolloff, source.MinDistance, source.MaxDistance, source.Spread) = (Rolloff.Linear, 18, 65, 150);
        source.Play();
    }
}
