using System;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Tracks that move things together: places, fields, switches, animators, cameras, sounds, and calls at moments.</summary>
[ContentForm(typeof(ShortTimeline))]
public class TimelineAsset : DataAsset
{
    private float _duration;

    /// <summary>In seconds. Unless it is given, as long as the longest track.</summary>
    [Authored]
    public float Duration
    {
        get => _duration > 0 ? _duration : End;
        set => _duration = value;
    }

    /// <summary>When nothing in it moves any more, in seconds. One that waits for somebody lasts longer.</summary>
    public float End
    {
        get
        {
            var longest = 0f;
            for (var i = 0; i < Tracks.Count; i++)
            {
                longest = Math.Max(longest, Tracks[i].End);
            }
            return longest;
        }
    }

    [Authored]
    public List<TimelineTrack> Tracks { get; set; } = [];

    /// <summary>The first track of that name, or null.</summary>
    public TimelineTrack? FindTrack(string name) => Tracks.Find(track => track.Name == name);
}
