using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Minigames;

/// <summary>Makes the music of a minigame fuller as it progresses: the same tune with more and more instruments.</summary>
public sealed class GrowingMusic : SceneComponent
{
    /// <summary>Versions of the tune with the same length, from few instruments to all.</summary>
    [Authored]
    private List<string> _tunes = [];

    private int _playing;

    /// <param name="ratio">From 0 to 1. It never goes back.</param>
    public void SetProgress(float ratio)
    {
        var due = Math.Clamp((int)(ratio * _tunes.Count), 0, _tunes.Count - 1);
        if (due > _playing && AudioManager.Existing is { } audio && audio.FindMusic(_tunes[due]) is { } tune && Alive(tune))
        {
            _playing = due;
            audio.PlayMusicInSync(tune, crossFade: true);
        }
    }
}
