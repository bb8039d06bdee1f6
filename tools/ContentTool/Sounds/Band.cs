using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace ContentTool.Sounds;

/// <summary>Plays recipes with all instruments. Its random numbers are the same each time.</summary>
internal sealed class Band(Dictionary<string, Instrument> instruments)
{
    public static Random ChanceFor(string name)
        => new(Encoding.UTF8.GetBytes(name).Aggregate(17, static (sum, letter) => unchecked(sum * 31 + letter)));

    public Instrument Find(string name)
        => instruments.TryGetValue(name, out var instrument) ? instrument : throw new FormatException($"there is no instrument \"{name}\"");

    /// <summary>Plays an effect, and the sounds that lead into its loop and out of it, with their names.</summary>
    /// <param name="higher">By how many semitones everything is played higher.</param>
    public IEnumerable<(string Name, Tape Tape)> Play(string name, SoundRecipe recipe, SoundManner manner, double higher)
    {
        var (level, room) = (recipe.Level ?? manner.Level, recipe.Room ?? manner.Room);
        var tape = Play(name, recipe.Layers, recipe.Loop, recipe.IsStereo, room, higher);
        Sparkle.Add(tape, (recipe.Bright ?? manner.Bright) / 100, recipe.Loop > 0);
        Loudness.Level(tape, level);
        yield return (name, tape);
        if (recipe.Start is { } start)
        {
            yield return (start.Name, Run(tape, start, level, room, isStart: true));
        }
        if (recipe.End is { } end)
        {
            yield return (end.Name, Run(tape, end, level, room, isStart: false));
        }
    }

    private Tape Play(string name, Layer[] layers, double loop, bool isStereo, double room, double higher)
    {
        var random = ChanceFor(name);
        var tape = new Tape();
        foreach (var layer in layers)
        {
            Play(layer, loop, isStereo, tape, random, higher);
        }
        if (room > 0)
        {
            tape.Add(Room.Of(tape, isStereo ? 1.2 : 0.6), (float)room);
        }
        if (loop > 0)
        {
            tape.Fold((int)Math.Round(loop * Tape.Rate));
        }
        else
        {
            Trim(tape);
        }
        return tape;
    }

    private void Play(Layer layer, double loop, bool isStereo, Tape tape, Random random, double higher)
    {
        var instrument = Find(layer.With);
        var line = Higher(Notation.Read(string.Join(' ', Enumerable.Repeat(layer.Play, layer.Times)), layer.Step), higher);
        if (layer.Holds)
        {
            var over = Math.Min(0.5, loop / 4);
            foreach (var note in line)
            {
                var sound = instrument.Play(note with { At = 0, Length = loop + over, Loop = loop }, random);
                tape.Add(Blend(sound, loop, over, instrument.IsNoisy), 0, (float)layer.Loud, (float)layer.Pan);
            }
            return;
        }
        var scatter = layer.Scatter ?? new Scatter { Count = 1, Over = 0, Soft = 0 };
        for (var i = 0; i < scatter.Count; i++)
        {
            // The plays are spread evenly with some chance, so that there are neither clusters nor gaps.
            var at = layer.At + scatter.Over * Math.Pow((i + random.NextDouble()) / scatter.Count, scatter.Rush);
            var moved = Higher(line, (2 * random.NextDouble() - 1) * scatter.Pitch);
            var loud = layer.Loud * (1 - scatter.Soft * random.NextDouble());
            var pan = Math.Clamp(layer.Pan + (2 * random.NextDouble() - 1) * scatter.Pan, -1, 1);
            foreach (var (note, sound) in instrument.Play(moved, random))
            {
                tape.Add(sound, at + note.At, (float)loud, isStereo ? (float)pan : 0);
            }
        }
    }

    private static List<Note> Higher(List<Note> line, double semitones)
        => line.ConvertAll(note => note with { Pitches = [.. note.Pitches.Select(pitch => pitch + semitones)] });

