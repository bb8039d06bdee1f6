using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Turns a certain pup, even if it isn't the current one.</summary>
public class DeactivatedCharacterRotateToBehaviour : RotateToBehaviour
{
    [Authored]
    protected CharacterID m_CharacterID;

    public override void TriggerBehavior()
    {
        if (CharacterForms.Find(m_CharacterID, nameof(DeactivatedCharacterRotateToBehaviour)) is { } pup)
        {
            m_OverrideTransformToRotate = pup.Transform;
            base.TriggerBehavior();
        }
        else
        {
            EndStateIf(m_EndStateOnDone);
        }
    }
}
