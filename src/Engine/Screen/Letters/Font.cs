using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Screen.Letters;

/// <summary>The shapes of letters, sharp at every size. Signs it lacks come from the system's fonts.</summary>
public sealed class Font : EngineObject
{
    /// <summary>From the line of a pen to the next letter's line, where both stand upright.</summary>
    internal const float Nearest = 1.95f;

    private static Font? s_default;

    private readonly Dictionary<int, Glyph> _glyphs;
    private readonly Dictionary<(Glyph, Glyph), float> _kerning = [];

    internal Font(string name, Dictionary<int, Glyph> glyphs, float pen, float boldPen)
    {
        Name = name;
        _glyphs = glyphs;
        Pen = pen;
        BoldPen = boldPen;
    }

    /// <summary>The font of all texts that name none.</summary>
    public static Font Default
    {
        get
        {
            if (!Alive(s_default))
            {
                s_default = Resources.Load<Font>("Fonts/Hound") ?? new Font("System", [], 1.2f, 1.6f);
            }
            return s_default;
        }
    }

    public string Name { get; }

    /// <summary>The width of plain lines, in tenths of the font's size.</summary>
    internal float Pen { get; }

    internal float BoldPen { get; }

    /// <summary>From one line of text to the next, in tenths of the font's size.</summary>
    internal static float LineHeight => Ascent + Descent;

    /// <summary>From the baseline to the top of its line, with room for an accent on a capital.</summary>
    internal static float Ascent => 9;

    internal static float Descent => 3.2f;

    /// <summary>How far a letter of this size moves the next one on.</summary>
    public float AdvanceOf(int sign, float size, FontStyle style = FontStyle.Normal) => AdvanceOf(Find(sign), style) * size / 10;

    // A thicker pen needs more room.
    internal float AdvanceOf(Glyph glyph, FontStyle style)
        => glyph.Advance + (style.HasFlag(FontStyle.Bold) && !glyph.Shape.IsEmpty ? BoldPen - Pen : 0);

    internal Glyph Find(int sign) => _glyphs.TryGetValue(sign, out var glyph) ? glyph : SystemLetters.Find(sign, Pen);

    internal float Kern(Glyph left, Glyph right)
    {
        // A full stop that slips under a round 0 is overlooked.
        if (!left.HasKerning || !right.HasKerning || left.Shape.Max.Y < 1 || right.Shape.Max.Y < 1)
        {
            return 0;
        }
        if (!_kerning.TryGetValue((left, right), out var move))
        {
            _kerning[(left, right)] = move = left.Kern(right);
        }
        return move;
    }

    internal static void Reset()
    {
        s_default = null;
        SystemLetters.Reset();
        LetterAtlas.Reset();
    }
}
