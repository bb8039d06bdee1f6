using System;
using System.IO;
using System.Runtime.InteropServices;
using Engine.Numbers;
using Engine.Objects;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Pictures as the bytes of a file, for those that the player makes and picks.</summary>
public static class PictureFile
{
    /// <summary>Larger ones would not fit into memory beside the game.</summary>
    private const long MostPixels = 100_000_000;

    /// <param name="isSolid">Ignores transparency.</param>
    public static byte[] ToPng(Texture picture, bool isSolid = false)
    {
        using var bitmap = ToBitmap(picture, isSolid);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, quality: 100);
        return data.ToArray();
    }

    internal static SKBitmap ToBitmap(Texture picture, bool isSolid)
    {
        if (picture is RenderTexture drawn)
        {
            drawn.ReadBack();
        }
        var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, isSolid ? SKAlphaType.Opaque : SKAlphaType.Unpremul));
        var target = MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan());
        // Files run from the top down.
        for (var y = 0; y < picture.Height; y++)
        {
            picture.Pixels.AsSpan((picture.Height - 1 - y) * picture.Width, picture.Width).CopyTo(target[(y * picture.Width)..]);
        }
        return bitmap;
    }

    /// <summary>In pixels, as the beginning of the file says; null when there is no picture in it, or one that breaks off.</summary>
    public static (int Width, int Height)? SizeOf(string path)
    {
        using var codec = SKCodec.Create(path);
        return codec is null || !HasEnd(path, codec.EncodedFormat) ? null : (codec.Info.Width, codec.Info.Height);
    }

    /// <summary>Returns null if the bytes are no picture, only a part of one, or a far too large one.</summary>
    /// <param name="longestSide">Larger pictures are made smaller.</param>
    [AliveOrNull]
    public static Texture? Read(byte[] bytes, string name = "", int longestSide = int.MaxValue)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels)
        {
            return null;
        }
        using var bitmap = new SKBitmap(codec.Info.Width, codec.Info.Height);
        if (codec.GetPixels(bitmap.Info, bitmap.GetPixels()) != SKCodecResult.Success)
        {
            return null;
        }
        var scale = (float)longestSide / Math.Max(bitmap.Width, bitmap.Height);
        if (scale >= 1)
        {
            return PictureReader.ToTexture(bitmap, name);
        }
        var size = new SKImageInfo(Math.Max(1, (int)(bitmap.Width * scale)), Math.Max(1, (int)(bitmap.Height * scale)), SKColorType.Rgba8888);
        using var smaller = bitmap.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return PictureReader.ToTexture(smaller, name);
    }

    // Unpacking it would say so, too, but takes long. Some programs write a little more after the mark.
    private static bool HasEnd(string path, SKEncodedImageFormat format)
    {
        var mark = format switch
        {
            SKEncodedImageFormat.Png => "IEND"u8,
            SKEncodedImageFormat.Jpeg => [0xFF, 0xD9],
            _ => [],
        };
        using var file = File.OpenRead(path);
        Span<byte> end = stackalloc byte[(int)Math.Min(file.Length, 4096)];
        file.Seek(-end.Length, SeekOrigin.End);
        file.ReadExactly(end);
        return end.IndexOf(mark) >= 0;
    }
}
