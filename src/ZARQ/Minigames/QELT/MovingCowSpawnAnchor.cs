using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>A house: its cow looks out of one window after the other.</summary>
public sealed class MovingCowSpawnAnchor : CowSpawnAnchor
{
    [Authored]
    private List<Transform> m_PossibleCowPositions = [];

    protected override void PlaceCow()
    {
        var first = m_PossibleCowPositions.GetRandomValue(Transform);
        TakePlaceOf(first);
        m_Cow.GetController<CowObjectController>()?.SetToMovingState(first, m_PossibleCowPositions);
    }
}
