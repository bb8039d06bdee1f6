/*
 * Turns a text into a list of letters, each with its glyph, advance and format. Read goes through
 * the text once: TryMark gets a chance at each "<", and whatever it refuses is added as ordinary
 * letters. The current Look says how the next letter is set, and the stack of earlier looks lets
 * Close go back. Each Read clears the list, the stack and the links, so Links belongs to the
 * latest text only.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>
/// Reads texts with marks: &lt;b&gt;bold&lt;/b&gt;, &lt;i&gt;, &lt;color=#ff8800&gt; or &lt;color=red&gt;, &lt;size=40&gt;
/// or &lt;size=150%&gt;, &lt;link="terms"&gt;words to tap&lt;/link&gt; and &lt;img src="Sprites/Bone"/&gt;, a picture in
/// the line. Unknown marks are shown as text.
/// </summary>
internal sealed class RichText
{
    /// <summary>
    /// The names are found in upper and lower case alike, unlike the marks b, i, color, size and
    /// link.
    /// </summary>
    private static readonly Dictionary<string, Color> s_colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = Color.Red, ["green"] = new Color(0, 0.5f, 0), ["lime"] = Color.Green,
        ["blue"] = Color.Blue, ["yellow"] = Color.Yellow, ["cyan"] = Color.Cyan, ["magenta"] = Color.Magenta, ["orange"] = new Color(1, 0.65f, 0),
        ["purple"] = new Color(0.5f, 0, 0.5f), ["grey"] = Color.Grey, ["gray"] = Color.Grey,
    };

    /// <summary>
    /// Each entry is the look that held before a mark was opened, the outermost first.
    /// </summary>
    private readonly List<Look> _open = [];
    /// <summary>
    /// A letter's Link is an index into this list, or -1 for none.
    /// </summary>
    private readonly List<string> _links = [];

    /// <summary>The format of the text after a mark.</summary>
    private readonly record struct Look(string Mark, FontStyle Style, float Size, Color? Color, int Link);

    /// <summary>The ids of all links, in their order.</summary>
    public IReadOnlyList<string> Links => _links;

    public void Read(string text, in FontSettings settings, Font font, List<Letter> into)
    {
        into.Clear();
        _links.Clear();
        _open.Clear();
        // Size is a factor of the font's size. Without a colour the letter takes that of the whole
        // text.
        var look = new Look("", settings.Style, 1, null, -1);
        for (var i = 0; i < text.Length;)
        {
            if (settings.IsRich && text[i] == '<' && TryMark(text, i, settings, ref look, into, out var end))
            {
                i = end;
                continue;
            }
            // Half of a surrogate pair becomes the replacement sign, and the loop still moves on
            // by the length that was read.
            if (Rune.DecodeFromUtf16(text.AsSpan(i), out var sign, out var length) != System.Buffers.OperationStatus.Done)
            {
                sign = Rune.ReplacementChar;
            }
            // The index counts chars of the given text, marks included, so it can lead back from a
            // letter to its source.
            Add(sign.Value, i, look, font, into);
            i += length;
        }
    }

    private static void Add(int sign, int index, in Look look, Font font, List<Letter> into)
    {
        // A line break is a control character as well and has to be let through. The "\r" of
        // "\r\n" is dropped here.
        if (sign != '\n' && IsInvisible(sign))
        {
            return;
        }
        var letter = new Letter { Sign = sign, Index = index, Size = look.Size, Style = look.Style, Color = look.Color, Link = look.Link };
        // These two get no glyph and no width; kerning doesn't reach across them either, as it
        // needs a glyph on both sides.
        if (sign is not ('\n' or TextLayout.BreakMark))
        {
            letter.Glyph = font.Find(sign == '\t' ? ' ' : sign);
            // A tab is as wide as four spaces.
            letter.Advance = font.AdvanceOf(letter.Glyph, look.Style) * (sign == '\t' ? 4 : 1);
            // Kerning only applies between letters of the same size, since their advances are in
            // units of that size.
            if (into.Count > 0 && into[^1] is { Glyph: { } last } before && before.Size == look.Size)
            {
                // The gap belongs to the letter before, whose advance sets where this one stands.
                // The span reaches the element in the list itself.
                System.Runtime.InteropServices.CollectionsMarshal.AsSpan(into)[^1].Advance += font.Kern(last, letter.Glyph);
            }
        }
        into.Add(letter);
    }

    // Signs that only steer others, and those that no font draws.
    private static bool IsInvisible(int sign)
        => sign != '\t' && sign != TextLayout.BreakMark && Rune.IsValid(sign)
            && Rune.GetUnicodeCategory(new Rune(sign)) is UnicodeCategory.Control or UnicodeCategory.Format || sign is >= 0xFE00 and <= 0xFE0F;

    /// <summary>
    /// Returns false for what is no mark and leaves the look as it was; the caller then shows the
    /// "&lt;" and goes on behind it.
    /// </summary>
    private bool TryMark(string text, int start, in FontSettings settings, ref Look look, List<Letter> into, out int end)
    {
        // Without a ">" the search gives -1, so the end is 0.
        end = text.IndexOf('>', start) + 1;
        if (end == 0)
        {
            return false;
        }
        // For "<b>" at 0 the end is 3, and one char from 1 on remains: "b".
        var inside = text.AsSpan(start + 1, end - start - 2);
        if (inside.StartsWith("/"))
        {
            return Close(inside[1..], ref look);
        }
        if (inside.StartsWith("img src=", StringComparison.OrdinalIgnoreCase) && inside.EndsWith("/"))
        {
            // A picture stands alone, so the look and the stack stay untouched. The mark vanishes
            // from the text even if no picture is found.
            AddPicture(Unquote(inside[8..^1].Trim()), start, look, into);
            return true;
        }
        // Only the first "=" divides, so a link's id may contain more of them.
        var equals = inside.IndexOf('=');
        var mark = equals < 0 ? inside : inside[..equals];
        var value = equals < 0 ? [] : Unquote(inside[(equals + 1)..]);
        // A bad value fails its guard and ends as null, just like an unknown mark. AddLink runs
        // only once its case is chosen, so a refused link leaves no id behind.
        Look? inner = mark switch
        {
            "b" => look with { Mark = "b", Style = look.Style | FontStyle.Bold },
            "i" => look with { Mark = "i", Style = look.Style | FontStyle.Italic },
            "color" when ReadColor(value) is { } color => look with { Mark = "color", Color = color },
            "size" when ReadSize(value, settings.Size) is { } size => look with { Mark = "size", Size = size },
            "link" when value.Length > 0 => look with { Mark = "link", Link = AddLink(value) },
            _ => null,
        };
        if (inner is not { } found)
        {
            return false;
        }
        // The old look must be saved before it is replaced, as Close returns to it.
        _open.Add(look);
        look = found;
        return true;
    }

    // A mark that was opened before others closes those as well.
    private bool Close(ReadOnlySpan<char> mark, ref Look look)
    {
        // Goes from the innermost mark outwards, "at" being the look that entry i was saved for.
        // In "<b><i>x</b>" the i doesn't match, then the b does, and the look from before the b
        // returns while both entries go.
        var at = look;
        for (var i = _open.Count - 1; i >= 0; i--)
        {
            if (mark.SequenceEqual(at.Mark))
            {
                look = _open[i];
                _open.RemoveRange(i, _open.Count - i);
                return true;
            }
            at = _open[i];
        }
        // Nothing open has this name, so the closing mark is shown as text.
        return false;
    }

    private static void AddPicture(ReadOnlySpan<char> path, int index, in Look look, List<Letter> into)
    {
        // The height is checked because the width is worked out by dividing by it. A picture twice
        // as wide as high advances by twice PictureHeight plus 1.
        if (Resources.Load<Sprite>(path.ToString()) is { } picture && picture.Area.Height > 0)
        {
            // As high as a line of letters, with a little room on both sides.
            into.Add(new Letter
            {
                Index = index,
                Size = look.Size,
                Link = look.Link,
                Picture = picture,
                Advance = Letter.PictureHeight * picture.Area.Width / picture.Area.Height + 1,
            });
        }
    }

    /// <summary>
    /// The same id used twice gets two entries, so each link in the text has an index of its own.
    /// </summary>
    private int AddLink(ReadOnlySpan<char> id)
    {
        _links.Add(id.ToString());
        return _links.Count - 1;
    }

    /// <summary>
    /// Takes off both kinds of quotes at either end; a value without them stays as it is.
    /// </summary>
    private static ReadOnlySpan<char> Unquote(ReadOnlySpan<char> value) => value.Trim("\"'");

    /// <summary>
    /// Names go first, and only what isn't among them is parsed as a colour. Null means that it is
    /// neither.
    /// </summary>
    private static Color? ReadColor(ReadOnlySpan<char> value)
        => s_colors.TryGetValue(value.ToString(), out var named) ? named : Color.TryParse(value.ToString(), out var color) ? color : null;

    /// <summary>
    /// Gives a factor of the text's size, not of an enclosing mark: "150%" is 1.5, and "40" in a
    /// text of size 32 is 1.25. Zero, negative, endless or unreadable numbers give null.
    /// </summary>
    private static float? ReadSize(ReadOnlySpan<char> value, float size)
    {
        var isShare = value.EndsWith("%");
        return float.TryParse(isShare ? value[..^1] : value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && number > 0 && float.IsFinite(number)
            ? isShare ? number / 100 : number / size
            : null;
    }
}
