using System;
using System.Linq;
using NVorbis;

namespace ContentTool.Sounds;

/// <summary>A character's voice: one of the model's or a mixture of them, with a smaller or larger mouth, slower or quicker, livelier or calmer.</summary>
internal sealed record Speaker
{
    // In decibels, as all lines are.
    private const double Level = -18;
    private const double MostBeside = 0.3;

    // The part of the power above 2000 Hertz, where words become clear. Only dull voices are made brighter.
    private const double Clear = 0.04;
    private const double MostBrighter = 8;

    // Lines are packed smaller than other sounds, which makes their peaks higher.
    private const float Ceiling = 0.7f;

    /// <summary>The name of the voice, or several with their parts, as <see cref="Synthesizer"/> knows them.</summary>
    public required string Voice { get; init; }

    /// <summary>The pitch in percent of the one that the voice has with this mouth.</summary>
    public double Pitch { get; init; } = 100;

    /// <summary>The speed in percent of the model's own.</summary>
    public double Speed { get; init; } = 100;

    /// <summary>Above 1 the mouth is smaller, as that of children and small dogs, and below 1 larger.</summary>
    public double Small { get; init; } = 1;

    /// <summary>How far the voice goes up and down, compared with the model's.</summary>
    public double Lively { get; init; } = 1.1;

    /// <summary>By how many semitones the voice trembles.</summary>
    public double Wobble { get; init; }

    /// <summary>From 0, smooth, to 1, a growl.</summary>
    public double Rough { get; init; }

    /// <summary>For voices from a tin or a loudspeaker: the lowest and the highest pitch that come through, in Hertz.</summary>
    public double[] Through { get; init; } = [];

    /// <summary>How loud the echo of the room is, and how many seconds it lasts.</summary>
    public double[] Room { get; init; } = [0.05, 0.25];

    /// <param name="language">Empty for English.</param>
    /// <param name="before">A sound to begin with, such as a bark, or null.</param>
    public Tape Say(Synthesizer synthesizer, string text, string language, string? before)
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
        var voice = new Intonation(Resample(Trim(synthesizer.Speak(Voice, text, language)), Synthesizer.Rate / (double)Tape.Rate));
        // Faster playing makes the mouth smaller, so the tempo allows for it.
        spoken.Add(Resample(voice.Change(voice.Hertz * Pitch / 100, Lively, Speed / 100 / Small, Wobble, Rough), Small), 0);
        spoken.Filter(static () => Filter.HighPass(110));
        Loudness.Level(spoken, Level);
        Press(spoken);
        Brighten(spoken);
        if (Through is [var lowest, var highest])
        {
            spoken.Filter(() => Filter.HighPass(lowest, 1.1));
            spoken.Filter(() => Filter.LowPass(highest, 1.1));
        }
        spoken.Add(Sounds.Room.Of(spoken, Room[1]), (float)Room[0]);
        Loudness.Level(spoken, Level);
        tape.Add(spoken.Left, at);
        Band.Trim(tape, lead: 0.05);
        Loudness.Level(tape, Level, Ceiling);
        return tape;
    }

    /// <summary>Sets right what packing has changed in the loudness of a line. Of a short one that can be a decibel.</summary>
    /// <param name="path">The packed line.</param>
    /// <returns>Whether the line must be packed once more.</returns>
    public static bool Correct(Tape line, string path)
    {
        var packed = Resample(Read(path), Synthesizer.Rate / (double)Tape.Rate);
        var beside = Level - Loudness.Of(packed, packed);
        line.Shape(_ => (float)Math.Pow(10, beside / 20));
        return Math.Abs(beside) > MostBeside;
    }

    // Takes away the silence at both ends, but nothing of a soft beginning or end.
    private static float[] Trim(float[] spoken)
    {
        var loudest = spoken.Max(Math.Abs);
        var first = Math.Max(0, Array.FindIndex(spoken, sample => Math.Abs(sample) > loudest * 0.01f) - Synthesizer.Rate / 20);
        var last = Math.Min(spoken.Length, Array.FindLastIndex(spoken, sample => Math.Abs(sample) > loudest * 0.005f) + Synthesizer.Rate / 10);
        return spoken[first..last];
    }

    // Plays a sound faster and higher when the step is above 1.
    private static float[] Resample(float[] sound, double step)
    {
        var result = new float[(int)(sound.Length / step)];
        for (var i = 0; i < result.Length; i++)
        {
            result[i] = At(sound, i * step);
        }
        return result;
    }

    // The value between two samples, from the eight on each side.
    private static float At(float[] samples, double place)
    {
        const int reach = 8;
        var middle = (int)place;
        var rest = place - middle;
        if (rest < 1e-9)
        {
            return samples[middle];
        }
        // They lie a whole step apart, so one sine and one turn do for all of them.
        var wave = Math.Sin(Math.PI * rest) / Math.PI;
        var (sine, cosine) = Math.SinCos(Math.PI * (rest - reach) / reach);
        var (turnSine, turnCosine) = Math.SinCos(Math.PI / reach);
        var sum = 0.0;
        for (var i = middle + reach; i > middle - reach; i--, wave = -wave)
        {
            if (i >= 0 && i < samples.Length)
            {
                sum += samples[i] * wave / (place - i) * (0.5 + 0.5 * cosine);
            }
            (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
        }
        return (float)sum;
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
        var part = Sparkle.PowerOf(high) / Math.Max(1e-9, Sparkle.PowerOf(spoken.Left));
        var decibels = 10 * Math.Log10(Clear * (1 - part) / (Math.Max(1e-5, part) * (1 - Clear)));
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
