using System;

namespace ZARQ.WorldObjects;

/// <summary>Tells which parts of world objects want a turn in each frame. An object in which nobody does costs nothing.</summary>
internal static class TickHooks
{
    /// <summary>Whether the part's own class, not only one of the framework's bases, does something there.</summary>
    public static bool Has(Action<float> hook)
    {
        var declaring = hook.Method.DeclaringType;
        return declaring != typeof(WorldObjectState) && declaring != typeof(WorldObjectBehavior) && declaring != typeof(WorldObjectBaseController);
    }
}
