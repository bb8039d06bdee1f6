using Engine.Drawing;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When the renderers get their common material; stored by these numbers.</summary>
public enum TimelineTexInitializationLocation
{
    AtCreation = 0,
    AtStart = 1,
}

/// <summary>Moves and scales the picture on a surface as a timeline says.</summary>
public sealed class TimelineShaderTexControl : SceneComponent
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
