using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Sends the pup to whichever of several places is nearest to it.</summary>
public class NavigateToNearestPointBehaviour : NavigateToBehaviour
{
    [Authored]
    protected List<Transform> m_Positions = [];

    public override Vector3 NavigateToPosition
    {
        get
        {
            var from = IfAlive(m_CharacterService)?.CurrentCharacter?.Transform.Position ?? Transform.Position;
            var nearest = IfAlive(m_Positions.Where(static place => Alive(place)).MinBy(place => Vector3.DistanceSquared(place.Position, from))) ?? Transform;
            if (Alive(m_NavigationVisualPosition))
            {
                m_NavigationVisualPosition.Position = nearest.Position;
            }
            return nearest.Position;
        }
    }
}
