using System;

namespace ContentTool.Sounds;

/// <summary>A bar, bell, block or skin that is struck and rings by itself: marimbas, glockenspiels, wood, drums.</summary>
internal sealed class StruckInstrument : Instrument
{
    /// <summary>The ways in which it swings: the pitch as a multiple of the note's, the loudness, and the length compared with <see cref="Ring"/>.</summary>
    public double[][] Modes { get; init; } = [[1, 1, 1]];

    /// <summary>Seconds until a note around middle C is gone; higher notes are shorter.</summary>
    public double Ring { get; init; } = 1;

    /// <summary>How long the stick touches, in seconds: the longer, the softer.</summary>
    public double Soft { get; init; } = 0.001;

    /// <summary>How loud the stick itself is.</summary>
    public double Knock { get; init; }

    /// <summary>By how many semitones the pitch falls right after the stroke, as that of a drum does.</summary>
    public double Drop { get; init; }

    public override float[] Play(Note note, Random random)
    {
        var start = note.Hertz(0);
        var ring = Ring * Math.Pow(261.6 / start, 0.5);
        var sound = Silence(Math.Min(ring * 1.1, 6));
        foreach (var mode in Modes)
        {
            if (start * mode[0] > 14000)
            {
                continue;
            }
            var fall = Math.Log(1000) / (ring * mode[2]);
            // Each stroke sounds a little different.
            var loud = mode[1] * note.Loud * Loud * (1 + 0.15 * Noise(random));
            var phase = 0.0;
            for (var i = 0; i < sound.Length; i++)
            {
                var time = i / (double)Tape.Rate;
                var strength = loud * Math.Exp(-fall * time) * Math.Min(1, time / Soft);
                sound[i] += (float)(strength * Math.Sin(2 * Math.PI * phase));
                phase += note.Hertz(time) * mode[0] * (Drop > 0 ? Math.Pow(2, Drop / 12 * Math.Exp(-time / 0.025)) : 1) / Tape.Rate;
                phase -= Math.Floor(phase);
            }
        }
        if (Knock > 0)
        {
            var stick = Filter.Band(Math.Min(start * 3.2, 5000), 1.2);
            for (var i = 0; i < Math.Min(sound.Length, Tape.Rate / 25); i++)
            {
                var time = i / (double)Tape.Rate;
                sound[i] += (float)(Knock * note.Loud * Loud * 3 * Math.Min(1, time / Soft) * Math.Exp(-time / 0.006) * stick.Next(Noise(random)));
            }
        }
        // The end is faded out, as it must not break off.
        var end = Math.Min(sound.Length, Tape.Rate / 50);
        for (var i = 0; i < end; i++)
        {
            sound[^(i + 1)] *= i / (float)end;
        }
        return sound;
    }
}
