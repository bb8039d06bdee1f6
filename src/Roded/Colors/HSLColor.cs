/*
 * Holds a colour as hue, saturation and lightness and converts it to and from red, green and blue.
 * FromRGBA and ToRGBA do the work, and the operators and the Color constructor lead to them.
 * Constructor and setters clamp hue to 0 to 360 and the rest to 0 to 1, so ToRGBA can count on
 * these ranges.
 */
using System;
using Engine.Numbers;

namespace Roded.Colors;

/// <summary>A colour by its hue in degrees, its saturation, its lightness and its alpha. In content it is written as an ordinary colour.</summary>
public struct HSLColor
{
    private float _h;
    private float _s;
    private float _l;
    private float _a;

    public HSLColor(float h, float s, float l, float a = 1)
    {
        _h = Math.Clamp(h, 0, 360);
        _s = Maths.Clamp01(s);
        _l = Maths.Clamp01(l);
        _a = Maths.Clamp01(a);
    }

    public HSLColor(Color color) => this = FromRGBA(color);

    public float H
    {
        readonly get => _h;
        set => _h = Math.Clamp(value, 0, 360);
    }

    public float S
    {
        readonly get => _s;
        set => _s = Maths.Clamp01(value);
    }

    public float L
    {
        readonly get => _l;
        set => _l = Maths.Clamp01(value);
    }

    public float A
    {
        readonly get => _a;
        set => _a = Maths.Clamp01(value);
    }

    public static implicit operator HSLColor(Color color) => FromRGBA(color);
    public static implicit operator Color(HSLColor color) => color.ToRGBA();

    public static HSLColor FromRGBA(Color color)
    {
        float min = MathF.Min(color.R, MathF.Min(color.G, color.B)), max = MathF.Max(color.R, MathF.Max(color.G, color.B));
        float sum = min + max, delta = max - min;
        // Greys have no hue, and going on would divide by zero.
        if (delta == 0)
        {
            return new HSLColor(0, 0, sum / 2, color.A);
        }
        // Counted in sixths of the circle from red: pure blue gives 0 / 1 + 4 = 4, so 240 degrees.
        // Magenta gives (0 - 1) / 1 = -1, and Wrap turns -60 into 300.
        var sector = color.R == max ? (color.G - color.B) / delta
            : color.G == max ? (color.B - color.R) / delta + 2
            : (color.R - color.G) / delta + 4;
        return new HSLColor(Wrap(sector * 60), delta / (sum / 2 <= 0.5f ? sum : 2 - sum), sum / 2, color.A);
    }

    public readonly Color ToRGBA()
    {
        if (_s == 0)
        {
            return new Color(_l, _l, _l, _a);
        }
        // m2 is the highest channel and m1 the lowest, with the lightness halfway: full saturation
        // at lightness 0.5 gives 1 and 0.
        var m2 = _l <= 0.5f ? _l * (1 + _s) : _l + _s - _l * _s;
        var m1 = 2 * _l - m2;
        return new Color(Value(m1, m2, _h + 120), Value(m1, m2, _h), Value(m1, m2, _h - 120), _a);
    }

    /// <summary>The value of red, green or blue for a hue.</summary>
    public static float Value(float m1, float m2, float hue)
    {
        // Red and blue ask 120 degrees to either side, so for hue 0 blue brings in -120, which
        // becomes 240.
        hue = Math.Clamp(Wrap(hue), 0, 360);
        return hue < 60 ? m1 + (m2 - m1) * hue / 60
            : hue < 180 ? m2
            : hue < 240 ? m1 + (m2 - m1) * (240 - hue) / 60
            : m1;
    }

    private static float Wrap(float hue) => hue - MathF.Floor(hue / 360) * 360;
}
