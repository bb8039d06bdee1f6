/*
 * Passes sounds to the audio manager, chosen by their place in a stored list or by name. Without a
 * manager both calls do nothing.
 */
using System.Collections.Generic;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Plays sounds when a timeline or a clip says so.</summary>
public sealed class TimelineSFX : SceneComponent
{
    [Authored]
    private List<SoundClip> _audioList = [];

    public void PlaySoundEffectInAudioList(int index)
    {
        // A missing list has no count, which makes the comparison false.
        if (index >= 0 && index < _audioList?.Count && Alive(_audioList[index]))
        {
            AudioManager.Instance?.PlaySFX(_audioList[index]);
        }
    }

    public void PlaySoundEffectFromName(string soundEffect) => AudioManager.Instance?.PlaySFX(soundEffect, localized: false, delay: 0, volume: 1);
}
