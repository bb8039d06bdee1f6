/*
 * Reads short lines of notation and compares the notes as text, written as start, pitches and
 * length. Pitches are MIDI numbers, where A4 is 69.
 */
using System;
using System.Globalization;
using System.Linq;
using ContentTool.Sounds;

namespace Tools.Tests.Sounds;

public sealed class NotationTests
{
    [Theory]
    [InlineData("A4 . C5 -", "0:69 1 | 2:72 2")]
    [InlineData("C4+E4 - F#4>Bb4", "0:60 2 | 0:64 2 | 2:66>70 1")]
    [InlineData(". - D5 . -", "2:74 1")]
    [InlineData("1 3 ,5 8 10 12", "0:50 1 | 1:53 1 | 2:45 1 | 3:62 1 | 4:65 1 | 5:69 1")]
    public void Words_become_notes(string text, string expected)
    {
        // Each word starts at its index and lasts 1, so "C4+E4 -" becomes two notes at 0 of length
        // 2.
        var words = text.Split(' ').Select(static (word, i) => (word, (double)i, 1.0));
        var notes = Notation.Read(words, static _ => Notation.ReadChord("Dm"));
        Assert.Equal(expected, string.Join(" | ", notes.Select(static note
            => string.Create(CultureInfo.InvariantCulture, $"{note.At}:{string.Join('>', note.Pitches)} {note.Length}"))));
    }

    /// <summary>
    /// A4 ends at 1 and the dash comes at 8; a dash lengthens a note only when it follows without a
    /// gap.
    /// </summary>
    [Fact]
    public void Nothing_is_held_while_its_player_pauses()
        => Assert.Equal(1, Notation.Read([("A4", 0, 1), ("-", 8, 1)]).Single().Length);

    /// <summary>
    /// The pitches stand string by string and aren't sorted, so the first may be higher than the
    /// second.
    /// </summary>
    [Theory]
    [InlineData("C", "67 60 64 72")]
    [InlineData("Am7", "67 60 64 69")]
    [InlineData("G7", "67 62 65 71")]
    public void Chords_lie_under_the_hand(string chord, string strings)
        => Assert.Equal(strings, string.Join(' ', Notation.ReadChord(chord).Strings));

    /// <summary>
    /// H names no note, C lacks its octave, and a step such as 1 has no chord here to count from.
    /// </summary>
    [Theory]
    [InlineData("H4")]
    [InlineData("C")]
    [InlineData("1")]
    public void What_is_no_note_is_reported(string word) => Assert.Throws<FormatException>(() => Notation.Read(word, 1));
}
