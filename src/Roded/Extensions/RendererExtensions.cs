using System.Collections.Generic;
using Engine.Drawing;

namespace Roded.Extensions;

/// <summary>Adds materials to a renderer and removes them again.</summary>
public static class RendererExtensions
{
    /// <summary>Materials that the renderer has already aren't added again.</summary>
    public static void AddSharedMaterials(this Renderer self, IReadOnlyList<Material> materials)
    {
        ThrowIfMissing(self);
        foreach (var material in materials)
        {
            if (self.SharedMaterials is { } own && !own.Contains(material))
            {
                own.Add(material);
            }
        }
    }

    public static void RemoveSharedMaterials(this Renderer self, IReadOnlyList<Material> materials)
    {
        ThrowIfMissing(self);
        foreach (var material in materials)
        {
            self.SharedMaterials?.Remove(material);
        }
    }
}
