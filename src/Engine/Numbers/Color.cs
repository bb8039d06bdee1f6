/*
 * Holds colours in two forms, floats for arithmetic and bytes for storage, with implicit
 * conversions between them. Text takes the byte form both ways: TryParse fills a Color32 that
 * becomes a Color, and ToString first squeezes the Color into bytes. That squeeze clamps each part
 * to 0 to 1 and rounds it to steps of 1/255, so brightness above 1 and fine shades are lost. The
 * float operators clamp nothing.
 */
using System;
using System.Globalization;

namespace Engine.Numbers;

/// <summary>A colour as the eye names it (sRGB), each part 0 to 1. Shaders may be given more than 1.</summary>
public struct Color : IEquatable<Color>
{
    public float R;
    public float G;
    public float B;
    public float A;

    /// <summary>
    /// Alpha is 1 only when this constructor runs; default(Color) skips it and is transparent.
    /// </summary>
    public Color(float r, float g, float b, float a = 1)
    {
        R = r;
        G = g;
        B = b;
        A = a;
    }

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Grey => new(0.5f, 0.5f, 0.5f);
    public static Color Red => new(1, 0, 0);
    public static Color Green => new(0, 1, 0);
    public static Color Blue => new(0, 0, 1);
    public static Color Yellow => new(1, 0.92f, 0.016f);
    public static Color Cyan => new(0, 1, 1);
    public static Color Magenta => new(1, 0, 1);

    /// <summary>Black and completely transparent.</summary>
    public static Color Clear => default;

    public readonly Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color Lerp(Color a, Color b, float ratio)
    {
        ratio = Maths.Clamp01(ratio);
        return a + (b - a) * ratio;
    }

    /// <summary>Reads "#rgb", "#rrggbb" and "#rrggbbaa", with or without the mark.</summary>
    public static bool TryParse(string? text, out Color color)
    {
        color = Clear;
        // Null text becomes an empty span, fails the length check below and gives false with
        // Clear.
        var digits = text.AsSpan().Trim().TrimStart('#');
        if (digits.Length is not (3 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
        {
            return false;
        }
        // The factor 17 doubles a single digit, as 0x8 * 17 = 0x88, so "#f80" gives 255, 136, 0.
        // In the longer forms the shift brings a pair of digits to the lowest eight bits and the
        // cast drops the rest.
        color = digits.Length switch
        {
            3 => new Color32((byte)((value >> 8) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17)),
            6 => new Color32((byte)(value >> 16), (byte)(value >> 8), (byte)value),
            _ => new Color32((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value),
        };
        return true;
    }

    /// <summary>
    /// Alpha is reckoned like the other parts and may leave 0 to 1: Red + Green has alpha 2, White
    /// * 0.5f has alpha 0.5.
    /// </summary>
    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    public static Color operator -(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A);
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static Color operator *(Color a, float by) => new(a.R * by, a.G * by, a.B * by, a.A * by);

    /// <summary>Near enough to look the same: the squared difference of the four parts is below 1e-10.</summary>
    public static bool operator ==(Color a, Color b) => (Vector4)a == (Vector4)b;
    public static bool operator !=(Color a, Color b) => !(a == b);

    /// <summary>
    /// Exact, unlike ==, to agree with GetHashCode; two colours can be == and still be different
    /// dictionary keys.
    /// </summary>
    public readonly bool Equals(Color other)
        => R.Equals(other.R) && G.Equals(other.G) && B.Equals(other.B) && A.Equals(other.A);
    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(R, G, B, A);

    /// <summary>"#rrggbb", with two more digits when it is see-through.</summary>
    public override readonly string ToString()
    {
        // Alpha above about 0.998 rounds to 255 and is left out of the text.
        Color32 c = this;
        return c.A == 255 ? $"#{c.R:x2}{c.G:x2}{c.B:x2}" : $"#{c.R:x2}{c.G:x2}{c.B:x2}{c.A:x2}";
    }
}

/// <summary>A colour in four bytes, as pictures and vertices store it.</summary>
public struct Color32 : IEquatable<Color32>
{
    public byte R;
    public byte G;
    public byte B;
    public byte A;

    public Color32(byte r, byte g, byte b, byte a = 255)
    {
        R = r;
        G = g;
        B = b;
        A = a;
    }

    public static implicit operator Color(Color32 c) => new(c.R / 255f, c.G / 255f, c.B / 255f, c.A / 255f);
    /// <summary>
    /// Loses detail without a cast to warn of it: a part of 3 comes back as 1, and 0.5 becomes
    /// 127.5, then 128.
    /// </summary>
    public static implicit operator Color32(Color c) => new(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));

    // Halves go to the even neighbour.
    private static byte Byte(float part) => (byte)MathF.Round(Maths.Clamp01(part) * 255);

    /// <summary>0 to 3.</summary>
    internal readonly float DifferenceTo(Color32 other) => (Math.Abs(R - other.R) + Math.Abs(G - other.G) + Math.Abs(B - other.B)) / 255f;

    public readonly bool Equals(Color32 other) => R == other.R && G == other.G && B == other.B && A == other.A;
    public override readonly bool Equals(object? obj) => obj is Color32 other && Equals(other);
    /// <summary>
    /// Each byte keeps eight bits to itself, so different colours get different hash codes.
    /// </summary>
    public override readonly int GetHashCode() => R | G << 8 | B << 16 | A << 24;
    public static bool operator ==(Color32 a, Color32 b) => a.Equals(b);
    public static bool operator !=(Color32 a, Color32 b) => !a.Equals(b);
}
