using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts the pup where it sees the whole castle.</summary>
public class CastleCrafterTreatPayoff : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_GoToAnchor;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is { } pup)
        {
            pup.Transform.Position = m_GoToAnchor.Position;
            pup.CharacterContext?.SetState(eCharacterStateID.IDLE);
        }
    }
}
