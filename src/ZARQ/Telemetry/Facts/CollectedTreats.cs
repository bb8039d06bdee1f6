using System;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>How many treats were found in a place since it was last filled, for those who know nothing else of telemetry.</summary>
internal static class CollectedTreats
{
    /// <summary>Who counts them; null while nobody does.</summary>
    internal static Func<Location, int> Counter { get; set; }

    public static int SinceReset(Location location) => Counter?.Invoke(location) ?? 0;
}
