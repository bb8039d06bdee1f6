using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Moves a certain pup, even if it isn't the current one.</summary>
public class DeactivatedCharacterMoveToBehaviour : MoveToBehaviour
{
    [Authored]
    protected CharacterID m_CharacterID;

    public override void Dispose()
    {
        base.Dispose();
        m_OverrideTransformToMove = null;
    }

    public override void TriggerBehavior()
    {
        if (CharacterForms.Find(m_CharacterID, nameof(DeactivatedCharacterMoveToBehaviour)) is { } pup)
        {
            m_OverrideTransformToMove = pup.Transform;
            base.TriggerBehavior();
        }
        else if (m_EndStateOnDone)
        {
            CurrentWorldObject?.ForceEndCurrentState();
        }
    }
}
