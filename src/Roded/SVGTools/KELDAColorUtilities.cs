using Engine.Numbers;

namespace Roded.KELDA.SVGTools;

/// <summary>Writes colours the way drawings and their colour lists do.</summary>
public static class KELDAColorUtilities
{
    private const float divisor = 255;

    /// <summary>Six hexadecimal digits for red, green and blue, without a "#".</summary>
    public static string ToKELDAHex(this Color color) => $"{Part(color.R):X2}{Part(color.G):X2}{Part(color.B):X2}";

    private static int Part(float value) => (int)(value * divisor);
}
