using System;

namespace ContentTool.Sounds;

/// <summary>Rushing air or water: wind, waves, splashes, shakers, sweeps. The note is the pitch that is heard most.</summary>
internal sealed class NoiseInstrument : Instrument
{
    /// <summary>How narrow the range of pitches is: at 0.3 all are heard, at 20 it is almost a whistle.</summary>
    public double Sharp { get; init; } = 1;

    /// <summary>Pitches above this, in Hertz, are hardly heard.</summary>
    public double Top { get; init; } = 12000;
    public Envelope Envelope { get; init; } = new();

    /// <summary>How much the sound swells and sinks by itself, from 0 to 1, and how often a second.</summary>
    public double Gusts { get; init; }
    public double GustRate { get; init; } = 0.3;

    public override bool IsNoisy => true;

    public override float[] Play(Note note, Random random)
    {
        var sound = Silence(note.Length + Envelope.Release);
        var band = new MovingBand();
        // Three slow waves of different length. In a loop, each of them ends where it began.
        var rates = new[] { note.Fit(GustRate), note.Fit(GustRate * 1.7), note.Fit(GustRate * 2.9) };
        var starts = new[] { random.NextDouble(), random.NextDouble(), random.NextDouble() };
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (double)Tape.Rate;
            var gust = 0.0;
            if (Gusts > 0)
            {
                for (var wave = 0; wave < rates.Length; wave++)
                {
                    gust += Math.Sin(2 * Math.PI * (rates[wave] * time + starts[wave])) / (wave + 1.5);
                }
            }
            var heard = band.Next(Noise(random), note.Hertz(time) * Math.Pow(2, gust * Gusts * 0.5), Sharp);
            var loud = note.Loud * Loud * Envelope.At(time, note.Length) * Math.Max(0, 1 + Gusts * gust);
            // The narrower the range, the less is heard: this makes up for it.
            sound[i] = (float)(heard * loud * Math.Sqrt(Sharp));
        }
        Filter.LowPass(Top).Run(sound);
        return sound;
    }
}
