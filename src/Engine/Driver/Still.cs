using System;
using System.IO;
using System.Runtime.InteropServices;
using Engine.Device;
using Engine.Drawing;
using SkiaSharp;

namespace Engine.Driver;

/// <summary>Saves the picture that the window shows.</summary>
internal static class Still
{
    public static void Save(string path)
    {
        if (Picture.Capture() is not { } picture)
        {
            throw new DriverException(Window.Graphics is null ? "the game draws nothing; start it with --offscreen or --window" : "nothing was drawn yet");
        }
        using var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var rows = MemoryMarshal.AsBytes(picture.Pixels.AsSpan());
        var length = picture.Width * 4;
        for (var y = 0; y < picture.Height; y++)
        {
            rows.Slice((picture.Height - 1 - y) * length, length).CopyTo(bitmap.GetPixelSpan()[(y * length)..]);
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, quality: 100);
    }
}
