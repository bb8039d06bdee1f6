/*
 * Averages colours in hue, saturation and lightness. Two colours are mixed by a weight t, after
 * one hue has been raised by 360 where that shortens the way; a list is averaged by adding its
 * hues as directions. The Color versions convert on the way in and out through HSLColor.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Roded.Colors;

/// <summary>Mixes colours by their hue, the shorter way round the circle.</summary>
public static class HSLUtility
{
    public static HSLColor Average(HSLColor color1, HSLColor color2, float t)
    {
        (float First, float Second) hues = (color1.H, color2.H);
        var difference = MathF.Abs(hues.First - hues.Second);
        var around = MathF.Abs(color1.H + 360 - color2.H);
        // For 10 and 350 the plain difference is 340, but 370 and 350 lie 20 apart.
        if (around < difference)
        {
            hues.First += 360;
            difference = around;
        }
        // The same for the second hue: 350 and 10 become 350 and 370, and halfway lies 360, which
        // the remainder turns into 0.
        if (MathF.Abs(color1.H - color2.H - 360) < difference)
        {
            hues = (color1.H, color2.H + 360);
        }
        CalulateHSLA(hues.First < hues.Second, out var hue, out var saturation, out var luminance, out var alpha,
            color1, color2, hues.First, hues.Second, t);
        return new HSLColor(hue, saturation, luminance, alpha);
    }

    public static HSLColor Average(IReadOnlyList<HSLColor> colors)
    {
        float sin = 0, cos = 0, s = 0, l = 0, a = 0;
        foreach (var color in colors)
        {
            // Hues are added as points on a circle, since a plain mean of 350 and 10 would be 180
            // instead of 0.
            var (sine, cosine) = MathF.SinCos(color.H * Maths.RadiansPerDegree);
            sin += sine;
            cos += cosine;
            s += color.S;
            l += color.L;
            a += color.A;
        }
        float n = colors.Count;
        var hue = MathF.Atan2(sin / n, cos / n) * Maths.DegreesPerRadian % 360;
        // Atan2 answers between -180 and 180, so -90 becomes 270.
        return new HSLColor(hue < 0 ? hue + 360 : hue, s / n, l / n, a / n);
    }

    public static Color AverageColor(Color color1, Color color2, float t) => Average(color1, color2, t);

    /// <summary>White when there are none.</summary>
    public static Color AverageColor(IEnumerable<Color> colors)
    {
        var all = colors.Select(HSLColor.FromRGBA).ToList();
        // Average divides by the count, so an empty list is answered before it.
        return all.Count == 0 ? Color.White : Average(all);
    }

    public static void CalulateHSLA(bool status, out float hue, out float saturation, out float luminance, out float alpha,
        HSLColor color1, HSLColor color2, float t)
        => CalulateHSLA(status, out hue, out saturation, out luminance, out alpha, color1, color2, color1.H, color2.H, t);

    /// <summary>
    /// Both forms run from valA at t = 0 to valB at t = 1: 2 and 6 at 0.25 give 3 either way.
    /// </summary>
    public static float CalulateValue(bool valueASmaller, float valA, float valB, float t)
        => valueASmaller ? valA + (valB - valA) * t : valB + (valA - valB) * (1 - t);

    // The hues come apart from their colours, since one of them may have gone once more round the circle.
    private static void CalulateHSLA(bool status, out float hue, out float saturation, out float luminance, out float alpha,
        HSLColor color1, HSLColor color2, float hue1, float hue2, float t)
    {
        hue = CalulateValue(status, hue1, hue2, t) % 360;
        saturation = CalulateValue(status, color1.S, color2.S, t);
        luminance = CalulateValue(status, color1.L, color2.L, t);
        alpha = CalulateValue(status, color1.A, color2.A, t);
    }
}
