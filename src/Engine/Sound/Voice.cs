using System;

namespace Engine.Sound;

/// <summary>A clip that a source plays. All calls need the mixer's lock.</summary>
internal sealed class Voice
{
    // A sound that breaks off would click, so it fades in 5 ms.
    private const int GoingLength = Mixer.Frequency / 200;

    private readonly ClipReader _reader;
    private int _goingLeft;
    private (float Left, float Right) _previous;
    private (float Left, float Right) _next;
    private double _between;

    // Whether the position was changed without reading the sample there.
    private bool _isMoved;

    public Voice(SoundClip clip, float volume, bool isOneShot)
    {
        _reader = new ClipReader(clip);
        Volume = volume;
        IsOneShot = isOneShot;
        Seek(0);
        if (Mixer.IsListenedTo)
        {
            // Lets the clip be unpacked now, and not only when the mixer reads it.
            _reader.Has(0);
        }
    }

    public SoundClip Clip => _reader.Clip;

    public float Volume { get; }

    /// <summary>Whether it plays once beside the source's own clip.</summary>
    public bool IsOneShot { get; }

    /// <summary>The time of the mixer's clock, in samples, at which it begins.</summary>
    public long StartsAt { get; set; }

    public bool IsDone { get; private set; }

    /// <summary>Whether it was stopped, and only fades.</summary>
    public bool IsGoing { get; private set; }

    /// <summary>The number of the sample that is heard now.</summary>
    public int Position { get; private set; }

    /// <summary>Moves to a sample. If that isn't unpacked yet, the voice is silent until it is.</summary>
    public void Seek(int sample) => (Position, _between, _isMoved) = (Math.Clamp(sample, 0, Clip.Samples), 0, true);

    public void Go()
    {
        if (!IsGoing)
        {
            (IsGoing, _goingLeft) = (true, GoingLength);
        }
    }

    /// <summary>Adds its sound, left and right in turn.</summary>
    public void Mix(Span<float> into, long clock, float pitch, bool isLooping)
    {
        var step = pitch * Clip.Frequency / Mixer.Frequency;
        if (_isMoved)
        {
            // A steered game waits for the samples instead, so that its sounds are the same on every machine.
            if (!Assets.Loading.IsExact && !_reader.Has(Position))
            {
                return;
            }
            _isMoved = false;
            _reader.Seek(Position);
            _reader.Read(out _previous.Left, out _previous.Right);
            _reader.Read(out _next.Left, out _next.Right);
        }
        for (var i = 0; i < into.Length; i += 2, clock++)
        {
            if (clock < StartsAt && !IsGoing)
            {
                continue;
            }
            if (IsDone || (IsGoing && (clock < StartsAt || --_goingLeft <= 0)))
            {
                IsDone = true;
                return;
            }
            var t = (float)_between;
            var volume = IsGoing ? Volume * _goingLeft / GoingLength : Volume;
            into[i] += (_previous.Left + (_next.Left - _previous.Left) * t) * volume;
            into[i + 1] += (_previous.Right + (_next.Right - _previous.Right) * t) * volume;
            _between += step;
            while (_between >= 1)
            {
                _between--;
                Advance(isLooping);
            }
        }
    }

    /// <summary>Lets the time pass for a clip that can't be heard.</summary>
    public void Pass(long count, long clock, float pitch, bool isLooping)
    {
        var heard = clock + count - Math.Max(clock, StartsAt);
        IsDone |= IsGoing;
        if (IsDone || heard <= 0)
        {
            return;
        }
        var way = _between + heard * (double)pitch * Clip.Frequency / Mixer.Frequency;
        var position = Position + (long)way;
        (_between, _isMoved) = (way - (long)way, true);
        if (position >= Clip.Samples)
        {
            IsDone = !isLooping || IsOneShot || Clip.Samples == 0;
            position = IsDone ? 0 : position % Clip.Samples;
        }
        Position = (int)position;
        if (Mixer.IsListenedTo)
        {
            // The clip is unpacked all the same, as it may be heard at any moment.
            _reader.Has(Position);
        }
    }

    private void Advance(bool isLooping)
    {
        _previous = _next;
        Position++;
        var goesOn = _reader.Read(out _next.Left, out _next.Right);
        if (!goesOn && isLooping && !IsOneShot)
        {
            _reader.Seek(0);
            goesOn = _reader.Read(out _next.Left, out _next.Right);
        }
        if (Position >= Clip.Samples)
        {
            // The sample that is heard now is the first of the next round, or none.
            Position = 0;
            IsDone = !goesOn;
        }
    }
}
