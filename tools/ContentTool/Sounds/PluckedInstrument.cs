using System;

namespace ContentTool.Sounds;

/// <summary>A plucked string on a wooden body: ukuleles, harps, basses.</summary>
internal sealed class PluckedInstrument : Instrument
{
    /// <summary>Seconds until a note around middle C is gone.</summary>
    public double Ring { get; init; } = 2;

    /// <summary>From 0, a soft thumb on a soft string, to 1, a hard pick on steel.</summary>
    public double Bright { get; init; } = 0.5;

    /// <summary>Where the string is plucked, as a part of its length.</summary>
    public double Pluck { get; init; } = 0.2;

    /// <summary>The pitches at which the body resounds: Hertz, how sharply, and decibels.</summary>
    public double[][] Body { get; init; } = [];

    /// <summary>Pitches above this, in Hertz, are hardly heard.</summary>
    public double Top { get; init; } = 9000;

    /// <summary>Seconds in which a finger stops the string at the note's end.</summary>
    public double Release { get; init; } = 0.08;

    public override float[] Play(Note note, Random random)
    {
        var hertz = note.Hertz(0);
        var ring = Ring * Math.Pow(261.6 / hertz, 0.4);
        var sound = Silence(Math.Min(note.Length + Release * 3, ring * 1.2));

        // A wave runs round the string, and gets duller and weaker each time.
        var dull = 0.5 - 0.42 * Bright;
        var loop = Tape.Rate / hertz - dull;
        var count = (int)(loop - 0.3);
        var rest = loop - count;
        var between = (1 - rest) / (1 + rest);
        var keep = Math.Pow(10, -3 / (hertz * ring));
        var line = new double[count];
        Bend(line, random);

        var (before, passedIn, passedOut) = (0.0, 0.0, 0.0);
        for (var i = 0; i < sound.Length; i++)
        {
            var place = i % count;
            var sample = line[place];
            var next = keep * ((1 - dull) * sample + dull * before);
            before = sample;
            passedOut = between * (next - passedOut) + passedIn;
            passedIn = next;
            line[place] = passedOut;
            var late = i / (double)Tape.Rate - note.Length;
            sound[i] = (float)(sample * note.Loud * Loud * (late > 0 ? Math.Exp(-late * 3 / Release) : 1));
        }
        Filter.LowPass(Top, 0.6).Run(sound);
        foreach (var swing in Body)
        {
            Filter.Peak(swing[0], swing[1], swing[2]).Run(sound);
        }
        return sound;
    }

    private void Bend(double[] line, Random random)
    {
        var finger = Filter.LowPass(700 + 6500 * Bright * Bright);
        var shape = new double[line.Length];
        // The noise is filtered twice round, so that the filter's start isn't heard.
        var raw = new double[line.Length];
        for (var i = 0; i < raw.Length; i++)
        {
            // A plucked string has the shape of a triangle; real ones are a little rough.
            var place = i / (double)raw.Length;
            raw[i] = (place < Pluck ? place / Pluck : (1 - place) / (1 - Pluck)) - 0.5 + 0.35 * Noise(random);
        }
        for (var i = 0; i < 2 * raw.Length; i++)
        {
            shape[i % raw.Length] = finger.Next(raw[i % raw.Length] - raw[(i + raw.Length - 1) % raw.Length]);
        }
        var (mean, power) = (0.0, 0.0);
        foreach (var sample in shape)
        {
            mean += sample / shape.Length;
        }
        foreach (var sample in shape)
        {
            power += (sample - mean) * (sample - mean) / shape.Length;
        }
        for (var i = 0; i < line.Length; i++)
        {
            line[i] = (shape[i] - mean) * 0.35 / Math.Sqrt(power + 1e-12);
        }
    }
}
