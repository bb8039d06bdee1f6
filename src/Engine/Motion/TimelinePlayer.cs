using System;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>Tracks that move things together: places, fields, switches, cameras, sounds, and calls at marks.</summary>
public class TimelineAsset : DataAsset
{
    [Authored]
    public float Duration { get; set; }
}

public enum TimelineWrap
{
    None,
    Hold,
    Loop,
}

/// <summary>Plays a timeline for the objects below it: by the engine, by hand, or scrubbed by a ratio.</summary>
public sealed class TimelinePlayer : SceneComponent
{
    /// <summary>Once for each play: at the end, or inside <see cref="Stop"/>.</summary>
    public event Action<TimelinePlayer>? Stopped;

    [Authored]
    public TimelineAsset? Asset { get; set; }

    [Authored]
    public TimelineWrap Wrap { get; set; }

    [Authored]
    public bool PlaysOnEnable { get; set; }

    /// <summary>The owner moves it instead of the engine.</summary>
    [Authored]
    public bool IsManual { get; set; }

    public double Time { get; set; }
    public float Speed { get; set; } = 1;
    public bool IsPlaying { get; private set; }

    public void Play()
    {
    }

    public void Pause()
    {
    }

    public void Stop()
    {
        IsPlaying = false;
        Stopped?.Invoke(this);
    }

    /// <summary>Shows the state at the current time, now.</summary>
    public void Evaluate()
    {
    }

    internal static void UpdateAll()
    {
    }
}
