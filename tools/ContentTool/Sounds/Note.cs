using System;

namespace ContentTool.Sounds;

/// <summary>One thing to be played.</summary>
/// <param name="At">Seconds from the beginning.</param>
/// <param name="Pitches">In semitones, 69 is the A above middle C; several are passed through one after another while it sounds.</param>
internal sealed record Note(double At, double Length, double[] Pitches, double Loud = 1)
{
    /// <summary>Seconds after which the sound starts over; only pitches that fit in without a jump are played then. 0 when it doesn't.</summary>
    public double Loop { get; init; }

    /// <summary>The pitch some seconds after its beginning, in Hertz.</summary>
    public double Hertz(double time)
    {
        var way = Math.Clamp(time / Length, 0, 1) * (Pitches.Length - 1);
        var step = Math.Min((int)way, Pitches.Length - 2);
        return Fit(ToHertz(step < 0 ? Pitches[0] : Pitches[step] + (Pitches[step + 1] - Pitches[step]) * (way - step)));
    }

    public static double ToHertz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>The nearest number of times a second that comes out even in a loop.</summary>
    public double Fit(double hertz) => Loop > 0 ? Math.Max(1, Math.Round(hertz * Loop)) / Loop : hertz;
}
