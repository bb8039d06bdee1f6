using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace ContentTool.Sounds;

/// <summary>Somebody who speaks: one of the synthesizer's voices, made smaller or larger, higher or lower.</summary>
internal sealed partial class Speaker
{
    /// <summary>As flite calls it: slt is a woman, rms a man, awb a man from Scotland.</summary>
    public required string Voice { get; init; }

    /// <summary>How high the voice is, in Hertz.</summary>
    public required double Pitch { get; init; }

    /// <summary>How much more it rises and falls than the synthesizer's own.</summary>
    public double Lively { get; init; } = 1.5;

    /// <summary>Of the mouth: above 1 is a smaller one, as children and small dogs have.</summary>
    public double Small { get; init; } = 1;

    /// <summary>Above 1 is slower.</summary>
    public double Slow { get; init; } = 1;

    /// <summary>Lifts the pitches that make words clear, in decibels.</summary>
    public double Clear { get; init; } = 2;

    public Tape Say(string text)
    {
        var tape = new Tape();
        var at = 0.0;
        // Sentence by sentence, since each has a tune of its own.
        foreach (Match sentence in Sentences().Matches(text))
        {
            var sound = Shrink(Sing(Speak(sentence.Value), sentence.Value));
            tape.Add(sound, at);
            at += sound.Length / (double)Tape.Rate + 0.16;
        }
        tape.Filter(static () => Filter.HighPass(90));
        tape.Filter(() => Filter.Peak(2900 * Small, 0.9, Clear));
        Press(tape);
        SoftenHisses(tape.Left);
        SoftenHisses(tape.Right);
        tape.Add(Room.Of(tape, 0.25), 0.05f);
        Band.Trim(tape);
        Loudness.Level(tape, -18);
        return tape;
    }

    private float[] Speak(string sentence)
    {
        var path = Path.GetTempFileName();
        try
        {
            Programs.End(Programs.Start("flite", "flite", ["-voice", Voice,
                "--setf", "duration_stretch=" + (Slow * Small).ToString("0.###", CultureInfo.InvariantCulture), "-t", sentence, "-o", path]));
            var file = File.ReadAllBytes(path);
            var spoken = Enumerable.Range(0, (file.Length - 44) / 2).Select(i => BitConverter.ToInt16(file, 44 + i * 2) / (float)short.MaxValue).ToArray();
            var first = Math.Max(0, Array.FindIndex(spoken, static sample => Math.Abs(sample) > 0.015f) - Melody.Rate / 100);
            var last = Math.Min(spoken.Length, Array.FindLastIndex(spoken, static sample => Math.Abs(sample) > 0.008f) + Melody.Rate / 25);
            return spoken[first..last];
        }
        finally
        {
            File.Delete(path);
        }
    }

    private float[] Sing(float[] spoken, string sentence)
    {
        var melody = new Melody(spoken);
        var height = melody.Height;
        // Calls like "Hooray!" are higher than what is told.
        var pitch = Pitch / Small * (sentence[^1] == '!' ? sentence.Count(static letter => letter == ' ') < 3 ? 1.15 : 1.06 : 1);
        return melody.Sing((at, hertz) =>
        {
            var way = at / (double)spoken.Length;
            var bent = pitch * Math.Pow(hertz / height, Lively) * (sentence[^1] == '!' ? 1.14 - 0.24 * way : 1.08 - 0.18 * way);
            if (sentence[^1] == '?')
            {
                // A question ends high, whatever the synthesizer thinks.
                var last = Math.Clamp(1 - (melody.LastVoice - at) / (0.28 * Small * Melody.Rate), 0, 1);
                bent = bent * (1 - last) + pitch * (1 + 0.35 * last) * last;
            }
            return Math.Clamp(bent, 60, 420);
        });
    }

    // Played faster, a voice comes from a smaller mouth.
    private float[] Shrink(float[] spoken)
    {
        var step = Small * Melody.Rate / Tape.Rate;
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

    // The synthesizer's s is as loud as its vowels and hurts the ears; people's is much softer.
    private static void SoftenHisses(Span<float> sound)
    {
        const float most = 0.4f;
        var hisses = sound.ToArray();
        Filter.HighPass(3200).Run(hisses);
        var loudest = 0f;
        var heard = 0f;
        for (var i = 0; i < hisses.Length; i++)
        {
            heard += (MathF.Abs(sound[i] - hisses[i]) - heard) * 0.002f;
            loudest = MathF.Max(loudest, heard);
        }
        heard = 0;
        for (var i = 0; i < hisses.Length; i++)
        {
            var now = MathF.Abs(hisses[i]);
            heard += (now - heard) * (now > heard ? 0.02f : 0.002f);
            sound[i] *= MathF.Min(1, loudest * most / MathF.Max(heard, 1e-6f));
        }
    }

    [GeneratedRegex(@"[^.!?]+[.!?]+")]
    private static partial Regex Sentences();
}
