using System;
using System.IO;
using System.Linq;
using NVorbis;

namespace ContentTool.Sounds;

/// <summary>Somebody who speaks: the synthesizer's voice, made smaller or larger, higher or lower, slower or faster.</summary>
internal sealed class Speaker
{
    /// <summary>Of what the synthesizer speaks.</summary>
    private const int SpokenRate = 16000;

    /// <summary>The language that the synthesizer speaks with this voice: en-US, en-GB or fr-FR.</summary>
    public required string Voice { get; init; }

    /// <summary>In percent of the synthesizer's own.</summary>
    public double Pitch { get; init; } = 100;

    /// <inheritdoc cref="Pitch"/>
    public double Speed { get; init; } = 100;

    /// <summary>Of the mouth: above 1 is a smaller one, as children and small dogs have, and below 1 that of a large man.</summary>
    public double Small { get; init; } = 1;

    /// <summary>Lifts the pitches that make words clear, in decibels.</summary>
    public double Clear { get; init; } = 2;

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
        spoken.Add(Shrink(Speak(text)), 0);
        spoken.Filter(static () => Filter.HighPass(90));
        spoken.Filter(() => Filter.Peak(2900 * Small, 0.9, Clear));
        Press(spoken);
        spoken.Add(Room.Of(spoken, 0.25), 0.05f);
        Loudness.Level(spoken, -18);
        tape.Add(spoken.Left, at);
        Band.Trim(tape, lead: 0.05);
        Loudness.Level(tape, -18);
        return tape;
    }

    // Played faster afterwards, it is spoken lower and slower before.
    private float[] Speak(string text)
    {
        var path = Path.GetTempFileName() + ".wav";
        var marked = FormattableString.Invariant($"<pitch level=\"{Pitch / Small:0}\"><speed level=\"{Speed / Small:0}\">{text}</speed></pitch>");
        try
        {
            Programs.End(Programs.Start("pico2wave", "libttspico-utils", ["-l", Voice, "-w", path, marked]));
            var file = File.ReadAllBytes(path);
            var spoken = Enumerable.Range(0, (file.Length - 44) / 2).Select(i => BitConverter.ToInt16(file, 44 + i * 2) / (float)short.MaxValue).ToArray();
            var first = Math.Max(0, Array.FindIndex(spoken, static sample => Math.Abs(sample) > 0.004f) - SpokenRate / 20);
            var last = Math.Min(spoken.Length, Array.FindLastIndex(spoken, static sample => Math.Abs(sample) > 0.002f) + SpokenRate / 10);
            return spoken[first..last];
        }
        finally
        {
            File.Delete(path);
        }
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

    // Played faster, a voice comes from a smaller mouth.
    private float[] Shrink(float[] spoken)
    {
        var step = Small * SpokenRate / Tape.Rate;
        var result = new float[(int)(spoken.Length / step)];
        for (var i = 0; i < result.Length; i++)
        {
            result[i] = At(spoken, i * step);
        }
        return result;
    }

    // What lies between two samples, from the eight on each side.
    private static float At(float[] samples, double place)
    {
        const int reach = 8;
        var middle = (int)place;
        var sum = 0.0;
        for (var i = Math.Max(0, middle - reach + 1); i <= Math.Min(samples.Length - 1, middle + reach); i++)
        {
            var away = place - i;
            var wave = Math.Abs(away) < 1e-9 ? 1 : Math.Sin(Math.PI * away) / (Math.PI * away);
            sum += samples[i] * wave * (0.5 + 0.5 * Math.Cos(Math.PI * away / reach));
        }
        return (float)sum;
    }

    // Brings soft words nearer to the loud ones: lines are heard above music and engines.
    private static void Press(Tape tape)
    {
        const float threshold = 0.08f;
        var heard = 0f;
        var left = tape.Left.ToArray();
        tape.Shape(i =>
        {
            var now = MathF.Abs(left[i]);
            heard += (now - heard) * (now > heard ? 0.004f : 0.0002f);
            return heard > threshold ? MathF.Pow(threshold / heard, 0.3f) : 1;
        });
    }
}
