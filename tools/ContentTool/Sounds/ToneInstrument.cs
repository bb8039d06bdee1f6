using System;
using System.Collections.Generic;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>A steady tone: whistles, pipes, accordions, and with a short envelope drops and soft pops.</summary>
internal sealed class ToneInstrument : Instrument
{
    /// <summary>How loud the note and each of its overtones are.</summary>
    public double[] Overtones { get; init; } = [1];
    public Envelope Envelope { get; init; } = new();

    /// <summary>How far the pitch swings, in hundredths of a semitone, and how often a second. It begins to do so a little after the note.</summary>
    public double Vibrato { get; init; }
    public double VibratoRate { get; init; } = 5.2;

    /// <summary>How loud the air is that is heard beside the tone.</summary>
    public double Breath { get; init; }

    /// <summary>Adds a second voice that is off by so many hundredths of a semitone.</summary>
    public double Detune { get; init; }

    /// <summary>Whether touching notes flow into each other.</summary>
    public bool IsSlurred { get; init; }

    public override float[] Play(Note note, Random random) => Play([note], random);

    public override IEnumerable<(Note Note, float[] Sound)> Play(IReadOnlyList<Note> line, Random random)
    {
        for (var first = 0; first < line.Count;)
        {
            var count = 1;
            while (IsSlurred && first + count < line.Count && line[first + count].At - line[first + count - 1].At - line[first + count - 1].Length < 0.001)
            {
                count++;
            }
            yield return (line[first], Play([.. line.Skip(first).Take(count)], random));
            first += count;
        }
    }

    private float[] Play(Note[] notes, Random random)
    {
        const double slide = 0.045;
        var begin = notes[0].At;
        var length = notes[^1].At + notes[^1].Length - begin;
        var sound = Silence(length + Envelope.Release);
        var air = Filter.Band(Math.Min(notes[0].Hertz(0) * 2, 9000), 1.5);
        double phase = random.NextDouble(), second = random.NextDouble();
        if (notes[0].Loop > 0 || Envelope.Attack < 0.004)
        {
            phase = second = 0;
        }
        var turn = notes[0].Fit(VibratoRate);
        var at = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (double)Tape.Rate;
            while (at + 1 < notes.Length && notes[at + 1].At - begin <= time)
            {
                at++;
            }
            var note = notes[at];
            var within = time - (note.At - begin);
            var hertz = note.Hertz(within);
            double loud = note.Loud;
            if (at > 0 && within < slide)
            {
                var way = within / slide;
                way *= way * (3 - 2 * way);
                var before = notes[at - 1];
                hertz = before.Hertz(before.Length) * Math.Pow(hertz / before.Hertz(before.Length), way);
                // The tongue touches each new note a little.
                loud = (before.Loud + (note.Loud - before.Loud) * way) * (1 - 0.3 * Math.Sin(Math.PI * way));
            }
            if (Vibrato > 0)
            {
                var depth = note.Loop > 0 ? 1 : Math.Clamp((within - 0.18) / 0.25, 0, 1);
                hertz *= 1 + Vibrato * depth * 0.00058 * Math.Sin(2 * Math.PI * turn * time);
            }
            phase += hertz / Tape.Rate;
            var tone = Tone(phase, hertz);
            if (Detune > 0)
            {
                second += note.Fit(hertz * (1 + Detune * 0.00058)) / Tape.Rate;
                tone = 0.6 * (tone + Tone(second, hertz));
            }
            if (Breath > 0)
            {
                tone += Breath * air.Next(Noise(random));
            }
            sound[i] = (float)(tone * loud * Loud * Envelope.At(time, length));
        }
        return sound;
    }

    private double Tone(double phase, double hertz)
    {
        var turn = 2 * Math.PI * (phase - Math.Floor(phase));
        var tone = 0.0;
        for (var i = 0; i < Overtones.Length && hertz * (i + 1) < 12000; i++)
        {
            tone += Overtones[i] * Math.Sin(turn * (i + 1));
        }
        return tone;
    }
}
