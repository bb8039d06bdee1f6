using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>A picture that stands in space, by its name.</summary>
public class RodedSprite : SceneComponent
{
    public string CurrentSprite { get; set; }

    public Color Color { get; set; }

    public float Alpha { get; set; }

    public Renderer MeshRenderer => null;

    public void SwitchSprite(string name)
    {
    }
}
