using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>A timeline while one player shows it: the behaviours of its tracks and clips, and the calls it makes.</summary>
internal sealed class TimelineRun
{
    private readonly TimelinePlayer _player;
    private readonly List<Part> _parts = [];

    // Sorted by time.
    private readonly List<(TimelineCall Call, CallTrack Track)> _calls = [];

    private readonly record struct Part(TimelineBehaviour Behaviour, TimelineClip? Clip);

    public TimelineRun(TimelinePlayer player, TimelineAsset asset)
    {
        _player = player;
        Duration = asset.Duration;
        foreach (var track in asset.Tracks)
        {
            if (track.CreateBehaviour(player) is { } own)
            {
                Add(own, track, null, (float)Duration);
            }
            foreach (var clip in track.AllClips)
            {
                if (clip.CreateBehaviour(player) is { } behaviour)
                {
                    Add(behaviour, track, clip, clip.Duration);
                }
            }
            if (track is CallTrack callTrack)
            {
                foreach (var call in callTrack.Calls)
                {
                    _calls.Add((call, callTrack));
                }
            }
        }
        // Sorting by insertion: calls at one moment keep their order.
        for (var i = 1; i < _calls.Count; i++)
        {
            for (var j = i; j > 0 && _calls[j - 1].Call.At > _calls[j].Call.At; j--)
            {
                (_calls[j - 1], _calls[j]) = (_calls[j], _calls[j - 1]);
            }
        }
    }

    public double Duration { get; }

    /// <param name="isCallDue">The calls at exactly the first moment haven't been made yet.</param>
    public void Show(double from, double to, bool isCallDue)
    {
        var jumps = _player.Jumps;
        bool IsPassed(float at) => to > from && at <= to && (at > from || (isCallDue && at == from));
        // Clips that end come first, also when playing backwards, as the next clip may need the same camera or sound.
        for (var i = 0; i < _parts.Count && jumps == _player.Jumps; i++)
        {
            var (behaviour, clip) = _parts[i];
            if (clip is not null && !clip.IsOnAt(to, Duration) && (behaviour.IsOn || IsPassed(clip.At)))
            {
                // The last pose is that of the clip's end, also when the whole clip fits between two frames.
                var edge = to > from ? clip.Duration : 0;
                ShowIn(behaviour, edge, clip.WeightAt(edge));
                Stop(behaviour);
            }
        }
        for (var i = 0; i < _parts.Count && jumps == _player.Jumps; i++)
        {
            var (behaviour, clip) = _parts[i];
            if (clip is null)
            {
                ShowIn(behaviour, (float)to, 1);
            }
            else if (clip.IsOnAt(to, Duration))
            {
                var time = (float)(to - clip.At);
                ShowIn(behaviour, time, clip.WeightAt(time));
            }
        }
        for (var i = 0; i < _calls.Count && jumps == _player.Jumps; i++)
        {
            var (call, track) = _calls[i];
            if (IsPassed(call.At))
            {
                track.Make(call, _player);
            }
        }
    }

    /// <summary>Ends the visit to every clip; the next frame may begin it anew.</summary>
    public void StopClips()
    {
        foreach (var (behaviour, clip) in _parts)
        {
            if (clip is not null)
            {
                Stop(behaviour);
            }
        }
    }

    public void Tell(Action<TimelineBehaviour> hook)
    {
        foreach (var (behaviour, _) in _parts)
        {
            if (behaviour.IsOn)
            {
                Guard.Run(behaviour, hook);
            }
        }
    }

    public void TearDown()
    {
        foreach (var (behaviour, _) in _parts)
        {
            Stop(behaviour);
            Guard.Run(behaviour, static b => b.OnTornDown());
        }
    }

    private void Add(TimelineBehaviour behaviour, TimelineTrack track, TimelineClip? clip, float duration)
    {
        (behaviour.Player, behaviour.Track, behaviour.Duration) = (_player, track, duration);
        _parts.Add(new Part(behaviour, clip));
    }

    private static void ShowIn(TimelineBehaviour behaviour, float time, float weight)
    {
        (behaviour.Time, behaviour.Weight) = (time, weight);
        Start(behaviour);
        // The start of the clip may have ended it again.
        if (behaviour.IsOn)
        {
            Guard.Run(behaviour, static b => b.OnFrame());
        }
    }

    private static void Start(TimelineBehaviour behaviour)
    {
        if (!behaviour.IsOn)
        {
            behaviour.IsOn = true;
            behaviour.LookAgain();
            Guard.Run(behaviour, static b => b.OnStarted());
        }
    }

    private static void Stop(TimelineBehaviour behaviour)
    {
        if (behaviour.IsOn)
        {
            behaviour.IsOn = false;
            Guard.Run(behaviour, static b => b.OnStopped());
        }
    }
}
