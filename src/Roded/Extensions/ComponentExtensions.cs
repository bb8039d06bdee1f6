using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Extensions;

/// <summary>Measures what a component's object shows.</summary>
public static class ComponentExtensions
{
    /// <summary>A box around all that is drawn, and around the middle of the world as well: callers are tuned to that.</summary>
    public static Bounds GetCompositeRendererBounds(this SceneComponent self, bool includeChildren = true, bool includeInactive = false)
    {
        ThrowIfMissing(self);
        var bounds = new Bounds();
        var renderers = includeChildren ? self.GetComponentsInChildren<Renderer>(includeInactive) : self.GetComponents<Renderer>();
        foreach (var renderer in renderers)
        {
            bounds.Encapsulate(renderer.Bounds);
        }
        return bounds;
    }
}
