/*
 * Plays a tune in two steps. The constructor goes through the sections in the order of the form
 * and sets every chord and word to its beat, counted from the start of the tune. Play then turns
 * the words of each part into notes and a tape of its own, side by side, mixes the tapes, and ends
 * and levels the whole. All chords must be in place before the first part is played, since the
 * parts look them up by beat and only read what they share.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace ContentTool.Sounds;

/// <summary>Plays a whole piece of music from its recipe.</summary>
internal sealed class Tune
{
    private readonly TuneRecipe _recipe;
    private readonly Band _band;
    private readonly string _name;
    /// <summary>
    /// In the order of time, as sections, bars and words are written one after another; the search
    /// for the chord of a beat relies on that.
    /// </summary>
    private readonly List<(double At, Chord Chord)> _chords = [];
    private readonly Dictionary<string, List<(string Word, double At, double Step)>> _words = [];
    private readonly int _bars;

    private Tune(string name, TuneRecipe recipe, Band band)
    {
        (_name, _recipe, _band) = (name, recipe, band);
        // A section that the form names twice is written twice, the second time at its later bars.
        foreach (var section in recipe.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            _bars += Write(section, _bars);
        }
    }

    private double Length => ToSeconds(_bars * _recipe.Beats);

    public static Tape Play(string name, TuneRecipe recipe, Band band) => new Tune(name, recipe, band).Play();

    /// <summary>Sets the words of a section to their times, in beats.</summary>
    /// <returns>The number of its bars.</returns>
    private int Write(string name, int firstBar)
    {
        var lines = Lines(name);
        if (!lines.TryGetValue("chords", out var chords))
        {
            throw new FormatException($"section \"{name}\" has no chords");
        }
        // The chords alone say how long a section is. A part with 2 bars in a section of 8 is
        // played four times over, and bars beyond the eighth are left out.
        var bars = BarsOf(chords).Length;
        foreach (var (part, text) in lines)
        {
            // Lines leaves this entry in what it merges; it names a section, not a part.
            if (part is "like")
            {
                continue;
            }
            if (part != "chords" && !_recipe.Parts.ContainsKey(part))
            {
                throw new FormatException($"section \"{name}\": nobody plays \"{part}\"");
            }
            var written = BarsOf(text);
            for (var bar = 0; bar < bars; bar++)
            {
                var words = written[bar % written.Length];
                // The words share a bar evenly: with 4 beats, 8 words get half a beat each, and
                // the fourth word of the tune's third bar is at beat 8 + 1.5 = 9.5.
                var step = (double)_recipe.Beats / words.Length;
                for (var i = 0; i < words.Length; i++)
                {
                    var at = (firstBar + bar) * _recipe.Beats + i * step;
                    if (part != "chords")
                    {
                        (_words.TryGetValue(part, out var known) ? known : _words[part] = []).Add((words[i], at, step));
                    }
                    else if (words[i] != "-")
                    {
                        // A "-" adds nothing, so the chord before it goes on.
                        _chords.Add((at, Notation.ReadChord(words[i])));
                    }
                }
            }
        }
        return bars;
    }

    private Dictionary<string, string> Lines(string section)
    {
        if (!_recipe.Sections.TryGetValue(section, out var lines))
        {
            throw new FormatException($"there is no section \"{section}\"");
        }
        if (!lines.TryGetValue("like", out var other))
        {
            return lines;
        }
        // A copy, as Lines may return the recipe's own dictionary, which other sections still need
        // unchanged. A chain of "like" is followed to its end.
        var all = new Dictionary<string, string>(Lines(other));
        foreach (var (part, text) in lines)
        {
            all[part] = text;
        }
        return all;
    }

    /// <summary>
    /// An empty bar becomes a single ".", so no bar is without words and Write can divide by their
    /// number. A "|" at the very end therefore adds a bar.
    /// </summary>
    private static string[][] BarsOf(string text)
        => [.. text.Split('|').Select(static bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries) is { Length: > 0 } words ? words : ["."])];

    private Tape Play()
    {
        // Each part writes only to its own place, so no lock is needed, and the tapes match the
        // order of the keys whichever part is done first.
        var tapes = new Tape[_words.Count];
        Parallel.ForEach(_words.Select(static (pair, i) => (pair.Key, pair.Value, i)), part => tapes[part.i] = Play(part.Key, part.Value));
        var mix = new Tape();
        var room = new Tape();
        foreach (var (tape, part) in tapes.Zip(_words.Keys.Select(name => _recipe.Parts[name])))
        {
            mix.Add(tape);
            room.Add(tape, (float)part.Room);
        }
        mix.Add(Room.Of(room, 1.4));
        var length = (int)Math.Round(Length * Tape.Rate);
        switch (_recipe.End)
        {
            // With a rest after it, the tune rings out instead of being laid over its beginning.
            case TuneEnd.Repeats when _recipe.Rest > 0:
                mix.SetLength(Math.Max(length, mix.Length));
                Band.Trim(mix);
                break;
            case TuneEnd.Repeats:
                // What rings beyond the last bar sounds at the start of the next round, so the
                // loop has no gap.
                mix.Fold(length);
                break;
            case TuneEnd.Leads:
                // The tune ends exactly with its last bar. The fade takes 480 samples: 240 before
                // the end, the factor is 0.5.
                mix.SetLength(length);
                // The last notes are faded out, as they must not break off.
                mix.Shape(i => Math.Min(1, (length - i) / (Tape.Rate * 0.01f)));
                break;
            case TuneEnd.Rings:
                Band.Trim(mix);
                break;
        }
        if (_recipe.End == TuneEnd.Repeats)
        {
            Loudness.Even(mix);
        }
        Loudness.Level(mix, _recipe.Level);
        // Added after levelling, so that the silence has no part in it. A rest of 2 seconds is
        // 96000 samples.
        mix.SetLength(mix.Length + (int)(_recipe.Rest * Tape.Rate));
        return mix;
    }

    private Tape Play(string name, List<(string Word, double At, double Step)> words)
    {
        var part = _recipe.Parts[name];
        var instrument = _band.Find(part.With);
        var random = Band.ChanceFor(_name + name);
        // The chord of a beat is the last one that begins by then. The small allowance is for
        // steps such as 4/3, whose sums are not exact.
        var notes = Notation.Read(words, beat => _chords.FindLast(chord => chord.At <= beat + 0.001).Chord)
            .ConvertAll(note =>
            {
                // Swing makes a length depend on where the note lies, so both ends are converted
                // and subtracted. ConvertAll draws the chance for loudness, 0.94 to 1.06, for all
                // notes before the instrument plays; one more draw here would change all later
                // ones.
                var at = ToSeconds(note.At);
                return note with
                {
                    At = at,
                    Length = ToSeconds(note.At + note.Length) - at,
                    Pitches = [.. note.Pitches.Select(pitch => pitch + _recipe.Key + 12 * part.Octave)],
                    // No player plays every note equally loud, ...
                    Loud = note.Loud * (1 + 0.12 * (random.NextDouble() - 0.5)),
                };
            });
        var tape = new Tape();
        foreach (var (note, sound) in instrument.Play(notes, random))
        {
            // ... nor exactly on the beat.
            tape.Add(sound, note.At + 0.008 * random.NextDouble(), (float)part.Loud, (float)part.Pan);
        }
        return tape;
    }

    /// <summary>
    /// Whole beats stay in place, and the middle of a beat moves to Swing. At a swing of 0.6 and a
    /// tempo of 120, beat 3.5 becomes 3.6, or 1.8 seconds, and 3.25 becomes 3.3; a swing of 0.5
    /// changes nothing.
    /// </summary>
    private double ToSeconds(double beats)
    {
        // A sum that falls just short of a whole beat counts as that beat; the rest, then slightly
        // negative, is set to 0.
        var whole = Math.Floor(beats + 1e-9);
        var rest = Math.Max(0, beats - whole);
        var swung = rest < 0.5 ? rest * 2 * _recipe.Swing : _recipe.Swing + (rest - 0.5) * 2 * (1 - _recipe.Swing);
        return (whole + swung) * 60 / _recipe.Tempo;
    }
}
