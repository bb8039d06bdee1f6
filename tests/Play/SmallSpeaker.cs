using System;
using System.Collections.Generic;
using System.Linq;

namespace Play;

/// <summary>Hears as a laptop's small loudspeaker plays: nothing deep.</summary>
public static class SmallSpeaker
{
    private const int Rate = 48000;

    /// <summary>Every word stands out: but for a first one here and there, into which something else still sounds.</summary>
    /// <inheritdoc cref="WordsAboveOthers"/>
    public static void AssertUnderstood(ReadOnlySpan<float> apart)
    {
        var above = WordsAboveOthers(apart);
        Assert.True(above.Count > 12 && above.Average() > 10 && above.Count(static decibels => decibels < 6) <= above.Count / 10,
            $"{above.Count} stretches of speech are {above.Min():0.0} to {above.Max():0.0} decibels above all else, {above.Average():0.0} on average");
    }

    /// <summary>By how many decibels each stretch of speech, less than half a second long, is louder than all else at its time.</summary>
    /// <param name="apart">Speech and all else in turn, as the game's recordings of both apart have them.</param>
    private static List<double> WordsAboveOthers(ReadOnlySpan<float> apart)
    {
        const int stretch = Rate * 2 / 5;
        var above = new List<double>();
        var filters = new double[2, 4];
        for (var at = 0; at + stretch * 2 <= apart.Length; at += stretch * 2)
        {
            Span<double> powers = [1e-9, 1e-9];
            for (var i = 0; i < stretch * 2; i++)
            {
                var heard = Next(filters, i % 2, apart[at + i]);
                powers[i % 2] += heard * heard / stretch;
            }
            // Softer ones are the ends of words.
            if (powers[0] > 0.0015)
            {
                above.Add(10 * Math.Log10(powers[0] / powers[1]));
            }
        }
        return above;
    }

    // 12 dB an octave less below 500 Hz.
    private static double Next(double[,] filters, int side, double sample)
    {
        const double b0 = 0.95477, a1 = -1.90750, a2 = 0.91158;
        var result = b0 * (sample - 2 * filters[side, 0] + filters[side, 1]) - a1 * filters[side, 2] - a2 * filters[side, 3];
        (filters[side, 1], filters[side, 0], filters[side, 3], filters[side, 2]) = (filters[side, 0], sample, filters[side, 2], result);
        return result;
    }
}
