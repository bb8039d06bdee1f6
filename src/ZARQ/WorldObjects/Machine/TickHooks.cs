using System;
using System.Collections.Generic;
using System.Reflection;

namespace ZARQ.WorldObjects;

/// <summary>Tells which parts of world objects want a turn in each frame. An object in which nobody does costs nothing.</summary>
internal static class TickHooks
{
    // An area brings thousands of parts of few kinds, and finding out where a method is declared takes long.
    private static readonly Dictionary<(Type Part, string Hook), bool> s_known = [];

    /// <summary>Whether the part's own class, not only one of the framework's bases, does something there.</summary>
    /// <param name="hook">The name of the method, which takes the seconds since the last frame.</param>
    public static bool Has(object part, string hook)
    {
        var key = (part.GetType(), hook);
        if (!s_known.TryGetValue(key, out var has))
        {
            var declaring = key.Item1.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public, [typeof(float)])!.DeclaringType;
            s_known[key] = has = declaring != typeof(WorldObjectState) && declaring != typeof(WorldObjectBehavior) && declaring != typeof(WorldObjectBaseController);
        }
        return has;
    }
}
