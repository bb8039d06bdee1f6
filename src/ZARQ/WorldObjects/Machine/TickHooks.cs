using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace ZARQ.WorldObjects;

/// <summary>Tells which parts of world objects want a turn in each frame. An object in which nobody does costs nothing.</summary>
internal static class TickHooks
{
    // An area brings thousands of parts of few kinds, and finding out where a method is declared takes long.
    private static readonly Dictionary<(Type Part, string Hook), bool> s_known = [];

    /// <summary>Whether the part's own class, not only one of the framework's bases, does something there.</summary>
    /// <param name="name">The hook as the caller writes it.</param>
    public static bool Has(Action<float> hook, [CallerArgumentExpression(nameof(hook))] string name = "")
    {
        var key = (hook.Target!.GetType(), name);
        if (!s_known.TryGetValue(key, out var has))
        {
            var declaring = hook.Method.DeclaringType;
            s_known[key] = has = declaring != typeof(WorldObjectState) && declaring != typeof(WorldObjectBehavior) && declaring != typeof(WorldObjectBaseController);
        }
        return has;
    }
}
