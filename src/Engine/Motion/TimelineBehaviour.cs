using Engine.Objects;

namespace Engine.Motion;

/// <summary>
/// Plays a clip, or a whole track, for one player. It is made when the timeline is first shown and torn down when that
/// is stopped, changed for another or destroyed. Started and stopped come in pairs, once for each visit to the clip.
/// </summary>
public abstract class TimelineBehaviour
{
    private SceneComponent? _part;
    private int _bindings = -1;
    private bool _hasComplained;

    public TimelinePlayer Player { get; internal set; } = null!;

    /// <summary>Seconds since the clip began; for a track, since the timeline began.</summary>
    public float Time { get; internal set; }

    /// <summary>How long the clip or the timeline lasts.</summary>
    public float Duration { get; internal set; }

    /// <summary>0 to 1, below 1 only while the clip blends in or out.</summary>
    public float Weight { get; internal set; } = 1;

    /// <summary>The object or component to which the track is bound, or null.</summary>
    [AliveOrNull]
    public EngineObject? Bound => Player.GetBinding(Track);

    internal TimelineTrack Track { get; set; } = null!;

    internal bool IsOn { get; set; }

    protected internal virtual void OnStarted()
    {
    }

    /// <summary>Each time the timeline is shown within the clip, also right after the start.</summary>
    protected internal virtual void OnFrame()
    {
    }

    /// <summary>The player pauses within the clip.</summary>
    protected internal virtual void OnPaused()
    {
    }

    protected internal virtual void OnResumed()
    {
    }

    protected internal virtual void OnStopped()
    {
    }

    /// <summary>The last call. Everything that was borrowed has to be given back.</summary>
    protected internal virtual void OnTornDown()
    {
    }

    /// <summary>A component of the bound object, or null. It is searched at the start and after each new binding.</summary>
    [AliveOrNull]
    protected T? GetBound<T>() where T : SceneComponent
    {
        if (_bindings != Player.BindingsVersion || (Alive(_part) && _part is not T))
        {
            _bindings = Player.BindingsVersion;
            _part = TimelinePlayer.As<T>(Bound);
            if (!Alive(_part) && !_hasComplained && !Player.IsBoundToNothing(Track))
            {
                _hasComplained = true;
                EngineLog.Warning($"The timeline's track \"{Track.Name}\" finds no {typeof(T).Name}.", Player);
            }
        }
        return IfAlive(_part) as T;
    }

    /// <summary>Searches the component again, as it may have been added.</summary>
    internal void LookAgain() => _bindings = -1;
}
