using System;
using System.Linq;
using NVorbis;

namespace ContentTool.Sounds;

/// <summary>A character's voice: that of a synthesizer, made smaller or larger, higher or lower, livelier or calmer.</summary>
internal sealed record Speaker
{
    private const double Level = -18;
    private const double MostBrighter = 20;

    // A sound such as "Oh!" has less power than this above 2000 Hertz, and nothing there that could be lifted.
    private const double LeastClear = 0.025;

    /// <summary>The name of the voice, as <see cref="Synthesizer"/> knows it.</summary>
    public required string Voice { get; init; }

    /// <summary>The middle pitch in Hertz: old men speak at 90, women at 180, children at 280.</summary>
    public required double Pitch { get; init; }

    /// <summary>The speed in percent of the synthesizer's own.</summary>
    public double Speed { get; init; } = 100;

    /// <summary>Above 1 the mouth is smaller, as that of children and small dogs, and below 1 larger.</summary>
    public double Small { get; init; } = 1;

    /// <summary>How far the voice goes up and down, compared with the synthesizer's.</summary>
    public double Lively { get; init; } = 1.4;

    /// <summary>By how many semitones the voice trembles.</summary>
    public double Wobble { get; init; }

    /// <summary>From 0, smooth, to 1, a growl.</summary>
    public double Rough { get; init; }

    /// <summary>The percentage of the power above 2000 Hertz, where words become clear.</summary>
    public double Clear { get; init; } = 8;

    /// <summary>For voices from a tin or a loudspeaker: the lowest and the highest pitch that come through, in Hertz.</summary>
    public double[] Through { get; init; } = [];

    /// <summary>How loud the echo of the room is, and how many seconds it lasts.</summary>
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
        // Faster playing makes the mouth smaller; melody and tempo are set right afterwards.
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

    // Lifts the pitches above 2000 Hertz until there is enough of them.
    private void Brighten(Tape spoken)
    {
        var high = spoken.Left.ToArray();
        Filter.HighPass(2000).Run(high);
        double part = Sparkle.PowerOf(high) / Math.Max(1e-9, Sparkle.PowerOf(spoken.Left)), wanted = Clear / 100;
        var decibels = 10 * Math.Log10(wanted * (1 - part) / (Math.Max(1e-5, part) * (1 - wanted)));
        spoken.Filter(() => Filter.HighShelf(1800, Math.Clamp(decibels, 0, MostBrighter)));
    }

    // Makes soft words louder, so that lines are heard above music and engines.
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
