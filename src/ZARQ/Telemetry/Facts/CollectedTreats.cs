using System;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>The number of treats that were collected in a place since its last reset, for code that needs nothing else of the telemetry.</summary>
internal static class CollectedTreats
{
    /// <summary>Counts the treats; null without telemetry.</summary>
    internal static Func<Location, int> Counter { get; set; }

    public static int SinceReset(Location location) => Counter?.Invoke(location) ?? 0;
}
