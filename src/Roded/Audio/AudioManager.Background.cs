using System;
using System.Collections;
using System.Globalization;
using Engine.Assets;
using Engine.Objects;
using Engine.Sound;

namespace Roded.Audio;

// Music that is asked for by name: what plays already goes on, and an opening may lead into a loop.
public sealed partial class AudioManager
{
    private readonly float _backgroundMusicVolume = 1;
    private Routine _twoPartMusic;

    public void PlayBackgroundMusic(string aMusicName) => PlayBackgroundMusic(aMusicName, _backgroundMusicVolume, 0);

    public void PlayBackgroundMusic(string aMusicName, string aVolumeAdjustmentPercentage)
        => PlayBackgroundMusic(aMusicName, _backgroundMusicVolume, ParseFloat(aVolumeAdjustmentPercentage));

    /// <summary>The adjustment is a factor up to 1; any other value leaves the volume as it is.</summary>
    public void PlayBackgroundMusic(string musicName, float aVolume, float aVolumeAdjustmentPercentage)
    {
        if (!Array.Exists(MusicSources, source => Alive(source.Clip) && source.Clip.Name == musicName && !IsGoing(source)))
        {
            PlayMusic(musicName, true, aVolumeAdjustmentPercentage is > 0 and <= 1 ? aVolume * aVolumeAdjustmentPercentage : aVolume);
        }
    }

    /// <summary>Comes back to a piece when another has taken its place; silence stays silence.</summary>
    public void ResetBackgroundMusic(string musicName)
    {
        if (Array.Exists(MusicSources, source => Alive(source.Clip) && source.Clip.Name != musicName))
        {
            PlayMusic(musicName, true, _backgroundMusicVolume);
        }
    }

    public void PlayBackgroundMusicOnce(string musicPlayOnce)
    {
        _twoPartMusic?.Stop();
        PlayMusic(Resources.Load<SoundClip>(DefaultMusicPath + musicPlayOnce), true, _backgroundMusicVolume, true, 0);
    }

    /// <summary>An opening, and then a piece that goes round.</summary>
    public void PlayTwoBackgroundMusic(string musicPlayOnce, string musicPlayLoop)
        => PlayTwoBackgroundMusic(musicPlayOnce, musicPlayLoop, _backgroundMusicVolume, _backgroundMusicVolume);

    public void PlayTwoBackgroundMusic(string musicPlayOnce, string musicPlayLoop, string volumeMusicOnceStr, string volumeMusicLoopStr)
        => PlayTwoBackgroundMusic(musicPlayOnce, musicPlayLoop, ParseFloat(volumeMusicOnceStr), ParseFloat(volumeMusicLoopStr));

    /// <summary>The factors lower the usual volume; an empty one leaves it.</summary>
    public void PlayTwoBackgroundMusicPercentAdjust(string aMusicPlayOnce, string aMusicPlayLoop, string aPercentVolumeMusicOnceStr, string aPercentVolumeMusicLoopStr)
    {
        float Adjust(string factor) => string.IsNullOrEmpty(factor) ? _backgroundMusicVolume : _backgroundMusicVolume * ParseFloat(factor);
        PlayTwoBackgroundMusic(aMusicPlayOnce, aMusicPlayLoop, Adjust(aPercentVolumeMusicOnceStr), Adjust(aPercentVolumeMusicLoopStr));
    }

    private void PlayTwoBackgroundMusic(string once, string loop, float volumeOnce, float volumeLoop)
    {
        _twoPartMusic?.Stop();
        _twoPartMusic = StartRoutine(PlayTwoParts(FindMusic(once), loop, volumeOnce, volumeLoop));
    }

    private IEnumerator PlayTwoParts(SoundClip opening, string loop, float volumeOnce, float volumeLoop)
    {
        if (!Alive(opening))
        {
            yield break;
        }
        PlayMusic(opening, true, volumeOnce, true, 0);
        yield return new WaitSeconds(opening.Length);
        // If other music was asked for meanwhile, or none, that stays.
        if (opening.Name != loop && Array.Find(MusicSources, source => source.Clip == opening && !IsGoing(source)) is { } source)
        {
            source.Stop();
            PlayMusic(loop, true, volumeLoop);
        }
    }

    private static float ParseFloat(string text)
        => float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : float.Parse(text, CultureInfo.CurrentCulture);
}
