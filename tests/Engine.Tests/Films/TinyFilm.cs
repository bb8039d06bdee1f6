// The tests of the floors above compile this file too.
#nullable enable
using System.IO;
using System.Linq;
using Engine.Films;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>A film of small plain pictures, red at first and ever more blue, which can be heard in several languages.</summary>
internal static class TinyFilm
{
    public const int PicturesPerSecond = 10;

    /// <param name="sounds">The bytes of an Ogg file for each language.</param>
    public static byte[] Make(double seconds = 1, params (string Language, byte[] Ogg)[] sounds)
    {
        var pictures = new FilmTrack { Codec = FilmTrack.Pictures, Width = 32, Height = 16, BlockLength = 1.0 / PicturesPerSecond };
        var heard = sounds.Select(static sound =>
        {
            var (track, packets) = VorbisTrack.Split(sound.Ogg);
            track.Language = sound.Language;
            return (Track: track, Packets: packets);
        }).ToArray();
        var file = new MemoryStream();
        using (var writer = new FilmWriter(file, [pictures, .. heard.Select(static sound => sound.Track)]))
        {
            var count = (int)(seconds * PicturesPerSecond);
            for (var i = 0; i < count; i++)
            {
                writer.Add(pictures, (double)i / PicturesPerSecond, Paint((byte)(255 * i / count)));
                foreach (var (track, packets) in heard)
                {
                    foreach (var (time, packet) in packets.Where(packet => (int)(packet.Time * PicturesPerSecond) == i))
                    {
                        writer.Add(track, time, packet);
                    }
                }
            }
        }
        return file.ToArray();
    }

    private static byte[] Paint(byte blue)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(32, 16, SKColorType.Rgba8888, SKAlphaType.Opaque));
        bitmap.Erase(new SKColor((byte)(255 - blue), 0, blue));
        // The lower half is dark, so that a picture upside down is noticed.
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.DrawRect(0, 8, 32, 8, new SKPaint { Color = SKColors.Black });
        }
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, 95);
        return data.ToArray();
    }
}
