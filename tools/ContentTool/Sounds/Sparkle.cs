using System;

namespace ContentTool.Sounds;

/// <summary>
/// Makes the beginning of a sound brighter. Small loudspeakers play little below 2000 Hertz, so a sound that has too little above that
/// gets overtones, most of them in its first moments, as when a stick meets wood.
/// </summary>
internal static class Sparkle
{
    private const double Lowest = 2000;

    /// <param name="part">The part of the sound's power that lies above 2000 Hertz afterwards, at least, from 0 to 1.</param>
    /// <param name="isLoop">Whether the sound must stay without a seam.</param>
    public static void Add(Tape tape, double part, bool isLoop)
    {
        if (part > 0)
        {
            Add(tape.Left, part, isLoop);
            Add(tape.Right, part, isLoop);
        }
    }

    private static void Add(Span<float> sound, double part, bool isLoop)
    {
        var high = sound.ToArray();
        Filter.HighPass(Lowest).Run(high);
        var (all, there) = (PowerOf(sound), PowerOf(high));
        var missing = (all * part - there) / (1 - part);
        var overtones = OvertonesOf(sound, isLoop);
        var power = PowerOf(overtones);
        if (missing <= 0 || power <= 0)
        {
            return;
        }
        var loud = (float)Math.Sqrt(missing / power);
        for (var i = 0; i < sound.Length; i++)
        {
            sound[i] += overtones[i] * loud;
        }
    }

    /// <summary>The power of all samples together.</summary>
    public static double PowerOf(ReadOnlySpan<float> sound)
    {
        var power = 0.0;
        foreach (var sample in sound)
        {
            power += sample * sample;
        }
        return power;
    }

    // Distorts the sound like a voice that is too loud, which gives it overtones.
    private static float[] OvertonesOf(ReadOnlySpan<float> sound, bool isLoop)
    {
        var result = new float[sound.Length];
        Filter body = Filter.HighPass(350), first = Filter.HighPass(Lowest), second = Filter.HighPass(Lowest), top = Filter.LowPass(8500);
        var (quick, slow) = (0f, 0f);
        // In a loop, the end leads into the beginning.
        for (var i = isLoop ? -Math.Min(sound.Length, Tape.Rate / 2) : 0; i < sound.Length; i++)
        {
            var sample = body.Next(sound[i < 0 ? i + sound.Length : i]);
            var now = MathF.Abs(sample);
            quick += (now - quick) * (now > quick ? 0.04f : 0.0012f);
            slow += (quick - slow) * 0.0007f;
            var broken = Math.Clamp(3 * sample / (quick + 1e-5f), -1, 1) * quick;
            var beginning = 0.3f + Math.Clamp(quick / (slow + 1e-5f) - 1, 0, 2);
            var heard = top.Next(second.Next(first.Next(broken * beginning)));
            if (i >= 0)
            {
                result[i] = heard;
            }
        }
        return result;
    }
}
