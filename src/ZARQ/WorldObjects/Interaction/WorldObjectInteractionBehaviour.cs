using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Hands the object to the pup that is played, or fetches the one that can do it first.</summary>
public class WorldObjectInteractionBehaviour : WorldObjectTouchableBehavior, ICharacterNotification
{
    [Authored]
    protected eInteractionType m_InteractionType;

    [Authored]
    protected bool m_ForceEndOfStateOnStartInteraction;

    /// <summary>Begins when another behaviour triggers it, as on the pup's arrival.</summary>
    [Authored]
    protected bool m_TryStartInteractionOnTrigger;

    protected WorldObjectInteractionController m_WorldObjectInteractionController;

    public override eItemBehaviourType ItemBehaviourType => eItemBehaviourType.INTERACT;

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    /// <summary>The pup is in place and begins.</summary>
    public virtual void StartInteraction()
    {
    }

    protected virtual void TryProcessBehaviour()
    {
    }

    protected bool IsCurrentCharacterValid() => false;

    /// <summary>Both in a zone for walkers, or both outside.</summary>
    protected bool IsCurrentCharacterInMatchingZone() => false;
}
