using System;
using Engine.Objects;

namespace Engine.Screen.Layout;

/// <summary>The wanted size of an object on a canvas, from all its components.</summary>
public static class LayoutSize
{
    public static float Min(RectTransform place, Axis axis) => Find(place, axis, static (size, along) => size.GetMinSize(along));

    /// <summary>Never less than the least.</summary>
    public static float Preferred(RectTransform place, Axis axis)
        => MathF.Max(Min(place, axis), Find(place, axis, static (size, along) => size.GetPreferredSize(along)));

    public static float Flexible(RectTransform place, Axis axis) => Find(place, axis, static (size, along) => size.GetFlexibleSize(along));

    // The highest priority wins, the larger size among equals; 0 when nobody has an opinion.
    private static float Find(RectTransform place, Axis axis, Func<ILayoutSize, Axis, float> ask)
    {
        var best = 0f;
        var priority = int.MinValue;
        foreach (var component in place.SceneObject.ComponentList)
        {
            if (component is not ILayoutSize size || !component.ComponentEnabled || component.IsMissing || size.LayoutPriority < priority)
            {
                continue;
            }
            var wanted = ask(size, axis);
            if (wanted >= 0 && (size.LayoutPriority > priority || wanted > best))
            {
                (best, priority) = (wanted, size.LayoutPriority);
            }
        }
        return best;
    }
}
