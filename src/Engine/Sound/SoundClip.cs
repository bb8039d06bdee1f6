using System;
using System.IO;
using Engine.Objects;
using Engine.Sound.Vorbis;

namespace Engine.Sound;

/// <summary>Recorded sound. Short ones are unpacked once; long ones are read from their packed form while they play.</summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Above this many seconds a clip is not worth the memory of being unpacked.</summary>
    private const float LongestUnpacked = 12;

    private readonly short[]? _samples;
    private readonly VorbisFile? _packed;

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

    private SoundClip(string name, VorbisFile packed)
        : this(name, packed.Samples, packed.Channels, packed.Frequency)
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
            var packed = new VorbisFile(file);
            if (packed.Channels > 2)
            {
                throw new InvalidDataException("Only one or two channels can be played.");
            }
            if (packed.Samples > LongestUnpacked * packed.Frequency)
            {
                return new SoundClip(name, packed);
            }
            var samples = new float[packed.Samples * packed.Channels];
            var count = 0;
            for (var reader = new VorbisReader(packed); reader.Read() is { Count: > 0 } next; count += next.Count)
            {
                next.CopyTo(samples, count);
            }
            return new SoundClip(name, samples.AsSpan(0, count), packed.Channels, packed.Frequency);
        }
        catch (Exception exception) when (exception is not InvalidDataException and not OutOfMemoryException)
        {
            throw new InvalidDataException("This is no Ogg sound.", exception);
        }
    }

    internal ClipReader Open() => _samples is not null ? new UnpackedReader(this, _samples) : new PackedReader(this, _packed!);
}
