using System;
using Engine.Numbers;

namespace Engine.Screen.Letters;

/// <summary>One letter of a font, measured in tenths of the font's size.</summary>
internal sealed class Glyph
{
    // Heights at which its sides are compared with those of its neighbours.
    private const int Rows = 22;
    private const float LowestRow = -2;
    private const float RowHeight = 0.5f;

    private float[]? _left;
    private float[]? _right;

    /// <summary>From its own place to the next letter's.</summary>
    public required float Advance { get; init; }

    /// <summary>From its own place to where its shape has x = 0.</summary>
    public float Start { get; init; }

    public LetterShape Shape { get; init; } = new();

    /// <summary>How much thinner or thicker than others its pen is.</summary>
    public float Pen { get; init; } = 1;

    /// <summary>For a filled shape, how far its edge counts to be from the pen's line; less than 0 for lines.</summary>
    public float Inside { get; init; } = -1;

    /// <summary>Whether our own pen drew it, so that it knows how near its neighbours may come.</summary>
    public bool HasKerning { get; init; }

    // The place in the atlas, in texels.
    public int AtlasX { get; set; } = -1;
    public int AtlasY { get; set; }
    public int Layer { get; set; }
    public Vector2 AtlasOrigin { get; set; }

    /// <summary>How far a letter that follows moves, so that all letters stand equally near to each other.</summary>
    public float Kern(Glyph next)
    {
        float[] right = _right ??= Side(false), left = next._left ??= next.Side(true);
        var needed = float.MinValue;
        const int Near = (int)(Font.Nearest / RowHeight);
        for (var i = 0; i < Rows; i++)
        {
            for (var j = Math.Max(0, i - Near); j <= Math.Min(Rows - 1, i + Near); j++)
            {
                var rise = (j - i) * RowHeight;
                needed = MathF.Max(needed, right[i] - left[j] + MathF.Sqrt(Font.Nearest * Font.Nearest - rise * rise));
            }
        }
        return needed < -1000 ? 0 : Math.Clamp(needed - (Advance - Start + next.Start), -1.4f, 0.6f);
    }

    // The outermost point of its lines at each height; far inside where there is none.
    private float[] Side(bool isLeft)
    {
        var side = new float[Rows];
        Array.Fill(side, isLeft ? 10000 : -10000);
        foreach (var (from, to) in Shape.Lines)
        {
            var steps = (int)((to - from).Length / RowHeight * 2) + 1;
            for (var i = 0; i <= steps; i++)
            {
                var point = Vector2.LerpUnclamped(from, to, (float)i / steps);
                var row = (int)MathF.Round((point.Y - LowestRow) / RowHeight);
                if (row is >= 0 and < Rows)
                {
                    side[row] = isLeft ? MathF.Min(side[row], point.X) : MathF.Max(side[row], point.X);
                }
            }
        }
        return side;
    }
}
