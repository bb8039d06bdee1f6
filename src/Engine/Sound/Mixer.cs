using System;
using System.Collections.Generic;
using System.Threading;
using Engine.Frame;
using Engine.Numbers;

namespace Engine.Sound;

/// <summary>
/// Mixes all sources into one stream. Its clock moves with the samples it mixes; without a sound device
/// each frame mixes exactly its own length, so that spoken lines end there too.
/// </summary>
public static class Mixer
{
    public const int Frequency = 48000;

    /// <summary>Samples of each channel in a block. Loudness and place of the sources change from block to block.</summary>
    private const int BlockLength = 512;

    private static readonly List<SoundSource> s_sources = [];

    // Sources that are too far away to be heard before a time of the clock. Until then they cost nothing.
    private static readonly PriorityQueue<SoundSource, long> s_resting = new();
    private static bool s_wasPaused;
    private static Vector3 s_ear;

    private static readonly float[] s_block = new float[BlockLength * 2];
    private static readonly float[] s_unheard = new float[BlockLength * 2];
    private static readonly float[] s_beside = new float[BlockLength * 2];
    private static readonly float[] s_frame = new float[BlockLength * 2];
    private static readonly SpeechRoom s_room = new();
    private static long s_clock;
    private static double s_owed;
    private static float s_gain = 1;

    /// <summary>Seconds mixed so far.</summary>
    public static double Clock => (double)Interlocked.Read(ref s_clock) / Frequency;

    /// <summary>Gets everything that is mixed, on the mixing thread: for recordings and meters.</summary>
    public static Action<ReadOnlyMemory<float>>? Heard { get; set; }

    /// <summary>The only sources that a recording hears, if set. The others play on in silence.</summary>
    internal static Predicate<SoundSource>? Soloists { get; set; }

    /// <summary>Whether speech is on the left and everything else on the right, so that they can be compared.</summary>
    internal static bool IsSpeechApart { get; set; }

    /// <summary>Whether a sound device calls <see cref="Mix"/> when it needs more sound. Otherwise each frame does.</summary>
    internal static bool IsPulled { get; set; }

    /// <summary>Whether there is a sound device or a recording. Otherwise nothing is unpacked or mixed, and only the time of all sounds goes on.</summary>
    internal static bool IsListenedTo => IsPulled || Heard is not null;

    /// <summary>To be held while the list of playing sounds changes.</summary>
    internal static Lock Gate { get; } = new();

    /// <summary>Starts the sound device, if there is one.</summary>
    internal static void Open() => IsPulled = Device.AudioOutput.Start(Frequency, Mix);

    /// <summary>Fills a stream, left and right in turn. The sound device calls this on its own thread.</summary>
    internal static void Mix(Span<float> into) => Mix(into, isHeard: true);

    private static void Mix(Span<float> into, bool isHeard)
    {
        while (into.Length > 0)
        {
            var part = into[..Math.Min(into.Length, BlockLength * 2)];
            part.Clear();
            lock (Gate)
            {
                Span<float> beside = s_beside.AsSpan(0, part.Length), unheard = s_unheard.AsSpan(0, part.Length);
                beside.Clear();
                var words = 0f;
                for (var i = s_sources.Count - 1; i >= 0; i--)
                {
                    var source = s_sources[i];
                    var heardIn = Soloists?.Invoke(source) == false ? unheard : source.IsSpeech ? part : beside;
                    if (!source.Mix(s_block, heardIn, s_clock, isHeard))
                    {
                        s_sources.RemoveAt(i);
                    }
                    words = source is { IsSpeech: true, IsHeard: true } ? MathF.Max(words, source.Loudness) : words;
                }
                if (isHeard)
                {
                    s_room.Make(words, beside);
                    Join(part, beside);
                }
                Interlocked.Add(ref s_clock, part.Length / 2);
            }
            if (isHeard)
            {
                Limit(part);
            }
            if (Heard is { } heard)
            {
                heard(part.ToArray());
            }
            into = into[part.Length..];
        }
    }

    /// <summary>The same as <see cref="Clock"/>, in samples.</summary>
    internal static long Now => Interlocked.Read(ref s_clock);

