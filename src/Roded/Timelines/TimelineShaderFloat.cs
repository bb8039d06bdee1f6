using Engine.Drawing;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When the renderers get their common material; stored by these numbers.</summary>
public enum TimelineFloatInitializationLocation
{
    AtCreation = 0,
    AtStart = 1,
    Manual = 2,
}

/// <summary>Shows a number that a timeline moves in a property of a shader.</summary>
public sealed class TimelineShaderFloat : SceneComponent
{
    public void InitializeRenderers()
    {
    }

    public void AddRenderer(Renderer renderer)
    {
    }

    /// <summary>It keeps the material it was given.</summary>
    public void RemoveRenderer(Renderer renderer)
    {
    }

    /// <inheritdoc cref="RemoveRenderer"/>
    public void ClearRenderers()
    {
    }
}
