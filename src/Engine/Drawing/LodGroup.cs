using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The renderers of one level of detail, and how much of the picture's height the object must fill for it.</summary>
public sealed class LodLevel
{
    public float ScreenHeight;
    public List<Renderer> Renderers = [];
}

/// <summary>Shows fewer triangles of what is far away.</summary>
public sealed class LodGroup : SceneComponent
{
    [Authored]
    public List<LodLevel> Levels { get; set; } = [];
}
