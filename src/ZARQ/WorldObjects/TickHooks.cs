using System;
using System.Collections.Concurrent;

namespace ZARQ.WorldObjects;

/// <summary>Tells which parts of world objects want a turn in each frame. An object in which nobody does costs nothing.</summary>
internal static class TickHooks
{
    private static readonly ConcurrentDictionary<(Type, string), bool> s_known = new();

    /// <summary>Whether the part's own class, not only one of the framework's bases, does something there.</summary>
    public static bool Has(object part, string hook) => s_known.GetOrAdd((part.GetType(), hook), static key =>
    {
        var declaring = key.Item1.GetMethod(key.Item2, [typeof(float)]).DeclaringType;
        return declaring != typeof(WorldObjectState) && declaring != typeof(WorldObjectBehavior) && declaring != typeof(WorldObjectBaseController);
    });
}
