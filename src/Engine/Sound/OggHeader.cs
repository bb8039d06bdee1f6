using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine.Sound;

/// <summary>Tells how long a packed sound is, without unpacking any of it.</summary>
internal static class OggHeader
{
    private const int PageHead = 27;

    /// <summary>Throws an <see cref="InvalidDataException"/> when this is no Ogg sound.</summary>
    public static (long Samples, int Channels, int Frequency) Read(ReadOnlySpan<byte> file)
    {
        var samples = 0L;
        var sound = ReadOnlySpan<byte>.Empty;
        // Each page tells how many samples are over when it ends.
        while (file.Length > PageHead && file.StartsWith("OggS"u8))
        {
            var lengths = file.Slice(PageHead, Math.Min(file[PageHead - 1], file.Length - PageHead));
            var length = PageHead + lengths.Length;
            foreach (var part in lengths)
            {
                length += part;
            }
            if (sound.IsEmpty)
            {
                sound = file[(PageHead + lengths.Length)..];
            }
            samples = Math.Max(samples, BinaryPrimitives.ReadInt64LittleEndian(file[6..]));
            file = file[Math.Min(length, file.Length)..];
        }
        return sound.Length >= 16 && sound.StartsWith("\u0001vorbis"u8)
            ? (samples, sound[11], BinaryPrimitives.ReadInt32LittleEndian(sound[12..]))
            : throw new InvalidDataException("This is no Ogg sound.");
    }
}
