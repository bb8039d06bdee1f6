using System;
using System.Collections.Generic;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>Measures how loud a sound seems to people, and changes that.</summary>
internal static class Loudness
{
    /// <summary>The highest sample that is allowed. Packing the sound can make it a little higher, and it must not clip.</summary>
    public const float Ceiling = 0.84f;

    private const int Window = Tape.Rate / 5;

    /// <summary>
    /// The loudness in decibels below the loudest possible, measured as ITU-R BS.1770 says. Only parts that are heard count, so that a
    /// short tap and a long tune can be compared.
    /// </summary>
    public static double Of(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        var powers = new double[Math.Max(1, (left.Length + Window / 2 - 1) / (Window / 2))];
        Gather(left, powers);
        Gather(right, powers);
        // Each window covers two pieces, so that windows overlap.
        var windows = new List<double>();
        for (var i = 0; i < powers.Length; i++)
        {
            windows.Add((powers[i] + (i + 1 < powers.Length ? powers[i + 1] : 0)) / Window);
        }
        var loudest = windows.Max();
        return loudest <= 0 ? double.NegativeInfinity : -0.691 + 10 * Math.Log10(windows.Where(power => power > loudest / 10).Average());
    }

    /// <summary>Brings a sound to a loudness; single peaks are pressed under the ceiling.</summary>
    public static void Level(Tape tape, double decibels, float ceiling = Ceiling)
    {
        // Lowering the peaks costs a little loudness, so it is measured again.
        for (var round = 0; round < 3; round++)
        {
            var gain = (float)Math.Pow(10, (decibels - Of(tape.Left, tape.Right)) / 20);
            if (!float.IsFinite(gain))
            {
                return;
            }
            tape.Shape(_ => gain);
            Limit(tape, ceiling);
        }
    }

    /// <summary>
    /// Makes soft stretches of music louder, so that a tune is heard from its first bar on, and loud ones softer, so that voices are
    /// understood. The beginning gets the same loudness as the end, so that a loop has no seam.
    /// </summary>
    public static void Even(Tape tape, double seconds = 3)
    {
        var step = (int)(seconds * Tape.Rate / 2);
        var count = Math.Max(1, tape.Length / step);
        var gains = new double[count];
        var whole = Of(tape.Left, tape.Right);
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (i * step, Math.Min(tape.Length, (i + 2) * step));
            var loud = Of(tape.Left[from..to], tape.Right[from..to]);
            gains[i] = double.IsFinite(loud) ? Math.Clamp((whole - loud) * 0.7, -4, 8) : 0;
        }
        tape.Shape(at =>
        {
            // Between the middles of two stretches, the gain goes over from one to the other.
            var place = at / (double)step - 1;
            var first = (int)Math.Floor(place);
            var decibels = gains[(first + count) % count] + (gains[(first + 1 + count) % count] - gains[(first + count) % count]) * (place - first);
            return (float)Math.Pow(10, decibels / 20);
        });
    }

    private static void Gather(ReadOnlySpan<float> sound, double[] powers)
    {
        var head = new Filter(1.53512485958697, -2.69169618940638, 1.19839281085285, 1, -1.69065929318241, 0.73248077421585);
        var low = new Filter(1, -2, 1, 1, -1.99004745483398, 0.99007225036621);
        for (var i = 0; i < sound.Length; i++)
        {
            double heard = low.Next(head.Next(sound[i]));
            powers[i / (Window / 2)] += heard * heard;
        }
    }

    private static void Limit(Tape tape, float ceiling)
    {
        const int reach = Tape.Rate / 250;
        var gains = new float[tape.Length + 2 * reach];
        Array.Fill(gains, 1);
        var isTooLoud = false;
        for (var i = 0; i < tape.Length; i++)
        {
            var peak = MathF.Max(MathF.Abs(tape.Left[i]), MathF.Abs(tape.Right[i]));
            if (peak > ceiling)
            {
                isTooLoud = true;
                foreach (ref var gain in gains.AsSpan(i, 2 * reach + 1))
                {
                    gain = MathF.Min(gain, ceiling / peak);
                }
            }
        }
        if (!isTooLoud)
        {
            return;
        }
        // The average over the same range changes gently, and is still low enough at each peak.
        var sums = new double[gains.Length + 1];
        for (var i = 0; i < gains.Length; i++)
        {
            sums[i + 1] = sums[i] + gains[i];
        }
        tape.Shape(i => (float)((sums[i + 2 * reach] - sums[i]) / (2 * reach)));
    }
}
