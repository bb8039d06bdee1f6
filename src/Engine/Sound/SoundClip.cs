using System;
using System.Buffers;
using System.IO;
using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>
/// Recorded sound. It is unpacked once, so that playing it makes no garbage, in the background and far faster than it is heard. That
/// begins when the clip is played, and stays only a little ahead: most sounds of a place are never heard, and its music only for as
/// long as the pup stays. Of long clips, the beginning is unpacked at once.
/// </summary>
public sealed class SoundClip : EngineObject, ILargeAsset
{
    /// <summary>In seconds: clips that are longer, mostly music, are unpacked in parts.</summary>
    private const float LongLength = 12;

    private const int RestMilliseconds = 100;

    /// <summary>How many samples are unpacked at a time.</summary>
    private const int PartLength = 1 << 14;

    /// <summary>How much of a long clip is unpacked at once, in seconds.</summary>
    private const float BeginningLength = 1;

    /// <summary>How far a clip is unpacked ahead of what is heard, in seconds.</summary>
    private const float AheadLength = 8;

    /// <summary>How much is read at a time, in seconds: little enough for the next part to be ready in time.</summary>
    private const float HandLength = 2;

    // All clips that have memory for their samples, which developers can watch.
    private static readonly ConditionalWeakTable<SoundClip, object?> s_prepared = [];

    // The samples of all channels together.
    private readonly int _count;
    private Memory<short> _samples;
    private int _ready;
    private int _wanted;
    private int _isUnpacking;

    // Held while a part is unpacked. The file is null when everything is.
    private readonly Lock _unpacking = new();
    private AssetFile? _file;
    private SoundUnpacker? _unpacker;

    /// <param name="samples">From -1 to 1, for each channel in turn.</param>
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

    /// <summary>The artist that the file names, who is the speaker of a line; mostly empty.</summary>
    public string Artist { get; private init; } = "";

    /// <summary>In seconds; known before anything is unpacked.</summary>
    public float Length => (float)Samples / Frequency;

    /// <summary>The samples of one channel.</summary>
    public int Samples { get; }

    public int Channels { get; }
    public int Frequency { get; }

    private bool IsLong => Length > LongLength;

    private bool IsFarAhead => Volatile.Read(ref _ready) >= Math.Min(Volatile.Read(ref _wanted) + CountOf(AheadLength), _count);

    /// <summary>The bytes that unpacked samples take, and those that are reserved with them for the rest of their clips. Counted when asked.</summary>
    public static (long Used, long Reserved) MeasureMemory()
    {
        var (used, reserved) = (0L, 0L);
        foreach (var (clip, _) in s_prepared)
        {
            (used, reserved) = (used + Volatile.Read(ref clip._ready) * (long)sizeof(short), reserved + clip._count * (long)sizeof(short));
        }
        return (used, reserved);
    }

    /// <summary>Makes a clip of an Ogg file, which is unpacked while the game goes on. Throws an <see cref="InvalidDataException"/> for anything else.</summary>
    public static SoundClip FromOgg(string name, byte[] file) => FromOgg(name, new AssetFile(name, name, file));

    /// <summary>The same for a file that is only read when the clip is played.</summary>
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

    /// <summary>Whether so many samples are unpacked. If not, they will be soon, with some more.</summary>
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

    /// <summary>Waits for so many samples, or all if the clip has fewer; for each channel in turn.</summary>
    internal ReadOnlyMemory<short> WaitFor(int count)
    {
        // The background may be busy for long, so this thread unpacks, too.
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

    // Unpacking makes much garbage, for which the game stands still, so there is a rest after each part. A part is heard for longer than
    // its rest takes.
    private async Task UnpackRest()
    {
        while (!IsFarAhead && UnpackPart())
        {
            await Task.Delay(RestMilliseconds).ConfigureAwait(false);
        }
        Volatile.Write(ref _isUnpacking, 0);
    }

    /// <returns>False when that was the last part.</returns>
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
            // If the file is broken off, the rest is silent.
            _samples.Span[_ready..].Clear();
            Volatile.Write(ref _ready, _samples.Length);
            return false;
        }
    }

    // The memory needn't be cleared, as nothing reads samples that aren't unpacked.
    private void Prepare()
    {
        _samples = IsLong ? new SampleRoom(_count).Memory : GC.AllocateUninitializedArray<short>(_count);
        s_prepared.Add(this, null);
    }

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
