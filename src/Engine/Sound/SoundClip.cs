using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine.Objects;
using NVorbis;

namespace Engine.Sound;

/// <summary>
/// Recorded sound. It is unpacked once, so that playing it makes no garbage; long ones are unpacked in the
/// background, far faster than they are heard.
/// </summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Nobody should wait until more seconds than these are unpacked.</summary>
    private const float LongestWait = 12;

    // Also the gate at which readers wait for more of them.
    private readonly short[] _samples;
    private int _ready;

    /// <param name="samples">From -1 to 1, the channels in turn.</param>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels = 1, int frequency = Mixer.Frequency)
        : this(name, samples.Length / channels, channels, frequency)
        => Add(samples);

    private SoundClip(string name, int samples, int channels, int frequency)
    {
        (Name, Samples, Channels, Frequency) = (name, samples, channels, frequency);
        // Music is long, and nobody hears what is not unpacked.
        _samples = GC.AllocateUninitializedArray<short>(samples * channels);
    }

    public string Name { get; }

    /// <summary>Who is heard, as the file says; mostly empty.</summary>
    public string Artist { get; private init; } = "";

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
            var packed = new VorbisReader(new MemoryStream(file));
            if (packed.Channels is < 1 or > 2 || packed.TotalSamples > Array.MaxLength / packed.Channels)
            {
                throw new InvalidDataException("Only one or two channels can be played.");
            }
            var clip = new SoundClip(name, (int)packed.TotalSamples, packed.Channels, packed.SampleRate) { Artist = packed.Tags.Artist };
            if (clip.Length <= LongestWait)
            {
                clip.Unpack(packed);
            }
            else
            {
                // In a thread of its own: whoever reads the file may be one of few workers, and the others are busy.
                Task.Factory.StartNew(() => clip.UnpackInBackground(packed), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
            }
            return clip;
        }
        catch (Exception exception) when (exception is not InvalidDataException and not OutOfMemoryException)
        {
            throw new InvalidDataException("This is no Ogg sound.", exception);
        }
    }

    /// <summary>Whether so many are there already, or all.</summary>
    internal bool Has(int count) => Volatile.Read(ref _ready) >= Math.Min(count, _samples.Length);

    /// <summary>The samples that are there, the channels in turn: at least so many, unless the clip has fewer.</summary>
    internal ReadOnlyMemory<short> WaitFor(int count)
    {
        lock (_samples)
        {
            while (_ready < Math.Min(count, _samples.Length))
            {
                Monitor.Wait(_samples);
            }
            return _samples.AsMemory(0, _ready);
        }
    }

    private void UnpackInBackground(VorbisReader packed)
    {
        try
        {
            Unpack(packed);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
        finally
        {
            PublishAll();
        }
    }

    private void Unpack(VorbisReader packed)
    {
        using (packed)
        {
            var part = new float[1 << 14];
            while (packed.ReadSamples(part, 0, part.Length) is > 0 and var count)
            {
                Add(part.AsSpan(0, count));
            }
        }
        PublishAll();
    }

    // Where a file breaks off, the rest is silent.
    private void PublishAll()
    {
        _samples.AsSpan(_ready).Clear();
        Publish(_samples.Length);
    }

    private void Add(ReadOnlySpan<float> samples)
    {
        var into = _samples.AsSpan(_ready);
        var count = Math.Min(samples.Length, into.Length);
        for (var i = 0; i < count; i++)
        {
            into[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        }
        Publish(_ready + count);
    }

    private void Publish(int ready)
    {
        lock (_samples)
        {
            _ready = ready;
            Monitor.PulseAll(_samples);
        }
    }
}
