using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The light of a scene: a sun that shines along its forward, and what comes back from sky and ground.</summary>
public sealed class SunLight : SceneComponent
{
    [Authored]
    public Color Color { get; set; } = new(1, 0.95f, 0.85f);

    [Authored]
    public float Intensity { get; set; } = 1;

    [Authored]
    public bool CastsShadows { get; set; } = true;

    [Authored]
    public Color Sky { get; set; } = new(0.45f, 0.7f, 0.95f);

    [Authored]
    public Color Ground { get; set; } = new(0.6f, 0.7f, 0.5f);
}
