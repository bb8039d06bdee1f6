using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Minigames.QELT;

/// <summary>A house: its cow looks out of one window after the other.</summary>
public sealed class MovingCowSpawnAnchor : CowSpawnAnchor
{
    [Authored]
    private List<Transform> m_PossibleCowPositions = [];

    private Transform m_InitialPosition;

    protected override void PlaceCow()
    {
        m_InitialPosition = m_PossibleCowPositions.GetRandomValue(Transform);
        TakePlaceOf(m_InitialPosition);
    }

    protected override void InitializeCow()
    {
        m_Cow.GetController<CowObjectController>()?.SetToMovingState(m_InitialPosition, m_PossibleCowPositions);
        base.InitializeCow();
    }
}
