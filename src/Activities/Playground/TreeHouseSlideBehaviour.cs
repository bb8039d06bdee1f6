using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup slide down from the tree house, into the leaves.</summary>
public sealed class TreeHouseSlideBehaviour : VehicleFollowAnchorBehaviour
{
    /// <summary>While there are treats in it, they are heard instead of the landing.</summary>
    [Authored]
    private WorldObject m_LeavesWorldObject;

    /// <summary>Called by the slide's timeline.</summary>
    public void TryPlayLandingGroundSFX()
    {
        if (Alive(m_LeavesWorldObject) && m_LeavesWorldObject.Context?.GetBehaviour<TreatPayoffBehaviour>() is not { GiveTreats: true })
        {
            SFX.Play("ZARQ_TH_LandingGround");
        }
    }
}
