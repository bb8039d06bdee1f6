using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Moves a certain pup, even if it isn't the current one.</summary>
public class DeactivatedCharacterMoveToBehaviour : MoveToBehaviour
{
    [Authored]
    protected CharacterID m_CharacterID;

    public override void TriggerBehavior()
    {
        if (CharacterForms.Find(m_CharacterID, nameof(DeactivatedCharacterMoveToBehaviour)) is { } pup)
        {
            m_OverrideTransformToMove = pup.Transform;
            base.TriggerBehavior();
        }
        else
        {
            EndStateIf(m_EndStateOnDone);
        }
    }
}
