using System.Collections.Generic;
using Engine.Drawing;

namespace Roded.Extensions;

/// <summary>Lays materials over what a renderer shows and takes them off again.</summary>
public static class RendererExtensions
{
    /// <summary>Those it has already are not added again.</summary>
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
