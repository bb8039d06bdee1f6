using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool.Sounds;
using Engine.Films;
using SkiaSharp;

namespace ContentTool.Films;

/// <summary>
/// Makes a small film of large recordings: pictures of its own size, and the sound of each language packed. The languages share the
/// pictures of the first.
/// </summary>
internal sealed class FilmPacker(int width, int height, int quality)
{
    private const double SoundQuality = 3;

    /// <param name="recordings">The files of each language, in their order.</param>
    public void Pack(IReadOnlyList<(string Language, string[] Files)> recordings, string path)
    {
        var pictures = ReadPictures(recordings[0].Files);
        var sounds = recordings.Select(recording =>
        {
            var (track, packets) = VorbisTrack.Split(PackSound(recording.Files, pictures.Sum(static picture => picture.Length)));
            track.Language = recording.Language;
            return (Track: track, Packets: packets);
        }).ToArray();
        var seen = new FilmTrack { Codec = FilmTrack.Pictures, Width = width, Height = height, BlockLength = pictures[0].Length };
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var film = new FilmWriter(File.Create(path), [seen, .. sounds.Select(static sound => sound.Track)]);
        var blocks = sounds.SelectMany(static sound => sound.Packets.Select(packet => (packet.Time, sound.Track, packet.Packet))).ToList();
        var at = 0.0;
        foreach (var (packed, length) in pictures)
        {
            blocks.Add((at, seen, packed));
            at += length;
        }
        foreach (var (time, track, block) in blocks.OrderBy(static block => block.Time))
        {
            film.Add(track, time, block);
        }
    }

    private List<(byte[] Packed, double Length)> ReadPictures(string[] files)
    {
        var all = new List<(byte[], double)>();
        foreach (var path in files)
        {
            using var file = File.OpenRead(path);
            var track = FilmFile.Read(file).Pictures ?? throw new IOException($"{path} has no pictures.");
            all.AddRange(track.Blocks.Select(block => (Shrink(Read(file, block)), track.BlockLength)));
        }
        return all;
    }

    private byte[] Shrink(byte[] picture)
    {
        using var large = SKBitmap.Decode(picture) ?? throw new IOException("A picture of the recording is damaged.");
        using var small = large.Resize(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), new SKSamplingOptions(SKCubicResampler.Mitchell));
        using var pixels = small!.PeekPixels();
        // Eyes hardly see that colours are coarser than light.
        using var packed = pixels.Encode(new SKJpegEncoderOptions(quality, SKJpegEncoderDownsample.Downsample420, SKJpegEncoderAlphaOption.Ignore));
        return packed!.ToArray();
    }

    // The sound is cut or lengthened to the pictures, as a language may take more or less time.
    private static byte[] PackSound(string[] files, double length)
    {
        var tape = new Tape();
        foreach (var path in files)
        {
            using var file = File.OpenRead(path);
            var track = FilmFile.Read(file).Sounds.Single();
            var samples = track.Blocks.SelectMany(block => Read(file, block).Chunk(2).Select(static pair => BitConverter.ToInt16(pair) / (float)short.MaxValue)).ToArray();
            var at = (double)tape.Length / Tape.Rate;
            tape.Add([.. samples.Where(static (_, i) => i % 2 == 0)], at, 1 / MathF.Sqrt(2), -1);
            tape.Add([.. samples.Where(static (_, i) => i % 2 == 1)], at, 1 / MathF.Sqrt(2), 1);
        }
        tape.SetLength((int)Math.Round(length * Tape.Rate));
        var packed = Path.GetTempFileName();
        try
        {
            OggFile.Write(packed, tape, isStereo: true, SoundQuality, "film");
            return File.ReadAllBytes(packed);
        }
        finally
        {
            File.Delete(packed);
        }
    }

    private static byte[] Read(FileStream file, FilmBlock block)
    {
        var bytes = new byte[block.Size];
        file.Position = block.At;
        file.ReadExactly(bytes);
        return bytes;
    }
}
