/*
 * Gives each object set up by ZUIPool a ZUIImage, which keeps its aspect or not by the authored
 * flag.
 */
using Engine.Objects;
using Engine.Screen;

namespace Roded.UI.Utilities.Pooling;

/// <summary>Lends pictures.</summary>
public sealed class ZUIImagePool() : ZUIPool("Image")
{
    [Authored]
    private bool _preserveAspect = true;

    protected override Graphic AddGraphic(SceneObject made)
    {
        var image = made.AddComponent<ZUIImage>();
        image.KeepsAspect = _preserveAspect;
        return image;
    }
}
