using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Sends the pup to whichever of several places is nearest to it.</summary>
public class NavigateToNearestPointBehaviour : NavigateToBehaviour
{
    [Authored]
    protected List<Transform> m_Positions = [];
}
