using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>A row of elements that pass by: whichever has passed the rear comes in again at the other end.</summary>
internal static class PassingElements
{
    /// <summary>Counted along the axis of the way, from the middle of the world.</summary>
    public static bool HasPassed(Transform element, Transform rear, Vector3 direction)
        => Alive(rear) && element.Position.Mul(direction).Length < rear.Position.Mul(direction).Length;

    /// <summary>Lines them up, the first at the anchor.</summary>
    public static void LineUp(IReadOnlyList<Transform> elements, Transform anchor, Vector3 direction, float distance)
    {
        for (var i = 0; i < elements.Count && Alive(anchor); i++)
        {
            IfAlive(elements[i])?.Position = anchor.Position + direction * (distance * i);
        }
    }

    /// <summary>The first has passed, so it becomes the last.</summary>
    public static T Turn<T>(List<T> elements)
    {
        var first = elements[0];
        elements.RemoveAt(0);
        elements.Add(first);
        return first;
    }
}
