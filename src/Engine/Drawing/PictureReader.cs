using System;
using System.Globalization;
using System.IO;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Xml;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;
using SkiaSharp;
using Svg.Skia;

namespace Engine.Drawing;

/// <summary>
/// Makes textures and sprites of pictures. Drawings (SVG) are painted once, larger than they are meant to be shown, to
/// stay sharp on large screens. A file "Name.sprite.json" beside the picture can say more about the sprite.
/// </summary>
public sealed class PictureReader : AssetReader
{
    public override string[] Endings => [".png", ".jpg", ".jpeg", ".svg"];

    public override Type[] Makes => [typeof(Texture), typeof(Sprite)];

    /// <summary>Pictures are asked for by their path: several sets may have a heart.</summary>
    public override bool HasUniqueKeys => false;

    public override object Read(AssetFile file, Type wanted)
    {
        var settings = ReadSettings(file);
        var isDrawing = file.FullPath.EndsWith(".svg", StringComparison.OrdinalIgnoreCase);
        var name = file.Path[(file.Path.LastIndexOf('/') + 1)..];
        Texture Decode()
        {
            using var bitmap = (isDrawing ? Paint(file, settings.Scale) : SKBitmap.Decode(file.Bytes)) ?? throw new ContentException(file.Path, null, null, "this is no picture");
            return ToTexture(bitmap, name);
        }
        var texture = Picture.Painter is null && !ContentProblems.TellsAll && file.Lend(bytes => Measure(bytes, isDrawing, settings.Scale)) is { } size
            ? new UnseenTexture(size.Width, size.Height, name, Decode)
            : Decode();
        texture.Filter = Enum.Parse<TextureFilter>(settings.Filter);
        texture.Wrap = Enum.Parse<TextureWrap>(settings.Wrap);
        if (wanted == typeof(Texture))
        {
            return texture;
        }
        var scale = isDrawing ? settings.Scale : 1;
        var border = settings.Border ?? [0, 0, 0, 0];
        return new Sprite
        {
            Name = name,
            Texture = texture,
            Area = new Rect(0, 0, texture.Width, texture.Height),
            Pivot = settings.Pivot is { Length: 2 } pivot ? new Vector2(pivot[0], pivot[1]) : new Vector2(0.5f, 0.5f),
            PixelsPerUnit = settings.PixelsPerUnit * scale,
            Border = new Vector4(border[0], border[1], border[2], border[3]) * scale,
        };
    }

    // Null if the file is no picture.
    private static SKSizeI? Measure(ArraySegment<byte> file, bool isDrawing, float scale)
    {
        using var stream = new MemoryStream(file.Array!, file.Offset, file.Count);
        if (isDrawing)
        {
            if (FrameOf(stream) is { } frame)
            {
                return SizeOf(frame, scale);
            }
            stream.Position = 0;
            using var drawing = new SKSvg();
            return Load(drawing, stream) is { } picture ? SizeOf(picture.CullRect, scale) : null;
        }
        using var codec = SKCodec.Create(stream);
        return codec?.Info.Size;
    }

    /// <summary>Skia paints from the top down, with colours that the see-through part has darkened; textures have neither.</summary>
    public static Texture ToTexture(SKBitmap bitmap, string name)
    {
        var texture = Texture.NewUnpainted(bitmap.Width, bitmap.Height, name);
        CopyPixels(bitmap, texture);
        SpreadColors(texture);
        return texture;
    }

    // Where a picture is see-through it has no colour, so black would shine into the edges beside it when it is drawn
    // smaller or larger. Each such pixel takes the colour of one that was passed on the way to it.
    private static void SpreadColors(Texture texture)
    {
        var pixels = texture.Pixels;
        for (var i = 1; i < pixels.Length; i++)
        {
            Spread(ref pixels[i], pixels[i % texture.Width == 0 ? Math.Max(0, i - texture.Width) : i - 1], i >= texture.Width ? pixels[i - texture.Width] : default);
        }
        for (var i = pixels.Length - 2; i >= 0; i--)
        {
            Spread(ref pixels[i], pixels[i + 1], i + texture.Width < pixels.Length ? pixels[i + texture.Width] : default);
        }
    }

    private static void Spread(ref Color32 pixel, Color32 beside, Color32 beyond)
    {
        if (pixel is { A: 0, R: 0, G: 0, B: 0 })
        {
            var from = beside is { R: 0, G: 0, B: 0 } ? beyond : beside;
            pixel = new Color32(from.R, from.G, from.B, 0);
        }
    }

    /// <summary>Writes a bitmap into a texture of the same size.</summary>
    public static void CopyPixels(SKBitmap bitmap, Texture texture)
    {
        using var plain = new SKBitmap(new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using (var pixels = bitmap.PeekPixels())
        {
            pixels.ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        }
        var source = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(plain.GetPixelSpan());
        for (var row = 0; row < texture.Height; row++)
        {
            source.Slice(row * texture.Width, texture.Width).CopyTo(texture.Pixels.AsSpan((texture.Height - 1 - row) * texture.Width));
        }
        texture.MarkChanged();
    }

    private static SKBitmap? Paint(AssetFile file, float scale)
    {
        using var drawing = new SKSvg();
        using var stream = new MemoryStream(file.Bytes);
        if (Load(drawing, stream) is not { } picture)
        {
            return null;
        }
        var size = SizeOf(picture.CullRect, scale);
        var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.Translate(-picture.CullRect.Left, -picture.CullRect.Top);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    private static SKPicture? Load(SKSvg drawing, Stream file)
        => drawing.Load(file) is { CullRect: { Width: >= 1 and <= 4096, Height: >= 1 and <= 4096 } } picture ? picture : null;

    private static SKSizeI SizeOf(SKRect frame, float scale) => new((int)MathF.Ceiling(frame.Width * scale), (int)MathF.Ceiling(frame.Height * scale));

    // Most drawings say their size in their first line, in plain numbers; then nobody needs to read on.
    private static SKRect? FrameOf(Stream file)
    {
        try
        {
            using var reader = XmlReader.Create(file, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, CloseInput = false });
            return reader.MoveToContent() == XmlNodeType.Element && Read("width") is { } width && Read("height") is { } height ? SKRect.Create(width, height) : null;

            float? Read(string side) => float.TryParse(reader.GetAttribute(side), NumberStyles.Float, CultureInfo.InvariantCulture, out var length) && length is >= 1 and <= 4096 ? length : null;
        }
        catch (XmlException)
        {
            return null;
        }
    }

    private static SpriteSettings ReadSettings(AssetFile file)
    {
        var path = Path.ChangeExtension(file.FullPath, ".sprite.json");
        if (!File.Exists(path))
        {
            return new SpriteSettings();
        }
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllText(path), SpriteJson.Default.SpriteSettings) ?? new SpriteSettings();
        }
        catch (JsonException exception)
        {
            throw new ContentException(file.Path + ".sprite", null, null, exception.Message, exception);
        }
    }
}

/// <summary>The optional settings beside a picture. The border is left, bottom, right and top, in the picture's own units.</summary>
/// <param name="Scale">The number of pixels for each unit of a drawing.</param>
internal sealed record SpriteSettings(float[]? Border = null, float[]? Pivot = null, float PixelsPerUnit = 100, float Scale = 2, string Filter = "Smooth", string Wrap = "Clamp");

// The code that reads this is made by the compiler; otherwise a start would wait for it.
[JsonSourceGenerationOptions(PropertyNameCaseInsensitive = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true)]
[JsonSerializable(typeof(SpriteSettings))]
internal sealed partial class SpriteJson : JsonSerializerContext;
