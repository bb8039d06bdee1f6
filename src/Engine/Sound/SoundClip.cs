using System;
using System.Buffers;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>
/// Recorded sound. It is unpacked once, so that playing it makes no garbage, and in the background, far faster than it is
/// heard. That begins when somebody wants to hear it, and goes no further than a little ahead of that: most of what a place
/// brings never sounds, and of its music only as much as the pup stays. Only the beginning of long ones is ready before.
/// </summary>
public sealed class SoundClip : EngineObject, ILargeAsset
{
    /// <summary>In seconds; music is longer.</summary>
    private const float LongLength = 12;

    private const int RestMilliseconds = 100;

    /// <summary>How many samples are unpacked at a time.</summary>
    private const int PartLength = 1 << 14;

    /// <summary>What of a long one is there at once, in seconds.</summary>
    private const float BeginningLength = 1;

    /// <summary>How far it is unpacked ahead of what is heard, in seconds.</summary>
    private const float AheadLength = 8;

    /// <summary>How much is handed out at a time, in seconds: whoever hears it says so often enough for the rest to come in time.</summary>
    private const float HandLength = 2;

    // Of all channels together.
    private readonly int _count;
    private Memory<short> _samples;
    private int _ready;
    private int _wanted;
    private int _isUnpacking;

    // Who unpacks holds the lock. There is no file any more when all is unpacked.
    private readonly Lock _unpacking = new();
    private AssetFile? _file;
    private SoundUnpacker? _unpacker;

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

    private bool IsFarAhead => Volatile.Read(ref _ready) >= Math.Min(Volatile.Read(ref _wanted) + CountOf(AheadLength), _count);

    /// <summary>Takes an Ogg file, whose sound comes while the game goes on; throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static SoundClip FromOgg(string name, byte[] file) => FromOgg(name, new AssetFile(name, name, file));

    /// <summary>The same for a file that is read again when somebody hears it.</summary>
    internal static SoundClip FromOgg(string name, AssetFile file)
    {
        var (samples, channels, frequency, artist) = file.Lend(static bytes => OggHeader.Read(bytes));
        if (channels is < 1 or > 2 || samples > Array.MaxLength / channels)
        {
            throw new InvalidDataException("Only one or two channels can be played.");
        }
        var clip = new SoundClip(name, (int)samples, channels, frequency) { Artist = artist, _file = file };
        if (clip.IsLong && Mixer.IsListenedTo)
        {
            Task.Run(clip.UnpackBeginning);
        }
        return clip;
    }

    /// <summary>Whether so many are there already, or all. Who asks wants to hear them, so they come, and some more.</summary>
    internal bool Has(int count)
    {
        if (count > Volatile.Read(ref _wanted))
        {
            Volatile.Write(ref _wanted, count);
        }
        if (!IsFarAhead && Interlocked.Exchange(ref _isUnpacking, 1) == 0)
        {
            Task.Run(UnpackRest);
        }
        return Volatile.Read(ref _ready) >= Math.Min(count, _count);
    }

    /// <summary>The samples that are there, the channels in turn: at least so many, unless the clip has fewer.</summary>
    internal ReadOnlyMemory<short> WaitFor(int count)
    {
        // Others may be busy for long.
        while (!Has(count) && UnpackPart())
        {
        }
        return _samples[..(int)Math.Min(Volatile.Read(ref _ready), count + CountOf(HandLength))];
    }

    private long CountOf(float seconds) => (long)(seconds * Frequency) * Channels;

    private void UnpackBeginning()
    {
        while (_ready < CountOf(BeginningLength) && UnpackPart())
        {
        }
    }

    // Unpacking makes much garbage, and the game stands still while that is cleared away. There is time: each part is heard for
    // longer than the rest after it takes.
    private async Task UnpackRest()
    {
        while (!IsFarAhead && UnpackPart())
        {
            await Task.Delay(RestMilliseconds).ConfigureAwait(false);
        }
        Volatile.Write(ref _isUnpacking, 0);
    }

    /// <summary>False when that was the last one.</summary>
    private bool UnpackPart()
    {
        lock (_unpacking)
        {
            if (_file is null)
            {
                return false;
            }
            try
            {
                if (_unpacker is null)
                {
                    Prepare();
                    _unpacker = SoundUnpacker.For(_file.Bytes);
                }
                var part = ArrayPool<float>.Shared.Rent(PartLength);
                var count = _unpacker.Read(part, PartLength);
                Add(part.AsSpan(0, count));
                ArrayPool<float>.Shared.Return(part);
                if (count > 0 && _ready < _count)
                {
                    return true;
                }
                _unpacker.GiveBack();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, this);
            }
            (_unpacker, _file) = (null, null);
            // Where a file breaks off, the rest is silent.
            _samples.Span[_ready..].Clear();
            Volatile.Write(ref _ready, _samples.Length);
            return false;
        }
    }

    // Nobody hears what is not unpacked, so it isn't cleared.
    private void Prepare() => _samples = IsLong ? new SampleRoom(_count).Memory : GC.AllocateUninitializedArray<short>(_count);

    private void Add(ReadOnlySpan<float> samples)
    {
        var into = _samples.Span[_ready..];
        var count = Math.Min(samples.Length, into.Length);
        for (var i = 0; i < count; i++)
        {
            into[i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        }
        Volatile.Write(ref _ready, _ready + count);
    }
}
