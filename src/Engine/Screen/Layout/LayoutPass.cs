using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Screen.Layout;

public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>Defines the wanted size of an object. -1 leaves a value to other components.</summary>
public interface ILayoutSize
{
    /// <summary>Of several on an object the highest that has an opinion counts.</summary>
    int LayoutPriority { get; }

    float GetMinSize(Axis axis);

    float GetPreferredSize(Axis axis);

    /// <summary>The share of the remaining room.</summary>
    float GetFlexibleSize(Axis axis);
}

/// <summary>
/// Sizes or places rectangles: its own, or those of its children. Widths are settled before heights, as the height of a
/// text follows from its width.
/// </summary>
public interface ILayoutController
{
    /// <summary>Calculates the group's own size from those of its children, which have been measured before.</summary>
    void Measure(Axis axis);

    /// <summary>Its own size is right by then, its children follow.</summary>
    void Place(Axis axis);
}

/// <summary>Updates changed layouts once in each frame, or earlier if their result is needed.</summary>
internal static class LayoutPass
{
    // Two that answer each other's change of size for ever get only this many turns a frame.
    private const int MostRounds = 8;

    private static readonly HashSet<RectTransform> s_marked = [];
    private static readonly HashSet<RectTransform> s_resized = [];

    /// <summary>Notifies the components of an object whose size has changed.</summary>
    public static void Resized(RectTransform place)
    {
        if (place.IsRunning)
        {
            s_resized.Add(place);
        }
    }

    /// <summary>The layout around an object has to be updated.</summary>
    public static void Mark(RectTransform place)
    {
        var top = place;
        while (top.ParentOrNull is RectTransform parent && HasGroup(parent))
        {
            top = parent;
        }
        if (top != place || HasController(top))
        {
            s_marked.Add(top);
        }
    }

    /// <summary>Lays out and tells about new sizes until nothing changes any more.</summary>
    public static void Settle()
    {
        for (var round = 0; round < MostRounds && s_marked.Count + s_resized.Count > 0; round++)
        {
            TellResized();
            foreach (var top in Take(s_marked))
            {
                if (Alive(top) && top.SceneObject.ActiveInHierarchy)
                {
                    Run(top);
                }
            }
        }
    }

    /// <summary>Lays out one tree, changed or not.</summary>
    public static void Run(RectTransform top)
    {
        Measure(top, Axis.Horizontal);
        Place(top, Axis.Horizontal);
        Measure(top, Axis.Vertical);
        Place(top, Axis.Vertical);
    }

    private static bool HasGroup(RectTransform place) => place.SceneObject.GetComponent<LayoutGroup>() is { ComponentEnabled: true };

    internal static void Reset()
    {
        s_marked.Clear();
        s_resized.Clear();
    }

    private static void TellResized()
    {
        foreach (var place in Take(s_resized))
        {
            var components = place.SceneObject.ComponentList;
            for (var i = 0; i < components.Count; i++)
            {
                if (components[i] is CanvasComponent { IsRunning: true } component)
                {
                    Guard.Run(component, static c => c.OnResized());
                }
            }
        }
    }

    // Emptied first: rectangles that are marked while these are dealt with come in the next round.
    private static RectTransform[] Take(HashSet<RectTransform> from)
    {
        RectTransform[] taken = [.. from];
        from.Clear();
        return taken;
    }

    private static void Measure(RectTransform place, Axis axis)
    {
        if (!place.SceneObject.ActiveInHierarchy || !HasController(place))
        {
            return;
        }
        foreach (var child in place.ChildList)
        {
            if (child is RectTransform inner)
            {
                Measure(inner, axis);
            }
        }
        foreach (var component in place.SceneObject.ComponentList)
        {
            if (component is ILayoutController controller && component.IsActiveAndEnabled)
            {
                Guard.Run(controller, axis, static (on, along) => on.Measure(along));
            }
        }
    }

    private static void Place(RectTransform place, Axis axis)
    {
        if (!place.SceneObject.ActiveInHierarchy || !HasController(place))
        {
            return;
        }
        // Components that set their own size come before those that divide it among their children.
        for (var forChildren = 0; forChildren < 2; forChildren++)
        {
            foreach (var component in place.SceneObject.ComponentList)
            {
                if (component is ILayoutController controller && component.IsActiveAndEnabled && component is LayoutGroup == (forChildren == 1))
                {
                    Guard.Run(controller, axis, static (on, along) => on.Place(along));
                }
            }
        }
        foreach (var child in place.ChildList)
        {
            if (child is RectTransform inner)
            {
                Place(inner, axis);
            }
        }
    }

    private static bool HasController(RectTransform place)
    {
        foreach (var component in place.SceneObject.ComponentList)
        {
            if (component is ILayoutController && component.ComponentEnabled && !component.IsMissing)
            {
                return true;
            }
        }
        return false;
    }
}
