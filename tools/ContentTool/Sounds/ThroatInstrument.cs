using System;

namespace ContentTool.Sounds;

/// <summary>An animal's voice: barks, growls, moos, gulls.</summary>
internal sealed class ThroatInstrument : Instrument
{
    /// <summary>The pitches at which the mouth resounds: Hertz, how sharply, how loud.</summary>
    public double[][] Mouth { get; init; } = [];

    /// <summary>How much the mouth opens and closes again: at 0.4, its pitches rise by 40 percent.</summary>
    public double Opens { get; init; } = 0.3;
    public double Breath { get; init; } = 0.2;

    /// <summary>How uneven the voice is.</summary>
    public double Rough { get; init; } = 0.05;
    public Envelope Envelope { get; init; } = new();

    public override float[] Play(Note note, Random random)
    {
        var sound = Silence(note.Length + Envelope.Release);
        var source = new float[sound.Length];
        var (phase, shake, soft) = (0.0, 0.0, 0.0);
        for (var i = 0; i < source.Length; i++)
        {
            var time = i / (double)Tape.Rate;
            shake += (Noise(random) - shake) * 0.004;
            phase += note.Hertz(time) * (1 + Rough * shake * 20) / Tape.Rate;
            phase -= Math.Floor(phase);
            // The vocal cords open slowly and close with a snap; the mouth then colours that.
            var pulse = phase < 0.6 ? 0.35 * Math.Sin(Math.PI * phase / 0.6) : -Math.Exp((0.6 - phase) / 0.05);
            soft += (pulse - soft) * 0.6;
            source[i] = (float)(soft + Breath * Noise(random) * (phase < 0.6 ? 0.5 : 0.15));
        }
        foreach (var tone in Mouth)
        {
            var band = new MovingBand();
            for (var i = 0; i < sound.Length; i++)
            {
                var way = Math.Clamp(i / (double)Tape.Rate / (note.Length + Envelope.Release), 0, 1);
                var hertz = tone[0] * (1 + Opens * (Math.Sin(Math.PI * way) - 0.5));
                sound[i] += (float)(band.Next(source[i], hertz, tone[1]) * tone[2]);
            }
        }
        for (var i = 0; i < sound.Length; i++)
        {
            sound[i] *= (float)(note.Loud * Loud * Envelope.At(i / (double)Tape.Rate, note.Length));
        }
        return sound;
    }
}
