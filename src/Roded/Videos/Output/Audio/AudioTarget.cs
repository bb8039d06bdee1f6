using System;
using Engine.Films;
using Engine.Objects;

namespace Roded.Videos.Output.Audio;

/// <summary>Plays the sound of a film. The player tells it when the film starts, stops and so on.</summary>
public abstract class AudioTarget : SceneComponent
{
    [Authored]
    private float _volume = 1;

    /// <summary>The player has to look at it again.</summary>
    public event Action<AudioTarget> Modified;

    public float Volume => _volume;

    public abstract VideoAudioOutput OutputMode { get; }

    public virtual void OnPlaybackEnded()
    {
    }

    public virtual void OnPlaybackPaused()
    {
    }

    /// <param name="ratio">From 0 to 1.</param>
    public virtual void OnPlaybackPositionModified(float ratio)
    {
    }

    public virtual void OnPlaybackResumed()
    {
    }

    public virtual void OnPlaybackStarted()
    {
    }

    public virtual void OnPlaybackStopped()
    {
    }

    protected void NotifyModified() => Guard.Raise(Modified, this);
}
