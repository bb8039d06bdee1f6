using System;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.RodedNetwork.HubButton;

public interface ITexture2DProcessor
{
    Texture Process(Texture texture);
}

/// <summary>
/// Makes a picture of another size, half as sharp as its nearest pixels and half as smooth as a curve through them, so that icons keep their
/// edges without steps.
/// </summary>
public sealed class BicubicTexture2DProcessor : ITexture2DProcessor
{
    /// <summary>The size of the result, in pixels.</summary>
    public Vector2 Size { get; set; }

    public static Texture SampleBicubic(Texture texture, Vector2 size)
    {
        ArgumentNullException.ThrowIfNull(texture);
        var result = new Texture((int)size.X, (int)size.Y);
        var (source, pixels) = (texture.Pixels, result.Pixels);
        for (var y = 0; y < result.Height; y++)
        {
            var rows = Reads.At(size.Y * y / result.Height, size.Y);
            var nearestRow = (int)((float)y / result.Height * texture.Height) * texture.Width;
            for (var x = 0; x < result.Width; x++)
            {
                var columns = Reads.At(size.X * x / result.Width, size.X);
                Color nearest = source[nearestRow + (int)((float)x / result.Width * texture.Width)];
                var low = texture.Sample(columns.First, rows.First) * columns.Share + texture.Sample(columns.Second, rows.First) * (1 - columns.Share);
                var high = texture.Sample(columns.First, rows.Second) * columns.Share + texture.Sample(columns.Second, rows.Second) * (1 - columns.Share);
                var smooth = low * rows.Share + high * (1 - rows.Share);
                pixels[y * result.Width + x] = nearest + (smooth - nearest) * 0.5f;
            }
        }
        result.MarkChanged();
        return result;
    }

    public Texture Process(Texture texture) => SampleBicubic(texture, Size);

    /// <summary>Along one side: two smooth reads stand for the four pixels around a place.</summary>
    /// <param name="Share">How much the first one counts.</param>
    private readonly record struct Reads(float First, float Second, float Share)
    {
        // A curve that goes through all pixels (Catmull-Rom).
        public static Reads At(float place, float size)
        {
            var center = MathF.Floor(place - 0.5f) + 0.5f;
            var f = place - center;
            float f2 = f * f, f3 = f2 * f;
            float w0 = f2 - (f + f3) / 2, w1 = 1.5f * f3 - 2.5f * f2 + 1, w3 = (f3 - f2) / 2, w2 = 1 - w0 - w1 - w3;
            return new Reads((center - 1 + w1 / (w0 + w1)) / size, (center + 1 + w3 / (w2 + w3)) / size, w0 + w1);
        }
    }
}
