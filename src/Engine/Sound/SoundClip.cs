using System;
using System.IO;
using Engine.Objects;
using NVorbis;

namespace Engine.Sound;

/// <summary>Recorded sound. Short ones are unpacked once; long ones are read from their packed form while they play.</summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Above this many seconds a clip is not worth the memory of being unpacked.</summary>
    private const float LongestUnpacked = 12;

    private readonly short[]? _samples;
    private readonly byte[]? _packed;

    /// <param name="samples">From -1 to 1, the channels in turn.</param>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels = 1, int frequency = Mixer.Frequency)
        : this(name, samples.Length / channels, channels, frequency)
    {
        _samples = new short[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            _samples[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        }
    }

    private SoundClip(string name, byte[] packed, VorbisReader reader)
        : this(name, (int)reader.TotalSamples, reader.Channels, reader.SampleRate)
        => _packed = packed;

    private SoundClip(string name, int samples, int channels, int frequency)
        => (Name, Samples, Channels, Frequency) = (name, samples, channels, frequency);

    public string Name { get; }

    /// <summary>In seconds; known as soon as the clip is there.</summary>
    public float Length => (float)Samples / Frequency;

    /// <summary>Of one channel.</summary>
    public int Samples { get; }

    public int Channels { get; }
    public int Frequency { get; }

    /// <summary>Reads an Ogg file; throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static SoundClip FromOgg(string name, byte[] file)
    {
        try
        {
            using var reader = new VorbisReader(new MemoryStream(file));
            if (reader.Channels is < 1 or > 2 || reader.TotalSamples > int.MaxValue)
            {
                throw new InvalidDataException("Only one or two channels can be played.");
            }
            if (reader.TotalTime.TotalSeconds > LongestUnpacked)
            {
                return new SoundClip(name, file, reader);
            }
            var samples = new float[reader.TotalSamples * reader.Channels];
            var count = 0;
            while (count < samples.Length && reader.ReadSamples(samples, count, samples.Length - count) is var read and > 0)
            {
                count += read;
            }
            return new SoundClip(name, samples.AsSpan(0, count), reader.Channels, reader.SampleRate);
        }
        catch (Exception exception) when (exception is not InvalidDataException and not OutOfMemoryException)
        {
            throw new InvalidDataException("This is no Ogg sound.", exception);
        }
    }

    internal ClipReader Open() => _samples is not null ? new UnpackedReader(this, _samples) : new PackedReader(this, _packed!);
}