    internal static long ToSamples(double clock) => (long)Math.Round(clock * Frequency);

    internal static void Add(SoundSource source)
    {
        source.EndRest();
        var isNew = !s_sources.Contains(source);
        if (isNew || !source.IsHeard)
        {
            source.Place(SoundListener.Current);
            source.BeginAtOnce();
        }
        if (isNew)
        {
            s_sources.Add(source);
        }
    }

    internal static void Update()
    {
        lock (Gate)
        {
            // During a pause the time of sounds that nobody hears must stand still, too.
            var isPaused = GamePause.IsPaused || SoundListener.IsPaused;
            var listener = SoundListener.Current;
            var ear = IfAlive(listener)?.Transform.Position ?? default;
            WakeUp(isPaused != s_wasPaused || Vector3.Distance(ear, s_ear) > SoundSource.LongestStep ? long.MaxValue : Now);
            (s_wasPaused, s_ear) = (isPaused, ear);
            var kept = 0;
            for (var i = 0; i < s_sources.Count; i++)
            {
                var source = s_sources[i];
                source.Place(listener);
                if (!isPaused && source.TryRest(ear, out var until))
                {
                    s_resting.Enqueue(source, until);
                }
                else
                {
                    s_sources[kept++] = source;
                }
            }
            s_sources.RemoveRange(kept, s_sources.Count - kept);
        }
        if (IsPulled || (IsPulled = Device.AudioOutput.HasCome()))
        {
            return;
        }
        s_owed += (double)Engine.Clock.UnscaledDelta * Frequency;
        while (s_owed >= 0.5)
        {
            var count = (int)Math.Min(Math.Round(s_owed, MidpointRounding.AwayFromZero), BlockLength);
            Mix(s_frame.AsSpan(0, count * 2), IsListenedTo);
            s_owed -= count;
        }
    }

    internal static void Reset()
    {
        lock (Gate)
        {
            s_sources.Clear();
            s_resting.Clear();
            (s_wasPaused, s_ear) = (false, default);
            s_clock = 0;
            s_owed = 0;
            s_gain = 1;
            s_room.Reset();
            (Heard, Soloists, IsSpeechApart) = (null, null, false);
        }
        SoundListener.Reset();
    }

    /// <summary>Ends a source's rest, as it may be heard now, or has been asked what it plays.</summary>
    internal static void WakeUp(SoundSource source)
    {
        lock (Gate)
        {
            if (source.EndRest())
            {
                s_sources.Add(source);
            }
        }
    }

    internal static void WakeUpAll()
    {
        lock (Gate)
        {
            WakeUp(long.MaxValue);
        }
    }

    private static void WakeUp(long until)
    {
        while (s_resting.TryPeek(out var source, out var time) && time <= until)
        {
            s_resting.Dequeue();
            if (source.EndRest())
            {
                s_sources.Add(source);
            }
        }
    }

    private static void Join(Span<float> speech, Span<float> others)
    {
        for (var i = 0; i < speech.Length; i += 2)
        {
            (speech[i], speech[i + 1]) = IsSpeechApart
                ? ((speech[i] + speech[i + 1]) / 2, (others[i] + others[i + 1]) / 2)
                : (speech[i] + others[i], speech[i + 1] + others[i + 1]);
        }
    }

    // Makes everything softer together where it would be too loud for the speakers, and slowly louder again.
    private static void Limit(Span<float> block)
    {
        // A decibel below the loudest possible.
        const float loudest = 0.89f;
        var volume = SoundListener.MasterVolume;
        var peak = 0f;
        foreach (var sample in block)
        {
            peak = MathF.Max(peak, MathF.Abs(sample * volume));
        }
        var wanted = peak > loudest ? loudest / peak : 1;
        var start = MathF.Min(s_gain, wanted);
        // The loudness falls at once, and rises over about a second.
        var end = wanted < s_gain ? wanted : MathF.Min(wanted, s_gain + 0.01f);
        for (var i = 0; i < block.Length; i++)
        {
            block[i] *= volume * (start + (end - start) * i / block.Length);
        }
        s_gain = end;
    }
}
