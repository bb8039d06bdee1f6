/*
 * Changes colours by way of their HSL form and converts them to and from text. The amounts are
 * shares of the way left to go, so 0 changes nothing and 1 reaches the end of the range. Text that
 * cannot be read is logged and gives a fallback colour in Parse, as does a wrong length in
 * FromHex.
 */
using System;
using System.Globalization;
using Engine;
using Engine.Numbers;

namespace Roded.Colors;

/// <summary>Makes colours lighter, darker, stronger or weaker, and writes them as text.</summary>
public static class ColorExtensions
{
    public static Color Lighten(this Color self, float amount)
    {
        HSLColor color = self;
        // A lightness of 0.4 with an amount of 0.5 becomes 0.4 + 0.6 * 0.5 = 0.7.
        color.L += (1 - color.L) * amount;
        return color;
    }

    public static Color Darken(this Color self, float amount)
    {
        HSLColor color = self;
        // Here the way left is down to 0, so 0.4 with an amount of 0.5 becomes 0.2.
        color.L -= color.L * amount;
        return color;
    }

    public static Color32 Lighten(this Color32 self, float amount) => ((Color)self).Lighten(amount);

    public static Color32 Darken(this Color32 self, float amount) => ((Color)self).Darken(amount);

    public static Color Saturate(this Color self, float amount)
    {
        HSLColor color = self;
        color.S += (1 - color.S) * amount;
        return color;
    }

    public static Color Desaturate(this Color self, float amount)
    {
        HSLColor color = self;
        color.S -= color.S * amount;
        return color;
    }

    public static Color ToLuminosity(this Color self)
    {
        // The channels are weighted unequally, so pure green gives a grey of 0.71 but pure blue
        // only 0.07.
        var light = 0.21f * self.R + 0.71f * self.G + 0.07f * self.B;
        return new Color(light, light, light, self.A);
    }

    /// <summary>Reads "RGBA(1.000, 0.000, 0.000, 1.000)"; white and a warning for anything else.</summary>
    public static Color Parse(string colorString)
    {
        // IndexOf gives -1 without a bracket, so 0 stands for "not found" after adding one.
        var start = colorString.IndexOf('(') + 1;
        // The length check keeps the range valid when the text ends at its opening bracket. The
        // last character is cut off unseen, as the closing bracket.
        var parts = start > 0 && colorString.Length > start ? colorString[start..^1].Split(',') : [];
        var values = new float[4];
        if (parts.Length == 4)
        {
            var read = 0;
            // The invariant culture reads the point as the decimal sign whatever the device's
            // language. The loop stops at the first part that is not a number.
            while (read < 4 && float.TryParse(parts[read].Trim(), NumberStyles.Any, CultureInfo.InvariantCulture, out values[read]))
            {
                read++;
            }
            if (read == 4)
            {
                return new Color(values[0], values[1], values[2], values[3]);
            }
        }
        EngineLog.Warning("Invalid color from parsing: " + colorString + " returning white instead.");
        return Color.White;
    }

    /// <summary>Reads six hexadecimal digits, such as FF8000.</summary>
    public static Color FromHex(string hex, float alpha = 1)
    {
        if (hex.Length != 6)
        {
            EngineLog.Error("ColorExtensions FromHex: string passed in is not 6 characters long!");
            return default;
        }
        return new Color(Part(0), Part(2), Part(4), alpha);

        // Two digits make one channel: "80" is 128, and 128 / 255 is about 0.502. Characters that
        // are not hexadecimal make int.Parse throw, as only the length was checked.
        float Part(int at) => int.Parse(hex.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
    }

    /// <summary>Six digits that <see cref="FromHex"/> reads back; how solid the colour is gets lost.</summary>
    public static string ToHex(this Color self) => $"{(int)(self.R * 255):X2}{(int)(self.G * 255):X2}{(int)(self.B * 255):X2}";
}
