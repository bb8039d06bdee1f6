using System;
using Engine.Assets;

namespace Engine.Frame;

/// <summary>
/// Collects garbage after short frames. Left to itself the runtime does it when a portion is full, which is mostly in the middle
/// of a long frame: in one that makes much.
/// </summary>
internal static class Garbage
{
    // Less isn't worth the interruption.
    private const int Portion = 400_000;

    private const double ShortMilliseconds = 2.5;

    // While a loading screen is all there is to see, frames are longer, and nobody steers.
    private const double ShortMillisecondsBehindCover = 10;

    private static int s_collections;
    private static long s_allocated;

    public static void CollectAfter(TimeSpan frame)
    {
        if (Loading.IsExact)
        {
            // Nobody watches.
            return;
        }
        if (GC.CollectionCount(0) == s_collections)
        {
            if (GC.GetTotalAllocatedBytes() - s_allocated < Portion || frame.TotalMilliseconds > (Loading.IsBesidePlay ? ShortMilliseconds : ShortMillisecondsBehindCover))
            {
                return;
            }
            // If it were to block, it would also wait for a collection of everything that goes on in the background.
            GC.Collect(0, GCCollectionMode.Forced, blocking: false);
        }
        (s_collections, s_allocated) = (GC.CollectionCount(0), GC.GetTotalAllocatedBytes());
    }
}
