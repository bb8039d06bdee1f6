using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Turns colours into their opposites and mixes in how see-through they are.</summary>
public static class ColorExtensions
{
    public static Color Invert(this Color self, bool includeAlpha = false)
        => new(1 - self.R, 1 - self.G, 1 - self.B, includeAlpha ? 1 - self.A : self.A);

    public static Color Premultiply(this Color self) => new(self.R * self.A, self.G * self.A, self.B * self.A, self.A);
}

/// <summary>The same for colours in bytes.</summary>
public static class Color32Extensions
{
    public static Color32 Invert(this Color32 self, bool includeAlpha = false)
        => new((byte)(255 - self.R), (byte)(255 - self.G), (byte)(255 - self.B), includeAlpha ? (byte)(255 - self.A) : self.A);
}
