using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames.QELT;

/// <summary>A thing in the street, with the places behind or in which cows can hide.</summary>
public sealed class SceneryAsset : SceneComponent, IDisposable
{
    [Authored]
    private List<CowSpawnAnchor> m_CowSpawnAnchors = [];

    public List<CowSpawnAnchor> CowSpawnAnchors => m_CowSpawnAnchors;

    public void Dispose() => m_CowSpawnAnchors.ForEach(static anchor => anchor.Dispose());
}
