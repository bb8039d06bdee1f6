using System.Linq;
using Engine.Numbers;

namespace ZARQ.Utilities;

/// <summary>Takes the colour out of colours.</summary>
public static class ColorHelper
{
    public static Color ConvertToGrayscale(Color color)
    {
        var grey = (color.R + color.G + color.B) / 3;
        return new Color(grey, grey, grey);
    }

    /// <summary>How see-through it is stays.</summary>
    public static void ConvertGradientToGrayscale(Gradient gradient)
        => gradient.SetKeys(gradient.Keys.Select(static key => new GradientKey(key.Time, ConvertToGrayscale(key.Color).WithAlpha(key.Color.A))).ToArray());
}
