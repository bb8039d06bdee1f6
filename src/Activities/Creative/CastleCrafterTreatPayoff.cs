using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Puts the pup where it sees the whole castle, unless it has driven off meanwhile.</summary>
public class CastleCrafterTreatPayoff : WorldObjectBehavior
{
    // In metres.
    private const float IsStillHere = 8;

    [Authored, Needed]
    private Transform m_GoToAnchor;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is { } pup && Vector3.Distance(pup.Transform.Position, m_GoToAnchor.Position) < IsStillHere)
        {
            pup.Transform.Position = m_GoToAnchor.Position;
            pup.CharacterContext?.SetState(eCharacterStateID.IDLE);
            // It is given something to wear.
            Locator.Get<SandboxCameraService>()?.Spotlight.LetPupLookRound();
        }
    }
}
