using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Fetches the pup that can do it before anybody sets off.</summary>
public class CharacterSwapBehaviour : WorldObjectTouchableBehavior, ICharacterNotification
{
    [Authored]
    protected WorldObjectBehavior m_ToTriggerOnCharacterChange;

    /// <summary>Waits for the right pup, and is then tapped for it.</summary>
    [Authored]
    protected NavigateToBehaviour m_NavigateToBehaviourToTriggerOnCharacterChange;

    [Authored]
    protected bool m_TriggerOnTap = true;

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    protected virtual void TryProcessBehaviour()
    {
    }
}
