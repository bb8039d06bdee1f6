using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Engine.Motion;

public enum TimelineWrap
{
    /// <summary>Stops at the end.</summary>
    None,

    /// <summary>Shows the last moment, and still counts as playing.</summary>
    Hold,

    Loop,
}

/// <summary>
/// Plays a timeline: by the engine, by hand, or scrubbed to any moment, forwards and back. Calls on the timeline are made
/// whenever they are passed on the way forward, and never on the way back.
/// </summary>
public sealed class TimelinePlayer : SceneComponent
{
    private static readonly ComponentList s_running = new(static c => ref ((TimelinePlayer)c)._slot, static c => ((TimelinePlayer)c).Run(),
        static c => ((TimelinePlayer)c)._remoteness.NextTurn);

    // By the names of tracks, or for one track alone.
    private readonly Dictionary<object, EngineObject?> _bound = [];
    private readonly Dictionary<string, EngineObject?> _references = [];
    private TimelineAsset? _asset;
    private TimelineRun? _run;
    private int _slot = -1;
    private bool _isPaused;
    private double _time;
    private bool _isTimeSet;
    private Remoteness _remoteness;

    // The current moment, and whether the calls at exactly this moment still have to be made.
    private double _shown;
    private bool _isCallDue;

    private Action<TimelinePlayer>? _stopped;

    /// <summary>Once for each play: at the end, or inside <see cref="Stop"/>. Not when another timeline takes over.</summary>
    public event Action<TimelinePlayer>? Stopped { add => Handlers.AddOnce(ref _stopped, value); remove => _stopped -= value; }

    /// <summary>Changing the timeline starts the new one at its beginning. Bindings stay, and the player keeps playing or stays stopped.</summary>
    [Authored]
    public TimelineAsset? Asset
    {
        get => _asset;
        set
        {
            if (_asset != value)
            {
                TearDown();
                _asset = value;
                _time = InitialTime;
                _isTimeSet = false;
                Begin(_time);
            }
        }
    }

    [Authored]
    public TimelineWrap Wrap { get; set; }

    [Authored]
    public bool PlaysOnEnable { get; set; }

    /// <summary>The owner moves it instead of the engine.</summary>
    [Authored]
    public bool IsManual { get; set; }

    /// <summary>Stops while no object below it is in the picture. For decoration.</summary>
    [Authored]
    public bool RestsUnseen { get; set; }

    /// <summary>The first moment after a stop, in seconds.</summary>
    [Authored]
    public double InitialTime { get; set; }

    [Authored]
    public float Speed { get; set; } = 1;

    /// <summary>The objects for the tracks, by name: an object's path, or "path#component".</summary>
    [Authored]
    public Dictionary<string, SceneComponent> Bindings { get; set; } = [];

    /// <summary>In seconds. Setting it shows nothing yet and never stops the player; see <see cref="Evaluate"/>.</summary>
    public double Time
    {
        get => _time;
        set
        {
            _time = value;
            _isTimeSet = true;
            Jumps++;
        }
    }

    /// <summary>In seconds; 0 without a timeline.</summary>
    public double Duration => _run?.Duration ?? (Alive(_asset) ? _asset.Duration : 0);

    /// <summary>Played and neither paused nor stopped since; one that holds its end still plays.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Rises with each new binding.</summary>
    internal int BindingsVersion { get; private set; }

    /// <summary>Goes up when somebody stops, moves or changes it, perhaps from one of its own calls.</summary>
    internal int Jumps { get; private set; }

    /// <summary>
    /// Goes on after a pause. After a stop it starts at the time that was set since, or else at the initial one.
    /// One that plays just goes on.
    /// </summary>
    public void Play()
    {
        if (IsPlaying || !Alive(_asset))
        {
            return;
        }
        IsPlaying = true;
        if (IsRunning)
        {
            s_running.Add(this);
        }
        if (_isPaused)
        {
            _isPaused = false;
            _run?.Tell(static behaviour => behaviour.OnResumed());
            return;
        }
        if (!_isTimeSet)
        {
            _time = InitialTime;
        }
        if (_time != _shown || Duration <= 0)
        {
            Begin(_time);
        }
    }

    /// <summary>Plays another timeline from its start, or the same one again, without a word about the one before.</summary>
    public void Play(TimelineAsset asset)
    {
        Asset = asset;
        StartOver();
    }

    public void Pause()
    {
        if (IsPlaying)
        {
            IsPlaying = false;
            _isPaused = true;
            _run?.Tell(static behaviour => behaviour.OnPaused());
        }
    }

    /// <summary>Ends it where it is.</summary>
    public void Stop()
    {
        var wasRunning = IsPlaying || _isPaused;
        IsPlaying = _isPaused = _isTimeSet = false;
        TearDown();
        if (wasRunning)
        {
            Guard.Raise(_stopped, this);
        }
    }

    /// <summary>Shows the state at the current time, now.</summary>
    public void Evaluate()
    {
        if (Alive(_asset))
        {
            Show(Math.Clamp(_time, 0, Duration));
        }
    }

    /// <summary>Lets all tracks of that name move something else, in every timeline that is played here; null lets them move nothing.</summary>
    /// <param name="target">An object or one of its components.</param>
    public void Bind(string trackName, EngineObject? target) => Bind((object)trackName, target);

    /// <summary>Binds an object to a single track.</summary>
    public void Bind(TimelineTrack track, EngineObject? target) => Bind((object)track, target);

