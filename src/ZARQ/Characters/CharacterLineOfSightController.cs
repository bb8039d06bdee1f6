using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Tells whether the pup can see a thing.</summary>
public class CharacterLineOfSightController : BaseCharacterController
{
    [Authored]
    protected Transform m_LineOfSightAnchor;

    /// <summary>In metres; -1 for any.</summary>
    [Authored]
    protected float m_MaxLOSRange = -1;

    public bool IsInLineOfSight(WorldObject worldObject) => false;

    public void OnCharacterInLineOfSight()
    {
    }
}
