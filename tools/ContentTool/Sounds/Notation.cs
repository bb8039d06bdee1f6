using System;
using System.Collections.Generic;
using System.Linq;

namespace ContentTool.Sounds;

/// <summary>
/// Reads notes written as text. Each word is one step: <c>C5</c> a note (<c>F#4</c>, <c>Bb3</c>), <c>-</c> holds the note before,
/// <c>.</c> is silent, <c>C4+E4</c> sound together, <c>C4&gt;G5</c> slides; <c>!</c> behind a note makes it louder, <c>?</c> softer.
/// In tunes <c>1</c>, <c>3</c>, <c>5</c> and <c>7</c> are the notes of the current chord, <c>8</c> and more the same an octave above,
/// <c>,5</c> an octave below, and <c>v</c> and <c>^</c> strum the chord down or up. <c>x</c> is a stroke on an instrument with only
/// one pitch.
/// </summary>
internal static class Notation
{
    private static readonly Dictionary<string, int[]> s_chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["dim"] = [0, 3, 6, 9],
        ["sus"] = [0, 5, 7],
        ["9"] = [0, 4, 10, 14],
    };

    /// <summary>Reads steps of equal length.</summary>
    public static List<Note> Read(string text, double step)
        => Read(text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((word, i) => (word, i * step, step)));

    /// <param name="chordAt">Gives the chord at a time; null where there are no chords.</param>
    public static List<Note> Read(IEnumerable<(string Word, double At, double Step)> words, Func<double, Chord>? chordAt = null)
    {
        var notes = new List<Note>();
        // How many notes a "-" makes longer, and until when. Where a player pauses for a section, nothing is held.
        var held = 0;
        var end = 0.0;
        foreach (var (word, at, step) in words)
        {
            held = at - end > 0.001 ? 0 : held;
            end = at + step;
            if (word == "-")
            {
                for (var i = notes.Count - held; i < notes.Count; i++)
                {
                    notes[i] = notes[i] with { Length = at + step - notes[i].At };
                }
                continue;
            }
            held = notes.Count;
            if (word != ".")
            {
                var loud = word[^1] switch { '!' => 1.35, '?' => 0.6, _ => 1 };
                notes.AddRange(ReadWord(word.TrimEnd('!', '?'), at, step, loud, chordAt));
            }
            held = notes.Count - held;
        }
        return notes;
    }

    public static Chord ReadChord(string word)
    {
        var root = word.Length > 1 && word[1] is '#' or 'b' ? 2 : 1;
        return s_chords.TryGetValue(word[root..], out var steps) ? new Chord(PitchOf(word[..root] + "3"), steps)
            : throw new FormatException($"\"{word}\" is no chord known here");
    }

    public static double PitchOf(string name)
    {
        var tone = name.Length < 2 ? -1 : "C D EF G A B".IndexOf(name[0], StringComparison.Ordinal);
        var sign = name.Length < 2 ? 0 : name[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        return tone >= 0 && int.TryParse(name[(sign == 0 ? 1 : 2)..], out var octave) ? 12 * (octave + 1) + tone + sign
            : throw new FormatException($"\"{name}\" is no note");
    }

    private static IEnumerable<Note> ReadWord(string word, double at, double step, double loud, Func<double, Chord>? chordAt)
    {
        if (word is "v" or "^")
        {
            var strings = (chordAt ?? throw new FormatException("only tunes have chords"))(at).Strings;
            // A thumb takes about a hundredth of a second from string to string.
            return strings.Select((_, i) => new Note(at + i * 0.011, step, [strings[word == "v" ? i : ^(i + 1)]], loud * (word == "v" ? 1 : 0.7)));
        }
        return word.Split('+').Select(together => new Note(at, step, [.. together.Split('>').Select(Pitch)], loud));

        double Pitch(string name) => name == "x" ? 72 : char.IsDigit(name[^1]) && !char.IsLetter(name[0])
            ? (chordAt ?? throw new FormatException("only tunes have chords"))(at).Tone(name) : PitchOf(name);
    }
}

/// <summary>Notes that sound together, by their distance from the lowest.</summary>
internal sealed record Chord(double Root, int[] Steps)
{
    /// <summary>The chord as four strings from G4 up play it, each on its nearest note.</summary>
    public double[] Strings
    {
        get
        {
            var strings = new[] { 67.0, 60, 64, 69 };
            return [.. strings.Select(open => Enumerable.Range(0, 12).Select(fret => open + fret)
                .First(pitch => Steps.Any(step => (pitch - Root - step) % 12 == 0)))];
        }
    }

    /// <summary>The 1st, 3rd, 5th or 7th note of the chord; numbers from 8 on go through the next octave.</summary>
    public double Tone(string number)
    {
        var below = number.Count(static sign => sign == ',');
        var place = int.Parse(number.TrimStart(',')) - 1;
        var step = place % 7 / 2;
        return Root + (step < Steps.Length ? Steps[step] : 12) + 12 * (place / 7 - below);
    }
}
