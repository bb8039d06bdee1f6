using Engine.Drawing;
using Roded.Extensions;

namespace ZARQ.Utilities;

/// <summary>Adds materials for hints and outlines to renderers, and makes solid materials transparent.</summary>
public static class RendererExtensions
{
    private const int ALPHA_TESTED_QUEUE = 2450;
    private const int SOLID_QUEUE = 2000;
    private const int TRANSPARENT_QUEUE = 3000;

    public static void AddMaterials(this Renderer renderer, Material[] materials) => renderer.AddSharedMaterials(materials);

    public static void RemoveMaterials(this Renderer renderer, Material[] materials) => renderer.RemoveSharedMaterials(materials);

    public static bool IsTransparent(this Material material)
        => material.GetInt(Material.SourceBlend) != (int)BlendFactor.One || material.GetInt(Material.DestinationBlend) != (int)BlendFactor.Zero;

    /// <param name="toggleDepthWrite">A solid material hides things that are drawn behind it later; a transparent one doesn't.</param>
    public static void SetTransparency(this Material material, bool transparent, bool toggleDepthWrite)
    {
        material.SetInt(Material.SourceBlend, (int)(transparent ? BlendFactor.Alpha : BlendFactor.One));
        material.SetInt(Material.DestinationBlend, (int)(transparent ? BlendFactor.OneMinusAlpha : BlendFactor.Zero));
        if (transparent && material.RenderQueue < ALPHA_TESTED_QUEUE)
        {
            material.RenderQueue = TRANSPARENT_QUEUE;
        }
        else if (!transparent && material.RenderQueue > ALPHA_TESTED_QUEUE)
        {
            material.RenderQueue = SOLID_QUEUE;
        }
        if (toggleDepthWrite)
        {
            material.SetInt(Material.WritesDepth, transparent ? 0 : 1);
        }
    }
}
