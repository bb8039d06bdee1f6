using Engine.Objects;
using Roded.Gameplay.Tracks;

namespace ZARQ.Racing;

/// <summary>The two lanes of a race, and where each begins.</summary>
public class RacePath : SceneComponent
{
    public Transform m_LeftStartAnchor;
    public Transform m_RightStartAnchor;
    public TrackPath m_InitialLeftPath;
    public TrackPath m_InitialRightPath;
}
