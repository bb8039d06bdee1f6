using Engine.Numbers;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>A picture that stands in the world.</summary>
public class RodedSprite : SceneComponent
{
    public Color Color { get; set; } = Color.White;

    public float Alpha { get; set; } = 1;
}
