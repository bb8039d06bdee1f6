using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using SkiaSharp;

namespace Engine.Screen.Letters;

/// <summary>Letters that our own font lacks, from the fonts of the system: Japanese, Chinese, Korean, Russian, Thai …</summary>
public static class SystemLetters
{
    // Tenths of the font's size are its units, as everywhere.
    private const float Size = 10;

    // Kept when the language changes, as the letters also stay in the atlas.
    private static readonly Dictionary<(string? Language, int Sign), Glyph> s_glyphs = [];
    private static readonly Dictionary<nint, SKFont> s_fonts = [];
    private static string? s_language;

    /// <summary>
    /// Japan and China write some signs differently: a language tag such as "ja" or "zh-Hant" says whose forms are meant.
    /// The system's language unless the game sets its own.
    /// </summary>
    public static string Language
    {
        get => s_language ?? DeviceFacts.Language;
        set => s_language = value;
    }

    internal static Glyph Find(int sign, float pen)
    {
        if (!s_glyphs.TryGetValue((s_language, sign), out var glyph))
        {
            s_glyphs[(s_language, sign)] = glyph = Make(sign, pen);
        }
        return glyph;
    }

    internal static void Reset()
    {
        s_glyphs.Clear();
        s_language = null;
    }

    private static Glyph Make(int sign, float pen)
    {
        // Ours are fat letters, so theirs are bold.
        var face = SKFontManager.Default.MatchCharacter(null, SKFontStyleWeight.Bold, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright, [Language], sign)
            ?? SKTypeface.Default;
        if (!s_fonts.TryGetValue(face.Handle, out var font))
        {
            s_fonts[face.Handle] = font = new SKFont(face, Size) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        }
        var number = font.GetGlyph(sign);
        var shape = new LetterShape();
        using (var path = font.GetGlyphPath(number))
        {
            if (path is not null)
            {
                shape.Add(path, new Vector2(1, -1));
            }
        }
        return new Glyph { Advance = font.GetGlyphWidths([number])[0], Shape = shape, Inside = pen / 2 };
    }
}