    /// <summary>The object that a track moves: the one that is bound to the track or its name, or the one at its path. Can be null.</summary>
    [AliveOrNull]
    public EngineObject? GetBinding(TimelineTrack track)
        => FindBound(track, out var bound) ? IfAlive(bound) : FindBelow(track.Target.Length > 0 ? track.Target : track.Name, looksAround: !track.IsBoundLater);

    /// <summary>Gives a name that clips refer to something in the scene.</summary>
    public void SetReference(string name, EngineObject? target) => _references[name] = target;

    /// <summary>The object that a name in a clip means: a reference, an object that is bound to this name, or a path below the player.</summary>
    [AliveOrNull]
    public T? Resolve<T>(string name) where T : EngineObject
    {
        if (name.Length == 0)
        {
            return null;
        }
        return As<T>(_references.TryGetValue(name, out var found) || FindBound(name, out found) ? found : FindBelow(name));
    }

    internal static void UpdateAll() => s_running.Run();

    internal static void Reset() => s_running.Clear();

    /// <summary>Converts between an object and its components: returns the thing itself, its scene object or a component beside it.</summary>
    [AliveOrNull]
    internal static T? As<T>(EngineObject? thing) where T : EngineObject
    {
        if (thing is T exact)
        {
            return IfAlive(exact);
        }
        var owner = thing is SceneComponent part ? part.SceneObject : thing as SceneObject;
        if (!Alive(owner))
        {
            return null;
        }
        return owner is T same ? same : owner.GetComponent(typeof(T)) as T;
    }

    /// <summary>The object that was bound to the track has been destroyed.</summary>
    internal bool IsBoundToNothing(TimelineTrack track) => FindBound(track, out var bound) && !Alive(bound);

    protected internal override void OnEnabled()
    {
        if (PlaysOnEnable)
        {
            StartOver();
        }
        if (IsPlaying)
        {
            s_running.Add(this);
        }
    }

    protected internal override void OnDisabled() => s_running.Remove(this);

    protected internal override void OnChildrenChanged() => _remoteness.OnChildrenChanged();

    protected internal override void OnDestroyed()
    {
        IsPlaying = _isPaused = false;
        TearDown();
    }

    private void Bind(object track, EngineObject? target)
    {
        _bound[track] = target;
        BindingsVersion++;
    }

    /// <summary>Names in its timeline that lead nowhere, each with the track; for the content check.</summary>
    internal IEnumerable<(string Track, string Mistake)> FindMistakes()
        => IfAlive(Asset)?.Tracks.SelectMany(track => track.FindMistakes(this), static (track, mistake) => (track.Name, mistake)) ?? [];

    private bool FindBound(TimelineTrack track, out EngineObject? bound) => _bound.TryGetValue(track, out bound) || FindBound(track.Name, out bound);

    private bool FindBound(string name, out EngineObject? bound)
    {
        if (_bound.TryGetValue(name, out bound))
        {
            return true;
        }
        var isAuthored = Bindings.TryGetValue(name, out var authored);
        bound = authored;
        return isAuthored;
    }

    [AliveOrNull]
    private EngineObject? FindBelow(string path, bool looksAround = false)
    {
        if (path == ".")
        {
            return SceneObject;
        }
        // Its states may stand on a part of the thing, and mean another one.
        var (above, found) = (Transform, Transform.Find(path));
        while (looksAround && !Alive(found) && Alive(above.Parent))
        {
            above = above.Parent;
            found = above.Find(path);
        }
        return IfAlive(found)?.SceneObject;
    }

    private void StartOver()
    {
        _run?.StopClips();
        Time = InitialTime;
        Begin(Time);
        Play();
    }

    private void Run()
    {
        if (!IsPlaying)
        {
            s_running.Remove(this);
            return;
        }
        var seconds = Clock.Delta;
        if (IsManual || GamePause.Holds(SceneObject) || !_remoteness.HasTurn(this, ref seconds) || (RestsUnseen && _remoteness.IsUnseen(this)))
        {
            return;
        }
        if (!Alive(_asset))
        {
            Stop();
            return;
        }
        var duration = Duration;
        var to = _time + seconds * Speed;
        var jumps = Jumps;
        while (Wrap == TimelineWrap.Loop && duration > 0 && (to >= duration || to < 0))
        {
            var (end, start) = to >= duration ? (duration, 0d) : (0d, duration);
            Show(end);
            if (jumps != Jumps)
            {
                return;
            }
            to += start - end;
            _run?.StopClips();
            Begin(start);
        }
        var isAtEnd = to >= duration || (to <= 0 && Speed < 0);
        _time = Math.Clamp(to, 0, duration);
        if (duration <= 0 && _isCallDue)
        {
            // A timeline without length has only one moment, which counts as passed when time comes from before it.
            _shown = -1;
        }
        Show(_time);
        if (isAtEnd && jumps == Jumps && Wrap == TimelineWrap.None)
        {
            Stop();
        }
    }

    // From here on; nothing on the way to it counts as passed.
    private void Begin(double time)
    {
        _shown = time;
        _isCallDue = true;
    }

    private void Show(double to)
    {
        var (from, isCallDue) = (_shown, _isCallDue);
        _shown = to;
        _isCallDue = to < from || (to == from && isCallDue);
        _run ??= new TimelineRun(this, _asset!);
        _run.Show(from, to, isCallDue);
    }

    private void TearDown()
    {
        Jumps++;
        var run = _run;
        _run = null;
        run?.TearDown();
    }
}
