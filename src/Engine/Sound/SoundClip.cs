using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine.Objects;
using NVorbis;

namespace Engine.Sound;

/// <summary>
/// Recorded sound. It is unpacked once, so that playing it makes no garbage, and in the background, far faster than it is
/// heard.
/// </summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>In seconds; music is longer.</summary>
    private const float LongLength = 12;

    private const int RestMilliseconds = 10;

    // Where readers wait for more samples.
    private readonly object _gate = new();

    // Of all channels together.
    private readonly int _count;
    private short[] _samples = [];
    private int _ready;

    // So many somebody has asked for.
    private int _wanted;
    private string _artist = "";

    /// <param name="samples">From -1 to 1, the channels in turn.</param>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels = 1, int frequency = Mixer.Frequency)
        : this(name, samples.Length / channels, channels, frequency)
    {
        Prepare();
        Add(samples);
    }

    private SoundClip(string name, int samples, int channels, int frequency)
    {
        (Name, Samples, Channels, Frequency) = (name, samples, channels, frequency);
        _count = samples * channels;
    }

    public string Name { get; }

    /// <summary>Who is heard, as the file says; mostly empty.</summary>
    public string Artist
    {
        get
        {
            // It stands in the file, before the sound.
            WaitFor(1);
            return _artist;
        }
    }

    /// <summary>In seconds; known as soon as the clip is there.</summary>
    public float Length => (float)Samples / Frequency;

    /// <summary>Of one channel.</summary>
    public int Samples { get; }

    public int Channels { get; }
    public int Frequency { get; }

    /// <summary>Takes an Ogg file, whose sound comes while the game goes on; throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static SoundClip FromOgg(string name, byte[] file)
    {
        var (samples, channels, frequency) = OggHeader.Read(file);
        if (channels is < 1 or > 2 || samples > Array.MaxLength / channels)
        {
            throw new InvalidDataException("Only one or two channels can be played.");
        }
        var clip = new SoundClip(name, (int)samples, channels, frequency);
        // Long ones in a thread of their own: they would hold up all the others.
        var options = clip.Length > LongLength ? TaskCreationOptions.LongRunning : TaskCreationOptions.None;
        Task.Factory.StartNew(() => clip.Unpack(file), CancellationToken.None, options, TaskScheduler.Default);
        return clip;
    }

    /// <summary>Whether so many are there already, or all.</summary>
    internal bool Has(int count)
    {
        count = Math.Min(count, _count);
        if (Volatile.Read(ref _ready) >= count)
        {
            return true;
        }
        Volatile.Write(ref _wanted, count);
        return false;
    }

    /// <summary>The samples that are there, the channels in turn: at least so many, unless the clip has fewer.</summary>
    internal ReadOnlyMemory<short> WaitFor(int count)
    {
        lock (_gate)
        {
            while (!Has(count))
            {
                Monitor.PulseAll(_gate);
                Monitor.Wait(_gate);
            }
            return _samples.AsMemory(0, _ready);
        }
    }

    private void Unpack(byte[] file)
    {
        Prepare();
        try
        {
            using var packed = new VorbisReader(new MemoryStream(file));
            _artist = packed.Tags.Artist;
            var part = new float[1 << 14];
            while (packed.ReadSamples(part, 0, part.Length) is > 0 and var count)
            {
                Add(part.AsSpan(0, count));
                Rest();
            }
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

    // Room for music is large, and whoever asks for it waits for the garbage collector. Nobody hears what is not unpacked.
    private void Prepare() => _samples = GC.AllocateUninitializedArray<short>(_count);

    // Unpacking makes much garbage, and the game stands still while that is cleared away. Music is heard for minutes, so there
    // is time, unless somebody wants to hear its end.
    private void Rest()
    {
        lock (_gate)
        {
            if (_ready > LongLength * Frequency * Channels && _ready >= _wanted && !Assets.Loading.IsExact)
            {
                Monitor.Wait(_gate, RestMilliseconds);
            }
        }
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
        lock (_gate)
        {
            _ready = ready;
            Monitor.PulseAll(_gate);
        }
    }
}
