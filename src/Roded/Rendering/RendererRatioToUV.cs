using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Rendering;

/// <summary>Tiles a texture by the shape of its object, so that it is not stretched on long ones.</summary>
public sealed class RendererRatioToUV : SceneComponent
{
    public string TexturePropertyName = "_MainTex";

    /// <summary>For objects that stand at an angle, whose bounds say little.</summary>
    public bool UseScaleInsteadOfBounds;

    protected override void OnCreated() => ApplyTiling();

    public void ApplyTiling()
    {
        if (string.IsNullOrEmpty(TexturePropertyName) || GetComponent<Renderer>() is not { Material: { } material } renderer)
        {
            return;
        }
        var size = UseScaleInsteadOfBounds ? Transform.LossyScale : renderer.Bounds.Size;
        if (size.X > 0 && size.Y > 0)
        {
            material.SetTextureScale(TexturePropertyName, size.X > size.Y ? new Vector2(1, size.Y / size.X) : new Vector2(size.X / size.Y, 1));
        }
    }
}
