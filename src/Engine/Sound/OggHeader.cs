using System;
using System.Buffers.Binary;
using System.IO;
using System.Text;

namespace Engine.Sound;

/// <summary>Tells the length of a packed sound and its artist without unpacking it.</summary>
internal static class OggHeader
{
    private const int PageHead = 27;

    /// <summary>Throws an <see cref="InvalidDataException"/> when this is no Ogg sound.</summary>
    public static (long Samples, int Channels, int Frequency, string Artist) Read(ReadOnlySpan<byte> file)
    {
        var samples = 0L;
        ReadOnlySpan<byte> sound = [], notes = [];
        // Each page says how many samples are over when it ends.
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
            else if (notes.IsEmpty)
            {
                notes = file[(PageHead + lengths.Length)..Math.Min(length, file.Length)];
            }
            samples = Math.Max(samples, BinaryPrimitives.ReadInt64LittleEndian(file[6..]));
            file = file[Math.Min(length, file.Length)..];
        }
        return sound.Length >= 16 && sound.StartsWith("\u0001vorbis"u8) && BinaryPrimitives.ReadInt32LittleEndian(sound[12..]) is > 0 and var frequency
            ? (samples, sound[11], frequency, FindArtist(notes))
            : throw new InvalidDataException("This is no Ogg sound.");
    }

    // After the name of the program that packed the sound come notes such as "ARTIST=KESTAN", each behind its length.
    private static string FindArtist(ReadOnlySpan<byte> notes)
    {
        if (!notes.StartsWith("\u0003vorbis"u8))
        {
            return "";
        }
        notes = notes["\u0003vorbis"u8.Length..];
        Take(ref notes);
        for (var left = TakeNumber(ref notes); left > 0 && !notes.IsEmpty; left--)
        {
            var note = Encoding.UTF8.GetString(Take(ref notes));
            if (note.StartsWith("ARTIST=", StringComparison.OrdinalIgnoreCase))
            {
                return note["ARTIST=".Length..];
            }
        }
        return "";
    }

    private static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> notes)
    {
        var length = (int)Math.Min(TakeNumber(ref notes), (uint)notes.Length);
        var taken = notes[..length];
        notes = notes[length..];
        return taken;
    }

    private static uint TakeNumber(ref ReadOnlySpan<byte> notes)
    {
        var number = BinaryPrimitives.TryReadUInt32LittleEndian(notes, out var found) ? found : 0;
        notes = notes[Math.Min(4, notes.Length)..];
        return number;
    }
}
