/*
 * Puts a texture on one image and makes it opaque; SetAlpha replaces only the alpha and keeps the
 * rest of the colour.
 */
using Engine.Drawing;
using Engine.Objects;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>The picture on a T-shirt.</summary>
public sealed class ExitGateShirtGraphic : SceneComponent
{
    [Authored]
    private ZUIImage _targetImage;

    public void SetSprite(Texture texture)
    {
        _targetImage.SetTexture(texture);
        SetAlpha(1);
    }

    public void SetAlpha(float alpha) => _targetImage.Color = _targetImage.Color with { A = alpha };
}
