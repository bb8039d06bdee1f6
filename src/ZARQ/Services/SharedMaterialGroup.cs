using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Services;

/// <summary>Some renderers that change their looks together, and nobody else with them.</summary>
public sealed class SharedMaterialGroup : SceneComponent, IDisposable
{
    [Authored]
    private List<Renderer> m_Renderers = [];

    /// <summary>The copy they share, from <see cref="Initialize"/> on.</summary>
    [AliveOrNull]
    public Material DuplicatedMaterial => null;

    public void Initialize()
    {
    }

    public void Dispose()
    {
    }
}
