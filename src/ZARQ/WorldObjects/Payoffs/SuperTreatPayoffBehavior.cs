using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows a super treat when a pup bumps into the right spot.</summary>
public class SuperTreatPayoffBehavior : WorldObjectTriggerBehaviour
{
    [Authored]
    protected WorldObject m_SuperTreatWorldObject;
}
