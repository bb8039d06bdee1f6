using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Counts the colours of a picture, shows it and writes it to a file.</summary>
public static class Texture2DExtensions
{
    public static HashSet<Color> GetPalette(this Texture self, int mipLevel = 0)
    {
        var palette = new HashSet<Color>();
        foreach (var color in self.GetPalette32(mipLevel))
        {
            palette.Add(color);
        }
        return palette;
    }

    /// <param name="mipLevel">0, the full size: only the graphics card has smaller ones.</param>
    public static HashSet<Color32> GetPalette32(this Texture self, int mipLevel = 0)
    {
        ThrowIfMissing(self);
        ArgumentOutOfRangeException.ThrowIfNotEqual(mipLevel, 0);
        return [.. self.Pixels];
    }

    public static Sprite ToSprite(this Texture self)
    {
        ThrowIfMissing(self);
        return new Sprite { Name = self.Name, Texture = self, Area = new Rect(0, 0, self.Width, self.Height) };
    }

    /// <summary>Replaces the file whole or not at all; an encoder that answers nothing leaves it alone.</summary>
    public static void WriteFile(this Texture self, string path, Func<Texture, byte[]> encoder)
    {
        ThrowIfMissing(self);
        ArgumentNullException.ThrowIfNull(path);
        ArgumentNullException.ThrowIfNull(encoder);
        if (encoder(self) is { } bytes)
        {
            UserFiles.Replace(path, bytes);
        }
    }
}
