using System;

namespace ContentTool.Sounds;

/// <summary>A note of an instrument.</summary>
/// <param name="At">Seconds from the beginning.</param>
/// <param name="Pitches">In semitones, where 69 is the A above middle C. Of several, the note slides from one to the next.</param>
internal sealed record Note(double At, double Length, double[] Pitches, double Loud = 1)
{
    /// <summary>The length of the loop in seconds; only pitches are played that have no jump at its seam. 0 without a loop.</summary>
    public double Loop { get; init; }

    /// <summary>The pitch in Hertz, some seconds after the note's beginning.</summary>
    public double Hertz(double time)
    {
        var way = Math.Clamp(time / Length, 0, 1) * (Pitches.Length - 1);
        var step = Math.Min((int)way, Pitches.Length - 2);
        return Fit(ToHertz(step < 0 ? Pitches[0] : Pitches[step] + (Pitches[step + 1] - Pitches[step]) * (way - step)));
    }

    public static double ToHertz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>The nearest frequency that has no jump at the seam of the loop.</summary>
    public double Fit(double hertz) => Loop > 0 ? Math.Max(1, Math.Round(hertz * Loop)) / Loop : hertz;
}
