/*
 * Turns the text of a font file into a Font, one line at a time. A line sets the pens, keeps a
 * mark for later, puts a kept mark on letters, or describes one letter. Letters and marks are
 * gathered in two dictionaries that live for one call of Read, so a line can only use what stands
 * above it, and a later line for the same sign replaces the earlier one. LetterShape parses the
 * outlines, and Make adds the spacing to each glyph.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>Reads fonts that are drawn with a round pen. "Fonts/Hound" explains the format.</summary>
public sealed class FontReader : AssetReader
{
    /// <summary>From the top of a letter to its accent.</summary>
    private const float AccentGap = 1.75f;

    /// <summary>Added to the width of each letter in the file, half of it on each side.</summary>
    private const float Gap = 0.95f;

    /// <summary>
    /// IsAbove is true only for the word "above"; with any other word the mark keeps the height at
    /// which it was drawn.
    /// </summary>
    private readonly record struct Mark(bool IsAbove, LetterShape Shape);

    public override string[] Endings => [".font"];

    public override Type[] Makes => [typeof(Font)];

    public override object Read(AssetFile file, Type wanted)
    {
        var glyphs = new Dictionary<int, Glyph>();
        var marks = new Dictionary<string, Mark>();
        float pen = 1.2f, bold = 1.6f;
        var number = 0;
        foreach (var line in file.Text.Split('\n').Select(static line => line.TrimEnd()))
        {
            // Skipped lines count too, so that the number in an error agrees with the file.
            number++;
            // A "#" before a space begins a remark, so the letter # itself has to be written as
            // U+0023.
            if (line.Length == 0 || line.StartsWith("# ", StringComparison.Ordinal) || line == "#")
            {
                continue;
            }
            try
            {
                var words = line.Split(' ');
                switch (words[0])
                {
                    // The pens are handed over after the last line, so they hold for the whole
                    // font wherever this line stands.
                    case "pen":
                        (pen, bold) = (Number(words[1]), Number(words[2]));
                        break;
                    case "mark":
                        marks[words[1]] = new Mark(words[2] == "above", ReadShape(words[3..]));
                        break;
                    case "put":
                        PutMark(marks[words[1]], words[2..], glyphs);
                        break;
                    default:
                        glyphs[Sign(words[0])] = ReadGlyph(words, glyphs);
                        break;
                }
            }
            catch (Exception exception) when (exception is FormatException or KeyNotFoundException or IndexOutOfRangeException or ArgumentException)
            {
                // Missing words, unknown letters and unreadable numbers or paths all surface here
                // as one error that names the line.
                throw new ContentException(file.Path, null, $"line {number}", $"\"{line}\" is no letter", exception);
            }
        }
        if (glyphs.Count == 0)
        {
            throw new ContentException(file.Path, null, null, "this font has no letters");
        }
        return new Font(file.Path[(file.Path.LastIndexOf('/') + 1)..], glyphs, pen, bold);
    }

    private static Glyph ReadGlyph(string[] words, Dictionary<int, Glyph> glyphs)
    {
        var shape = new LetterShape();
        var pen = 1f;
        var isFilled = false;
        // Words 0 and 1 are the sign and its width. Options follow in any order, and the first
        // word that is none begins the path. A letter without a path, such as a space, only has a
        // width.
        var next = 2;
        for (; next < words.Length; next++)
        {
            if (words[next].StartsWith('='))
            {
                // Takes over the lines alone, not the other letter's width or pen.
                shape.Add(glyphs[Sign(words[next][1..])].Shape);
            }
            else if (words[next].StartsWith("pen=", StringComparison.Ordinal))
            {
                pen = Number(words[next][4..]);
            }
            else if (words[next] == "fill")
            {
                isFilled = true;
            }
            else
            {
                break;
            }
        }
        if (next < words.Length)
        {
            shape.Add(ReadShape(words[next..]));
        }
        return Make(Number(words[1]), shape, pen, isFilled);
    }

    private static void PutMark(Mark mark, string[] pairs, Dictionary<int, Glyph> glyphs)
    {
        foreach (var pair in pairs)
        {
            // The new sign comes first, then the letter it is built from, as in "äa".
            var signs = pair.EnumerateRunes().ToArray();
            var letter = glyphs[signs[1].Value];
            var shape = new LetterShape();
            shape.Add(letter.Shape);
            var middle = (letter.Shape.Min.X + letter.Shape.Max.X) / 2;
            // A letter from x = 1 to 5 with its top at 5 moves a mark above it by (3, 6.75).
            shape.Add(mark.Shape, new Vector2(middle, mark.IsAbove ? letter.Shape.Max.Y + AccentGap : 0));
            // Make adds the gap again, so it is taken off here.
            glyphs[signs[0].Value] = Make(letter.Advance - Gap, shape, letter.Pen, false);
        }
    }

    /// <summary>
    /// Width 5 gives an advance of 5.95 and a start of 0.975; a shape from x = 0 to 4 then has
    /// 0.975 free on both sides.
    /// </summary>
    private static Glyph Make(float advance, LetterShape shape, float pen, bool isFilled) => new()
    {
        Advance = advance + Gap,
        Start = (Gap + 1) / 2,
        Shape = shape,
        Pen = pen,
        Inside = isFilled ? 0 : -1,
        HasKerning = !shape.IsEmpty,
    };

    private static LetterShape ReadShape(string[] words)
    {
        var shape = new LetterShape();
        shape.Add(string.Join(' ', words));
        return shape;
    }

    /// <summary>
    /// "U+0041" gives 65. Other text must be exactly one code point, so a letter followed by a
    /// combining accent is refused.
    /// </summary>
    private static int Sign(string text)
        => text.StartsWith("U+", StringComparison.Ordinal) && text.Length > 3 ? int.Parse(text.AsSpan(2), NumberStyles.HexNumber, CultureInfo.InvariantCulture)
            : Rune.GetRuneAt(text, 0) is var sign && sign.Utf16SequenceLength == text.Length ? sign.Value
            : throw new FormatException();

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
