using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Throws with the dinosaur vehicle's arm, faster and faster while the player goes on.</summary>
public class SaurinShootingController : ShootingObjectController
{
    [Authored]
    protected float m_MaxAnimSpeedMultiplier = 2;
}
