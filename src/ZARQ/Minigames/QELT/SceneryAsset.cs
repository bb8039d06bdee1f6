using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Minigames.QELT;

/// <summary>Something that stands in the street, with the places where cows hide in it.</summary>
public sealed class SceneryAsset : SceneComponent, IDisposable
{
    [Authored]
    private List<CowSpawnAnchor> m_CowSpawnAnchors = [];

    public List<CowSpawnAnchor> CowSpawnAnchors => m_CowSpawnAnchors;

    public void Dispose() => m_CowSpawnAnchors.ForEach(static anchor => anchor.Dispose());
}
