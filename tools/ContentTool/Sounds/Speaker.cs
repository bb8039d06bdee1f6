using System;
using System.Linq;
using NVorbis;

namespace ContentTool.Sounds;

/// <summary>Somebody who speaks: a synthesizer's voice, made smaller or larger, higher or lower, livelier or calmer.</summary>
internal sealed record Speaker
{
    private const double Level = -18;
    private const double MostBrighter = 20;

    // The part above 2000 Hertz that even "Oh!" has, in which there is nothing to lift.
    private const double LeastClear = 0.025;

    /// <summary>See <see cref="Synthesizer"/>.</summary>
    public required string Voice { get; init; }

    /// <summary>In Hertz: old men speak at 90, women at 180, children at 280.</summary>
    public required double Pitch { get; init; }

    /// <summary>In percent of the synthesizer's own.</summary>
    public double Speed { get; init; } = 100;

    /// <summary>Of the mouth: above 1 is a smaller one, as children and small dogs have, and below 1 that of a large man.</summary>
    public double Small { get; init; } = 1;

    /// <summary>How far the voice goes up and down, compared with the synthesizer's.</summary>
    public double Lively { get; init; } = 1.4;

    /// <summary>Semitones by which it trembles.</summary>
    public double Wobble { get; init; }

    /// <summary>From 0, smooth, to 1, a growl.</summary>
    public double Rough { get; init; }

    /// <summary>How much of it lies where words become clear, above 2000 Hertz, in percent.</summary>
    public double Clear { get; init; } = 8;

    /// <summary>What it speaks through, a tin or a loudspeaker: the lowest and the highest pitch that come out, in Hertz.</summary>
    public double[] Through { get; init; } = [];

    /// <summary>How loud the room answers, and for how many seconds.</summary>
    public double[] Room { get; init; } = [0.05, 0.25];

    /// <param name="before">A sound to begin with, such as a bark, or null.</param>
    public Tape Say(string text, string? before)
    {
        var tape = new Tape();
        var at = 0.0;
        if (before is not null)
        {
            var sound = Read(before);
            tape.Add(sound, 0, 0.8f);
            at = sound.Length / (double)Tape.Rate + 0.08;
        }
        var spoken = new Tape();
        // Played faster it comes from a smaller mouth; its melody and tempo are set afterwards.
        var voice = new Intonation(Synthesizer.Resample(Synthesizer.Speak(Voice, text), Small));
        spoken.Add(voice.Change(Pitch, Lively, Speed / 100 / Small, Wobble, Rough), 0);
        spoken.Filter(static () => Filter.HighPass(110));
        Loudness.Level(spoken, Level);
        Press(spoken);
        Brighten(spoken);
        Sparkle.Add(spoken, LeastClear, isLoop: false);
        if (Through is [var lowest, var highest])
        {
            spoken.Filter(() => Filter.HighPass(lowest, 1.1));
            spoken.Filter(() => Filter.LowPass(highest, 1.1));
        }
        spoken.Add(Sounds.Room.Of(spoken, Room[1]), (float)Room[0]);
        Loudness.Level(spoken, Level);
        tape.Add(spoken.Left, at);
        Band.Trim(tape, lead: 0.05);
        Loudness.Level(tape, Level);
        return tape;
    }

    private static float[] Read(string path)
    {
        using var file = new VorbisReader(path);
        var sound = new float[file.TotalSamples * file.Channels];
        var count = 0;
        while (file.ReadSamples(sound, count, sound.Length - count) is > 0 and var read)
        {
            count += read;
        }
        return sound[..count];
    }

    // Lifts what lies above 2000 Hertz until there is enough of it.
    private void Brighten(Tape spoken)
    {
        var high = spoken.Left.ToArray();
        Filter.HighPass(2000).Run(high);
        double part = Sparkle.PowerOf(high) / Math.Max(1e-9, Sparkle.PowerOf(spoken.Left)), wanted = Clear / 100;
        var decibels = 10 * Math.Log10(wanted * (1 - part) / (Math.Max(1e-5, part) * (1 - wanted)));
        spoken.Filter(() => Filter.HighShelf(1800, Math.Clamp(decibels, 0, MostBrighter)));
    }

    // Brings soft words nearer to the loud ones: lines are heard above music and engines.
    private static void Press(Tape tape)
    {
        var left = tape.Left.ToArray();
        var threshold = left.Max(Math.Abs) * 0.1f;
        var heard = 0f;
        tape.Shape(i =>
        {
            var now = MathF.Abs(left[i]);
            heard += (now - heard) * (now > heard ? 0.004f : 0.0002f);
            return heard > threshold ? MathF.Pow(threshold / heard, 0.3f) : 1;
        });
    }
}
