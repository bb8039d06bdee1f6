using System;
using System.Collections.Generic;
using NVorbis;

namespace Engine.Sound;

/// <summary>
/// Unpacks Ogg sounds. The tables that this takes are worked out from the beginning of the file, and fill a megabyte in thousands of
/// pieces. As nearly all files begin alike, an unpacker that has finished is used again for the next file.
/// </summary>
internal sealed class SoundUnpacker
{
    private const int MostIdle = 8;

    private static readonly List<SoundUnpacker> s_idle = [];

    private readonly byte[] _heads;
    private readonly OggPackets _packets = new();
    private readonly StreamDecoder _decoder;

    private SoundUnpacker(byte[] file, byte[] heads)
    {
        _heads = heads;
        _packets.Begin(file);
        _decoder = new StreamDecoder(_packets) { ClipSamples = true };
    }

    /// <summary>Throws an exception when this is no Ogg sound.</summary>
    public static SoundUnpacker For(byte[] file)
    {
        var heads = OggPackets.ReadHeads(file);
        if (TakeIdle(heads) is { } idle)
        {
            try
            {
                idle._packets.Begin(file);
                idle._decoder.SeekTo(0);
                return idle;
            }
            catch (InvalidOperationException)
            {
                // The sound is too short to look for its beginning.
            }
        }
        return new SoundUnpacker(file, heads);
    }

    /// <summary>Reads the next samples, for each channel in turn.</summary>
    /// <returns>How many were read; 0 at the end.</returns>
    public int Read(float[] into, int count) => _decoder.Read(into, 0, count);

    /// <summary>Lets the unpacker be used for another file.</summary>
    public void GiveBack()
    {
        // So that the file's memory can be freed.
        _packets.Begin([]);
        lock (s_idle)
        {
            if (s_idle.Count < MostIdle)
            {
                s_idle.Add(this);
            }
        }
    }

    private static SoundUnpacker? TakeIdle(byte[] heads)
    {
        lock (s_idle)
        {
            var found = s_idle.FindIndex(idle => idle._heads.AsSpan().SequenceEqual(heads));
            if (found < 0)
            {
                return null;
            }
            var idle = s_idle[found];
            s_idle.RemoveAt(found);
            return idle;
        }
    }
}
