using System;
using System.Collections.Generic;
using System.Text.Json.Serialization;

namespace ContentTool.Sounds;

/// <summary>Makes the sound of notes. Recipes name the kind of an instrument and set its fields.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "kind")]
[JsonDerivedType(typeof(ToneInstrument), "tone")]
[JsonDerivedType(typeof(StruckInstrument), "struck")]
[JsonDerivedType(typeof(PluckedInstrument), "plucked")]
[JsonDerivedType(typeof(NoiseInstrument), "noise")]
[JsonDerivedType(typeof(ThroatInstrument), "throat")]
internal abstract class Instrument
{
    public float Loud { get; init; } = 1;

    /// <summary>Whether the sound never repeats itself, so that two parts of it mix like different sounds.</summary>
    [JsonIgnore]
    public virtual bool IsNoisy => false;

    public abstract float[] Play(Note note, Random random);

    /// <summary>Plays a line. Instruments that are blown play touching notes as one sound.</summary>
    public virtual IEnumerable<(Note Note, float[] Sound)> Play(IReadOnlyList<Note> line, Random random)
    {
        foreach (var note in line)
        {
            yield return (note, Play(note, random));
        }
    }

    protected static float[] Silence(double seconds) => new float[Math.Max(1, (int)(seconds * Tape.Rate))];

    /// <summary>A random number between -1 and 1, mostly near 0.</summary>
    protected static double Noise(Random random) => random.NextDouble() + random.NextDouble() - 1;
}

/// <summary>How a sound sets in, stays and fades.</summary>
internal sealed class Envelope
{
    public double Attack { get; init; } = 0.005;

    /// <summary>Seconds in which the loudness falls by two thirds of the way to <see cref="Sustain"/>; 0 when it doesn't fall.</summary>
    public double Decay { get; init; }
    public double Sustain { get; init; }
    public double Release { get; init; } = 0.03;

    public double At(double time, double length)
    {
        var loud = time < Attack ? Rise(time / Attack) : 1;
        if (Decay > 0 && time > Attack)
        {
            loud = Sustain + (1 - Sustain) * Math.Exp((Attack - time) / Decay);
        }
        return time <= length ? loud : loud * Rise(1 - (time - length) / Release);
    }

    private static double Rise(double part) => 0.5 - 0.5 * Math.Cos(Math.PI * Math.Clamp(part, 0, 1));
}
