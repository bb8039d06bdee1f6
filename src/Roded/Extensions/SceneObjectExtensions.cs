/*
 * Sets a layer or hide flags on an object and, if asked, on all its descendants, and fetches
 * components. The layer methods all end in the SetLayer that takes a number, so a name is looked
 * up once and not again for each child.
 */
using Engine.Objects;

namespace Roded.Extensions;

/// <summary>Moves whole trees of objects to another layer, and finds or adds components.</summary>
public static class SceneObjectExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject self) where T : SceneComponent
    {
        ThrowIfMissing(self);
        // AddComponent runs only when GetComponent returns a null reference; a component that is
        // found is returned unchanged.
        return self.GetComponent<T>() ?? self.AddComponent<T>();
    }

    public static void ChangeLayersRecursively(this SceneObject self, string layerName)
        => self.ChangeLayersRecursively(Layers.NumberOf(layerName));

    public static void ChangeLayersRecursively(this SceneObject self, int layer) => self.SetLayer(layer, recursive: true);

    public static void SetLayer(this SceneObject self, string layerName, bool recursive = false)
        => self.SetLayer(Layers.NumberOf(layerName), recursive);

    public static void SetLayer(this SceneObject self, int layer, bool recursive = false)
    {
        ThrowIfMissing(self);
        self.Layer = layer;
        // Without recursive the condition fails at once and only this object changes. Passing true
        // down carries the layer beyond the direct children.
        for (var i = 0; recursive && i < self.Transform.ChildCount; i++)
        {
            self.Transform.GetChild(i).SceneObject.SetLayer(layer, recursive: true);
        }
    }

    public static void SetHideFlags(this SceneObject self, HideFlags flags, bool recursive = false)
    {
        ThrowIfMissing(self);
        self.HideFlags = flags;
        for (var i = 0; recursive && i < self.Transform.ChildCount; i++)
        {
            self.Transform.GetChild(i).SceneObject.SetHideFlags(flags, recursive: true);
        }
    }
}
