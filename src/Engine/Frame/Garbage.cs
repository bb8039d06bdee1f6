using System;
using System.Diagnostics;
using System.Threading;
using Engine.Assets;

namespace Engine.Frame;

/// <summary>
/// Collects garbage after short frames. By itself the runtime does so when an amount of memory is used up, which mostly
/// happens in long frames. A collection takes longer the more memory has been used since the last one. So threads that read
/// files wait when much has been read, and loading leaves every other frame to the collection.
/// </summary>
internal static class Garbage
{
    // Less isn't worth the interruption.
    private const int Portion = 120_000;

    // More would take too long.
    private const int LargePortion = 300_000;

    private const double ShortMilliseconds = 2.5;

    // Garbage that is left over after this frame would be collected in the middle of one of the next frames.
    private const double ShortMillisecondsWithLargePortion = 3.5;

    // While a loading screen is all there is to see, frames are longer, and nobody steers.
    private const int PortionBehindCover = 250_000;
    private const double ShortMillisecondsBehindCover = 10;

    // A little longer than a frame. If no frame is short, loading must not be delayed much.
    private const int LongestPauseMilliseconds = 20;

    // The runtime's thread that clears everything in the background, while the game goes on, leaves after 20 s without work. When the
    // next one has to come first, the picture now and then stands still until all is done, for 100 ms. So it gets its work before.
    private const int SecondsBetweenAll = 12;
    private const int MostSecondsBetweenAll = 17;

    private static long s_lastOfAll;
    private static int s_collections;
    private static long s_allocated;
    private static long s_rested;
    private static int s_hurried;
    private static bool s_hasFrame;
    private static TimeSpan s_paused;

    private static long Made => GC.GetTotalAllocatedBytes() - Volatile.Read(ref s_allocated);

    /// <summary>
    /// Whether loading should leave the rest of this frame to the collection. Never true twice in a row, so that loading always
    /// gets on.
    /// </summary>
    public static bool TakeFrame(TimeSpan frame) => s_hasFrame = !s_hasFrame && IsDue(frame);

    /// <summary>How long the runtime has held up everything since the last frame.</summary>
    public static TimeSpan PauseInFrame => GC.GetTotalPauseDuration() - s_paused;

    public static void CollectAfter(TimeSpan frame)
    {
        // In tests nobody watches, so nobody minds a long frame.
        if (!Loading.IsExact)
        {
            CollectIfShort(frame);
        }
        s_paused = GC.GetTotalPauseDuration();
    }

    private static void CollectIfShort(TimeSpan frame)
    {
        var sinceAll = Stopwatch.GetElapsedTime(s_lastOfAll).TotalSeconds;
        if (sinceAll > MostSecondsBetweenAll || (sinceAll > SecondsBetweenAll && frame.TotalMilliseconds < ShortMilliseconds))
        {
            s_lastOfAll = Stopwatch.GetTimestamp();
            GC.Collect(2, GCCollectionMode.Forced, blocking: false);
            return;
        }
        if (GC.CollectionCount(0) == s_collections)
        {
            if (!IsDue(frame))
            {
                return;
            }
            // If it were to block, it would also wait for a collection of everything that goes on in the background.
            GC.Collect(0, GCCollectionMode.Forced, blocking: false);
        }
        s_collections = GC.CollectionCount(0);
        Volatile.Write(ref s_allocated, GC.GetTotalAllocatedBytes());
    }

    // Enough has come, and the frame was short enough for it.
    private static bool IsDue(TimeSpan frame)
    {
        var made = Made;
        return Loading.IsBesidePlay
            ? made >= Portion && frame.TotalMilliseconds <= (made < LargePortion ? ShortMilliseconds : ShortMillisecondsWithLargePortion)
            : made >= PortionBehindCover && frame.TotalMilliseconds <= ShortMillisecondsBehindCover;
    }

    /// <summary>For workers that have much to read while somebody plays: when much garbage has come, it waits a little for its collection.</summary>
    public static void WaitForRoom()
    {
        if (!Loading.IsSliced || !Thread.CurrentThread.IsThreadPoolThread || GC.GetTotalAllocatedBytes() - Volatile.Read(ref s_rested) < LargePortion)
        {
            return;
        }
        for (var i = 0; i < LongestPauseMilliseconds && Made > LargePortion && Volatile.Read(ref s_hurried) == 0; i++)
        {
            Thread.Sleep(1);
        }
        Volatile.Write(ref s_rested, GC.GetTotalAllocatedBytes());
    }

    /// <summary>The main thread waits for files: until this is taken back, no worker pauses.</summary>
    public static void Hurry(bool isOver = false) => Interlocked.Add(ref s_hurried, isOver ? -1 : 1);
}
