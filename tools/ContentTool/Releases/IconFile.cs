using System;
using System.Buffers.Binary;
using System.IO;
using System.Linq;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace ContentTool.Releases;

/// <summary>Writes the game's picture in the formats of Windows and macOS.</summary>
internal static class IconFile
{
    /// <summary>For Windows: a list of pictures, followed by the pictures.</summary>
    public static void WriteIco(string drawing, string path)
    {
        var pictures = new[] { 16, 32, 48, 64, 256 }.Select(size => (Size: size, Png: Paint(drawing, size))).ToArray();
        using var file = new BinaryWriter(File.Create(path));
        file.Write((short)0);
        file.Write((short)1);
        file.Write((short)pictures.Length);
        var at = 6 + (16 * pictures.Length);
        foreach (var (size, png) in pictures)
        {
            // 256 doesn't fit into a byte, and is written as 0.
            file.Write((byte)size);
            file.Write((byte)size);
            file.Write((short)0);
            file.Write((short)1);
            file.Write((short)32);
            file.Write(png.Length);
            file.Write(at);
            at += png.Length;
        }
        foreach (var (_, png) in pictures)
        {
            file.Write(png);
        }
    }

    /// <summary>For macOS: each picture after the name of its size.</summary>
    public static void WriteIcns(string drawing, string path)
    {
        var pictures = new[] { ("ic07", 128), ("ic08", 256), ("ic09", 512) }.Select(kind => (Name: kind.Item1, Png: Paint(drawing, kind.Item2))).ToArray();
        using var file = File.Create(path);
        Write("icns", 8 + pictures.Sum(static picture => picture.Png.Length + 8));
        foreach (var (name, png) in pictures)
        {
            Write(name, png.Length + 8);
            file.Write(png);
        }

        void Write(string name, int length)
        {
            Span<byte> number = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(number, length);
            file.Write(Encoding.ASCII.GetBytes(name));
            file.Write(number);
        }
    }

    private static byte[] Paint(string drawing, int size)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(drawing) ?? throw new IOException($"{drawing} is no drawing.");
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(size / picture.CullRect.Width);
        canvas.DrawPicture(picture);
        canvas.Flush();
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
