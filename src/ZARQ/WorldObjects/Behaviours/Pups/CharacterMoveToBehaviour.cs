using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Sends the pup to a place.</summary>
public sealed class CharacterMoveToBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_MoveToPosition;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        Pup?.TryManualMoveTo(m_MoveToPosition.Position, isNewTouch: true, isTap: true);
    }
}
