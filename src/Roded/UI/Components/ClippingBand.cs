using Engine.Drawing;

namespace Roded.UI.Components;

/// <summary>Shows only the part of an object that lies between two lines of the world.</summary>
public static class ClippingBand
{
    /// <param name="shader">One with both lines; without it everything stays as it is.</param>
    /// <param name="topOrLeft">The upper line, or the left one for shaders that clip the width.</param>
    public static void Apply(Renderer renderer, Shader shader, float topOrLeft, float bottomOrRight)
    {
        if (!Alive(shader) || renderer.Material is not { } material || !Alive(material))
        {
            return;
        }
        var color = material.GetColor("_Color");
        material.Shader = shader;
        material.SetColor("_Color", color);
        material.SetFloat("_PositionTop", topOrLeft);
        material.SetFloat("_PositionBottom", bottomOrRight);
        // The sprite must keep this material when its picture changes.
        renderer.GetComponent<Sprites.RodedSprite>()?.CheckForOriginalMaterial(false);
    }
}
