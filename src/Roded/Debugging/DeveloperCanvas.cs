using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Roded.Debugging;

/// <summary>Puts the small aids of developers over everything else on the screen.</summary>
internal static class DeveloperCanvas
{
    /// <summary>The area is a part of the screen, 0 to 1 from the bottom left.</summary>
    public static T Add<T>(SceneComponent owner, Rect area) where T : SceneComponent
    {
        var canvas = Fill<Canvas>(owner.Transform, new Rect(0, 0, 1, 1));
        canvas.Order = short.MaxValue;
        return Fill<T>(canvas.Transform, area);
    }

    public static T Fill<T>(Transform parent, Rect area) where T : SceneComponent
    {
        var thing = new SceneObject(typeof(T).Name, parent, onCanvas: true);
        var place = (RectTransform)thing.Transform;
        place.AnchorMin = area.Min;
        place.AnchorMax = area.Max;
        place.SizeDelta = Vector2.Zero;
        return thing.AddComponent<T>();
    }
}
