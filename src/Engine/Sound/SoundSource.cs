using System;
using System.Collections.Generic;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>How a sound fades with distance.</summary>
public enum Rolloff
{
    /// <summary>As in nature: half as loud at twice the least distance.</summary>
    Natural,

    /// <summary>Evenly, down to nothing at the greatest distance.</summary>
    Linear,
}

/// <summary>Plays clips, at the place of its object or everywhere. One that has finished reads position 0 and not playing.</summary>
public sealed class SoundSource : SceneComponent
{
    public const float NoLowPass = 22000;

    /// <summary>Quieter than this nobody hears it beside anything else.</summary>
    private const float Silence = 0.003f;

    /// <summary>In metres. More than this in a frame is no way but a leap, after which anything may be near.</summary>
    internal const float LongestStep = 20;

    // Nobody comes nearer by more metres in a second.
    private const float Fastest = 50;

    // In seconds: rests that are worth it, and after which one looks again in any case.
    private const float ShortestRest = 0.2f;
    private const float LongestRest = 1;

    private readonly List<Voice> _voices = [];
    private SoundClip? _clip;
    private Voice? _main;
    private float _left;
    private float _right;

    // What it is on its way to, as of the last frame.
    private float _targetLeft;
    private float _targetRight;
    private LowPassFilter _filter;

    // Paused with the game, as of the last frame.
    private bool _isHeld;

    // The mixer's time from which on nobody has moved it on; below 0 it is in the mixer's hands.
    private long _restsSince = -1;

    // Something was mixed since it began, which would click if it broke off.
    private bool _isHeard;

