using System;
using System.IO;
using Engine.Drawing;
using SkiaSharp;

namespace Engine.Driver;

/// <summary>Small pictures taken while the game is played, all on one sheet, so that a whole game is seen at a glance.</summary>
internal sealed class PictureSheet(string path, float every) : IDisposable
{
    private const int Columns = 6;
    private const int Width = 256;

    private SKBitmap? _sheet;
    private int _count;
    private float _time;

    /// <summary>Tells it that a frame has passed.</summary>
    public void Pass(float time)
    {
        if ((_time += time) >= every)
        {
            _time -= every;
            Take();
        }
    }

    public void Dispose() => _sheet?.Dispose();

    // The file is whole after each of them, however the game ends.
    private void Take()
    {
        if (Picture.Capture() is not { } picture)
        {
            return;
        }
        using var whole = PictureFile.ToBitmap(picture, isSolid: true);
        var height = Width * whole.Height / whole.Width;
        var (row, column) = Math.DivRem(_count++, Columns);
        if (_sheet is null || _sheet.Height < (row + 1) * height)
        {
            var longer = new SKBitmap(new SKImageInfo(Columns * Width, (row + 1) * height, SKColorType.Rgba8888, SKAlphaType.Opaque));
            longer.Erase(SKColors.White);
            using var old = _sheet;
            using var copier = new SKCanvas(longer);
            if (old is not null)
            {
                using var before = SKImage.FromBitmap(old);
                copier.DrawImage(before, 0, 0, SKSamplingOptions.Default);
            }
            _sheet = longer;
        }
        using var canvas = new SKCanvas(_sheet);
        using var image = SKImage.FromBitmap(whole);
        canvas.DrawImage(image, SKRect.Create(column * Width, row * height, Width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.Flush();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var data = _sheet.Encode(SKEncodedImageFormat.Jpeg, quality: 80);
        File.WriteAllBytes(path, data.ToArray());
    }
}