    // Fades the end into the beginning, so that the loop has no seam.
    private static float[] Blend(float[] sound, double loop, double over, bool isNoisy)
    {
        var length = (int)Math.Round(loop * Tape.Rate);
        var mixed = (int)(over * Tape.Rate);
        for (var i = 0; i < mixed; i++)
        {
            var way = i / (float)mixed;
            // Equal tones add up; different noises only add their powers.
            sound[i] *= isNoisy ? MathF.Sqrt(way) : way;
            sound[length + i] *= isNoisy ? MathF.Sqrt(1 - way) : 1 - way;
        }
        return sound[..(length + mixed)];
    }

    private Tape Run(Tape loop, Edge edge, double level, double room, bool isStart)
    {
        var count = (int)(edge.Over * Tape.Rate);
        var ways = new double[count];
        // How far the loop has turned at each moment, counted from the seam.
        var turned = 0.0;
        for (var i = 0; i < count; i++)
        {
            ways[i] = turned;
            var outward = i / (double)count;
            turned += 1 + (edge.Speed - 1) * outward * outward;
        }
        float[] left = new float[count], right = new float[count];
        for (var i = 0; i < count; i++)
        {
            var outward = i / (float)count;
            var loud = 0.5f + 0.5f * MathF.Cos(MathF.PI * outward);
            var place = isStart ? count - 1 - i : i;
            var from = isStart ? -1 - ways[i] : ways[i];
            left[place] = At(loop.Left, from) * loud;
            right[place] = At(loop.Right, from) * loud;
        }
        var tape = new Tape();
        tape.SetLength(count);
        left.CopyTo(tape.Left);
        right.CopyTo(tape.Right);
        if (edge.Layers.Length > 0)
        {
            var more = Play(edge.Name, edge.Layers, 0, isStereo: false, room, 0);
            Loudness.Level(more, level);
            if (isStart)
            {
                // The sound before a loop must end where the loop begins.
                more.SetLength(Math.Min(more.Length, count));
                more.Shape(i => Math.Clamp((count - i) / (Tape.Rate * 0.05f), 0, 1));
            }
            tape.Add(more);
        }
        return tape;

        static float At(Span<float> sound, double place)
        {
            place -= Math.Floor(place / sound.Length) * sound.Length;
            var first = (int)place % sound.Length;
            var next = sound[(first + 1) % sound.Length];
            return sound[first] + (next - sound[first]) * (float)(place - (int)place);
        }
    }

    // In seconds: a longer breath before the first word is cut.
    private const double LongestBreath = 0.15;

    /// <summary>Takes away silence at both ends.</summary>
    /// <param name="lead">How many seconds are kept before the sound gets loud, as words begin softly.</param>
    public static void Trim(Tape tape, double lead = 0.002)
    {
        var loudest = 0f;
        for (var i = 0; i < tape.Length; i++)
        {
            loudest = MathF.Max(loudest, MathF.Abs(tape.Left[i]) + MathF.Abs(tape.Right[i]));
        }
        bool IsHeard(int i, float part) => MathF.Abs(tape.Left[i]) + MathF.Abs(tape.Right[i]) > loudest * part;
        int first = 0, last = tape.Length - 1;
        while (first < last && !IsHeard(first, 0.01f))
        {
            first++;
        }
        while (last > first && !IsHeard(last, 0.002f))
        {
            last--;
        }
        first = Math.Max(0, first - (int)(Tape.Rate * lead));
        // A breath before the first word would delay the line.
        var loud = first;
        while (loud < last && !IsHeard(loud, 0.04f))
        {
            loud++;
        }
        first = Math.Max(first, loud - (int)(Tape.Rate * LongestBreath));
        var length = last - first + 1;
        tape.Left.Slice(first, length).CopyTo(tape.Left);
        tape.Right.Slice(first, length).CopyTo(tape.Right);
        tape.SetLength(length);
        const int fade = Tape.Rate / 100;
        tape.Shape(i => Math.Min(1, (length - i) / (float)fade) * Math.Min(1, (i + 1) / (Tape.Rate / 2000f)));
    }
}