    [Authored]
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip != value)
            {
                _clip = value;
                EndMain();
            }
        }
    }

    [Authored]
    public float Volume
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    } = 1;

    /// <summary>Also how fast it plays.</summary>
    [Authored]
    public float Pitch { get; set; } = 1;

    [Authored]
    public bool IsLooping { get; set; }

    /// <summary>Silent whatever the volume is.</summary>
    [Authored]
    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    }

    /// <summary>0 sounds the same everywhere, 1 comes from the object.</summary>
    [Authored]
    public float SpatialBlend
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    }

    [Authored]
    public Rolloff Rolloff { get; set; }

    /// <summary>Nearer than this it grows no louder.</summary>
    [Authored]
    public float MinDistance { get; set; } = 1;

    /// <summary>Further than this it grows no quieter; a linear one is gone.</summary>
    [Authored]
    public float MaxDistance
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    } = 500;

    /// <summary>The place that it comes from, when that isn't its object's.</summary>
    public Vector3? HeardFrom
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    }

    /// <summary>How wide it sounds, 0 for a point to 360 for all around.</summary>
    [Authored]
    public float Spread { get; set; }

    [Authored]
    public bool PlaysOnEnable { get; set; }

    /// <summary>Sounds above this many hertz are dampened, as behind a wall; <see cref="NoLowPass"/> dampens none.</summary>
    [Authored]
    public float LowPass { get; set; } = NoLowPass;

    /// <summary>How much the sounds right at that border ring: 1 not at all, 10 like a bottle.</summary>
    [Authored]
    public float LowPassResonance { get; set; } = 1;

    /// <summary>Keeps playing while <see cref="SoundListener.IsPaused"/> or the game's pause hold everything else.</summary>
    [Authored]
    public bool IgnoresPause { get; set; }

    /// <summary>Somebody speaks. While that is heard, everything else is softer.</summary>
    [Authored]
    public bool IsSpeech { get; set; }

    /// <summary>For recordings of music alone.</summary>
    public bool IsMusic { get; set; }

    /// <summary>Something can be heard, or will be at its time. A paused source is not playing.</summary>
    public bool IsPlaying
    {
        get
        {
            lock (Mixer.Gate)
            {
                CatchUp();
                return !IsPaused && _voices.Exists(static voice => !voice.IsGoing);
            }
        }
    }

    /// <summary>Where in the clip it is, in seconds.</summary>
    public float Time
    {
        get => Alive(_clip) ? (float)TimeSamples / _clip.Frequency : 0;
        set => TimeSamples = Alive(_clip) ? (int)(value * _clip.Frequency) : 0;
    }

    public int TimeSamples
    {
        get
        {
            lock (Mixer.Gate)
            {
                CatchUp();
                return _main?.Position ?? 0;
            }
        }
        set
        {
            lock (Mixer.Gate)
            {
                CatchUp();
                _main?.Seek(value);
            }
        }
    }

    /// <summary>Called on the mixing thread with each block of samples, left and right in turn, to read or to change.</summary>
    public Action<Span<float>, int>? BlockFilter
    {
        get;
        set
        {
            field = value;
            WakeUp();
        }
    }

    internal bool IsPaused { get; private set; }

    internal bool IsHeard => _isHeard && (_left != 0 || _right != 0);

    /// <summary>In the ear that hears it better, of its clip's own.</summary>
    internal float Loudness => MathF.Max(_left, _right);

    public void Play() => PlayAt(0);

    public void PlayDelayed(float seconds) => PlayAt(Mixer.Clock + seconds);

    /// <summary>Starts exactly at a time of <see cref="Mixer.Clock"/>.</summary>
    public void PlayAt(double clock)
    {
        if (!Alive(_clip) || !IsActiveAndEnabled)
        {
            return;
        }
        var voice = new Voice(_clip, 1, isOneShot: false) { StartsAt = Mixer.ToSamples(clock) };
        lock (Mixer.Gate)
        {
            CatchUp();
            EndMain();
            _main = voice;
            _voices.Add(voice);
            IsPaused = false;
            Mixer.Add(this);
        }
    }

    /// <summary>Ends exactly at a time of the mixer's clock.</summary>
    public void EndAt(double clock)
    {
        lock (Mixer.Gate)
        {
            if (_main is not null)
            {
                _main.EndsAt = Mixer.ToSamples(clock);
            }
        }
    }

    /// <summary>Beside the source's own clip; follows its volume, pause and stop.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1)
    {
        if (!Alive(clip) || !IsActiveAndEnabled)
        {
            return;
        }
        var voice = new Voice(clip, volume, isOneShot: true);
        lock (Mixer.Gate)
        {
            CatchUp();
            _voices.Add(voice);
            Mixer.Add(this);
        }
    }

    public void Pause()
    {
        WakeUp();
        lock (Mixer.Gate)
        {
            IsPaused = _voices.Exists(static voice => !voice.IsGoing);
        }
    }

    /// <summary>Goes on after a pause; does nothing otherwise.</summary>
    public void Resume()
    {
        lock (Mixer.Gate)
        {
            IsPaused = false;
        }
    }

    public void Stop()
    {
        lock (Mixer.Gate)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                End(_voices[i]);
            }
            _main = null;
            IsPaused = false;
        }
    }

    /// <summary>Works out, once a frame, how loud it is in each ear.</summary>
    internal void Place(SoundListener? listener)
    {
        _isHeld = !IgnoresPause && GamePause.Holds(SceneObject);
        var volume = IsMuted ? 0 : MathF.Max(0, Volume);
        float left = volume, right = volume;
        if (SpatialBlend > 0 && Alive(listener))
        {
            var place = HeardFrom ?? Transform.Position;
            var distance = Vector3.Distance(listener.Transform.Position, place);
            var fade = Fade(distance);
            if (volume * fade < Silence && SpatialBlend >= 1)
            {
                (_targetLeft, _targetRight) = (0, 0);
                return;
            }
            var way = listener.Transform.ToLocal(place);
            // From straight left to straight right, less so for wide and for very near sounds.
            var pan = way.Normalized.X * (1 - Math.Clamp(Spread / 360, 0, 1)) * Math.Clamp(distance, 0, 1);
            var angle = (pan + 1) * MathF.PI / 4;
            left = Maths.Lerp(left, volume * fade * MathF.Cos(angle) * 1.4142f, SpatialBlend);
            right = Maths.Lerp(right, volume * fade * MathF.Sin(angle) * 1.4142f, SpatialBlend);
        }
        (_targetLeft, _targetRight) = left < Silence && right < Silence ? (0, 0) : (left, right);
    }

    /// <summary>So far away that nobody hears it before a time of the mixer's clock, however fast one comes: until then it can be left alone.</summary>
    internal bool TryRest(Vector3 ear, out long until)
    {
        until = 0;
        if (SpatialBlend < 1 || _left + _right + _targetLeft + _targetRight > 0 || BlockFilter is not null || IsPaused || !Alive(SoundListener.Current))
        {
            return false;
        }
        var rest = (Vector3.Distance(ear, HeardFrom ?? Transform.Position) - Reach) / Fastest;
        if (rest < ShortestRest)
        {
            return false;
        }
        _restsSince = Mixer.Now;
        until = _restsSince + (long)(MathF.Min(rest, LongestRest) * Mixer.Frequency);
        return true;
    }

    /// <summary>False when it didn't rest.</summary>
    internal bool EndRest()
    {
        CatchUp();
        var hasRested = _restsSince >= 0;
        _restsSince = -1;
        return hasRested;
    }

    /// <summary>Adds what it plays, if anybody hears it; false when there is nothing left. Under the mixer's lock.</summary>
    internal bool Mix(float[] block, Span<float> into, long clock, bool isListenedTo)
    {
        // A minimized game has no more frames, but must fall silent.
        var isHeld = IsPaused || _isHeld || (SoundListener.IsPaused && !IgnoresPause);
        if (isHeld && (!IsHeard || !isListenedTo))
        {
            (_left, _right) = (0, 0);
            // What is to begin at a time waits as long as the pause lasts.
            foreach (var voice in _voices)
            {
                voice.StartsAt += voice.StartsAt > clock ? into.Length / 2 : 0;
            }
            return true;
        }
        var isSilent = !isHeld && BlockFilter is null && (!isListenedTo || _left + _right + _targetLeft + _targetRight == 0);
        var own = block.AsSpan(0, into.Length);
        if (!isSilent)
        {
            own.Clear();
        }
        for (var i = _voices.Count - 1; i >= 0; i--)
        {
            if (isSilent)
            {
                _voices[i].Pass(into.Length / 2, clock, MathF.Max(0.01f, Pitch), IsLooping);
            }
            else
            {
                _voices[i].Mix(own, clock, MathF.Max(0.01f, Pitch), IsLooping);
            }
            DropIfDone(i);
        }
        if (isSilent)
        {
            // As loud as it would be by now, should somebody begin to listen.
            (_left, _right, _isHeard) = (_targetLeft, _targetRight, true);
            return _voices.Count > 0;
        }
        if (LowPass < NoLowPass)
        {
            _filter.Dampen(own, LowPass, LowPassResonance);
        }
        Filter(own);
        // Loudness glides over the block, or every change would click.
        var (nextLeft, nextRight) = isHeld ? (0, 0) : (_targetLeft, _targetRight);
        float left = _left, right = _right, stepLeft = (nextLeft - left) / (own.Length / 2), stepRight = (nextRight - right) / (own.Length / 2);
        for (var i = 0; i < own.Length; i += 2)
        {
            into[i] += own[i] * (left += stepLeft);
            into[i + 1] += own[i + 1] * (right += stepRight);
        }
        (_left, _right, _isHeard) = (nextLeft, nextRight, true);
        return _voices.Count > 0;
    }

    /// <summary>The first block begins at full loudness, so that a drum stays a drum.</summary>
    internal void BeginAtOnce() => (_left, _right, _isHeard) = (_targetLeft, _targetRight, false);

    protected internal override void OnEnabled()
    {
        if (PlaysOnEnable)
        {
            Play();
        }
    }

    protected internal override void OnDisabled() => Stop();

    // From here on nobody can hear it.
    private float Reach => Rolloff == Rolloff.Linear ? MaxDistance
        : MathF.Max(MinDistance, 0.01f) * MathF.Max(Volume, 0) / Silence is var reach && reach < MaxDistance ? reach : float.PositiveInfinity;

    private void WakeUp()
    {
        if (_restsSince >= 0)
        {
            Mixer.WakeUp(this);
        }
    }

    // Its time went on while it rested.
    private void CatchUp()
    {
        if (_restsSince < 0)
        {
            return;
        }
        var now = Mixer.Now;
        for (var i = _voices.Count - 1; i >= 0; i--)
        {
            _voices[i].Pass(now - _restsSince, _restsSince, MathF.Max(0.01f, Pitch), IsLooping);
            DropIfDone(i);
        }
        _restsSince = now;
    }

    private void DropIfDone(int index)
    {
        var voice = _voices[index];
        if (voice.IsDone)
        {
            _voices.RemoveAt(index);
            _main = voice == _main ? null : _main;
        }
    }

    private void Filter(Span<float> block)
    {
        try
        {
            BlockFilter?.Invoke(block, 2);
        }
        catch (Exception exception)
        {
            // The others must not fall silent with it.
            BlockFilter = null;
            EngineLog.Exception(exception, this);
        }
    }

    private float Fade(float distance)
    {
        var least = MathF.Max(MinDistance, 0.01f);
        if (Rolloff == Rolloff.Linear)
        {
            return 1 - Maths.InverseLerp(least, MathF.Max(MaxDistance, least + 0.01f), distance);
        }
        return least / Math.Clamp(distance, least, MathF.Max(MaxDistance, least));
    }

    private void EndMain()
    {
        lock (Mixer.Gate)
        {
            if (_main is not null)
            {
                End(_main);
                _main = null;
            }
        }
    }

    private void End(Voice voice)
    {
        if (IsHeard && !IsPaused && !_isHeld)
        {
            voice.Go();
            return;
        }
        _voices.Remove(voice);
    }
}
