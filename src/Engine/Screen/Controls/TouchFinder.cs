using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;

namespace Engine.Screen.Controls;

/// <summary>Finds the topmost object under a finger.</summary>
internal static class TouchFinder
{
    [AliveOrNull]
    public static SceneObject? Find(Vector2 screenPoint)
    {
        if (Gui.IsAt(screenPoint))
        {
            return null;
        }
        var canvases = Canvas.All;
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (canvas.IsPart || canvas.ViewCamera is { } camera && !camera.PixelRect.Contains(screenPoint))
            {
                continue;
            }
            if (Find(canvas.Transform, canvas.RayThrough(screenPoint)) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    // The last drawn object is on top: children before their parent, the last child first.
    private static SceneObject? Find(Transform place, Ray ray)
    {
        var thing = place.SceneObject;
        if (!thing.ActiveInHierarchy || thing.IsMissing || place is not RectTransform rectangle)
        {
            return null;
        }
        Graphic? target = null;
        foreach (var component in thing.ComponentList)
        {
            switch (component)
            {
                case CanvasGroup { IsActiveAndEnabled: true, BlocksTouches: false }:
                case Mask { IsActiveAndEnabled: true } mask when rectangle.Meet(ray) is not { } inside || !mask.Contains(inside):
                    return null;
                case Graphic { IsActiveAndEnabled: true, IsTouchTarget: true } graphic:
                    target = graphic;
                    break;
            }
        }
        for (var i = place.ChildList.Count - 1; i >= 0; i--)
        {
            if (Find(place.ChildList[i], ray) is { } found)
            {
                return found;
            }
        }
        return Alive(target) && rectangle.Meet(ray) is { } point && rectangle.Rect.Contains(point) && target.IsHit(point) ? thing : null;
    }
}
