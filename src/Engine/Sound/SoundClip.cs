using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine.Objects;
using NVorbis;

namespace Engine.Sound;

/// <summary>
/// Recorded sound. It is unpacked once, so that playing it makes no garbage, and in the background, far faster than it is
/// heard: short ones one after another before anybody asks, of long ones only the beginning until they are heard.
/// </summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>In seconds; music is longer.</summary>
    private const float LongLength = 12;

    private const int RestMilliseconds = 30;

    /// <summary>What of a long one is there at once, in seconds.</summary>
    private const float BeginningLength = 1;

    private static readonly TaskScheduler s_oneByOne = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default).ExclusiveScheduler;

    // Where readers wait for more samples.
    private readonly object _gate = new();

    // Of all channels together.
    private readonly int _count;
    private Memory<short> _samples;
    private int _ready;

    // So many somebody has asked for.
    private int _wanted;
    private int _isHeard;

    // Who unpacks holds the lock. There is no file any more when all is unpacked.
    private readonly Lock _unpacking = new();
    private byte[]? _file;
    private VorbisReader? _packed;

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
    public string Artist { get; private init; } = "";

    /// <summary>In seconds; known as soon as the clip is there.</summary>
    public float Length => (float)Samples / Frequency;

    /// <summary>Of one channel.</summary>
    public int Samples { get; }

    public int Channels { get; }
    public int Frequency { get; }

    private bool IsLong => Length > LongLength;

    /// <summary>Takes an Ogg file, whose sound comes while the game goes on; throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static SoundClip FromOgg(string name, byte[] file)
    {
        var (samples, channels, frequency, artist) = OggHeader.Read(file);
        if (channels is < 1 or > 2 || samples > Array.MaxLength / channels)
        {
            throw new InvalidDataException("Only one or two channels can be played.");
        }
        var clip = new SoundClip(name, (int)samples, channels, frequency) { Artist = artist, _file = file };
        Task.Factory.StartNew(clip.Unpack, CancellationToken.None, TaskCreationOptions.None, clip.IsLong ? TaskScheduler.Default : s_oneByOne);
        return clip;
    }

    /// <summary>Whether so many are there already, or all.</summary>
    internal bool Has(int count)
    {
        count = Math.Min(count, _count);
        var ready = Volatile.Read(ref _ready);
        if (ready < _count && Interlocked.Exchange(ref _isHeard, 1) == 0)
        {
            // In a thread of its own: those who read files may keep all others busy.
            Task.Factory.StartNew(Unpack, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        }
        if (ready >= count)
        {
            return true;
        }
        lock (_gate)
        {
            _wanted = count;
            Monitor.PulseAll(_gate);
        }
        return false;
    }

    /// <summary>The samples that are there, the channels in turn: at least so many, unless the clip has fewer.</summary>
    internal ReadOnlyMemory<short> WaitFor(int count)
    {
        lock (_gate)
        {
            while (!Has(count))
            {
                Monitor.Wait(_gate);
            }
            return _samples[.._ready];
        }
    }

    private void Unpack()
    {
        lock (_unpacking)
        {
            if (_file is null)
            {
                return;
            }
            try
            {
                if (_packed is null)
                {
                    Prepare();
                    _packed = new VorbisReader(new MemoryStream(_file));
                }
                var part = new float[1 << 14];
                while (_packed.ReadSamples(part, 0, part.Length) is > 0 and var count)
                {
                    Add(part.AsSpan(0, count));
                    if (IsLong && Volatile.Read(ref _isHeard) == 0 && _ready >= BeginningLength * Frequency * Channels)
                    {
                        return;
                    }
                    Rest();
                }
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, this);
            }
            _packed?.Dispose();
            (_packed, _file) = (null, null);
            PublishAll();
        }
    }

    // Nobody hears what is not unpacked, so it isn't cleared.
    private void Prepare() => _samples = IsLong ? new SampleRoom(_count).Memory : GC.AllocateUninitializedArray<short>(_count);

    // Unpacking makes much garbage, and the game stands still while that is cleared away. There is time as long as nobody wants
    // to hear it, and while its beginning is heard.
    private void Rest()
    {
        lock (_gate)
        {
            if (_ready >= _wanted && (_isHeard == 0 || _ready > LongLength * Frequency * Channels) && !Assets.Loading.IsExact)
            {
                Monitor.Wait(_gate, RestMilliseconds);
            }
        }
    }

    // Where a file breaks off, the rest is silent.
    private void PublishAll()
    {
        _samples.Span[_ready..].Clear();
        Publish(_samples.Length);
    }

    private void Add(ReadOnlySpan<float> samples)
    {
        var into = _samples.Span[_ready..];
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
