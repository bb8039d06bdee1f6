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
        get
        {
            var longest = _duration;
            for (var i = 0; i < Tracks.Count && _duration <= 0; i++)
            {
                longest = Math.Max(longest, Tracks[i].End);
            }
            return longest;
        }
        set => _duration = value;
    }

    [Authored]
    public List<TimelineTrack> Tracks { get; set; } = [];

    /// <summary>The first track of that name, or null.</summary>
    public TimelineTrack? FindTrack(string name) => Tracks.Find(track => track.Name == name);
}
