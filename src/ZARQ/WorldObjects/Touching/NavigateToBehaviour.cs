using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>A tap sends the pup to the object; when it gets there, another behaviour takes over.</summary>
public class NavigateToBehaviour : WorldObjectTouchableBehavior, ICharacterNotification
{
    [Authored]
    protected eInteractionType m_InteractionType;

    /// <summary>Else the pup puts down what it carries before it sets off.</summary>
    [Authored]
    protected bool m_CanKeepPickepUpObject = true;

    /// <summary>Coming near is as good as a tap.</summary>
    [Authored]
    protected bool m_CanTriggerOnWithinZone;

    [Authored]
    protected bool m_AutomaticallySendGameEvents = true;

    [Authored]
    protected bool m_ForceCharacterIsBusyDuringMovement = true;

    [Authored]
    protected List<WorldObjectCastReceiver> m_TouchActivatedReceivers = [];

    /// <summary>Where the mark on the ground appears.</summary>
    [Authored]
    protected Transform m_NavigationVisualPosition;

    /// <summary>Where the pup is sent instead of the behaviour's own place.</summary>
    [Authored]
    protected Transform m_NavigationLocationOverride;

    [Authored]
    protected NettableBehavior m_PathBlocker;

    /// <summary>Takes no touches while the way is blocked.</summary>
    [Authored]
    protected WorldObjectTouchReceiver m_TouchReceiver;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnWithinZone;

    [Authored]
    protected bool _triggerIfCarHeadingToThis;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnArrival;

    [Authored]
    protected bool _triggerAfterDetachingCharacterCallbacks;

    [Authored]
    protected bool _triggerIfOnSameState;

    [Authored]
    protected bool _triggerIfInFocus;

    /// <summary>A pup is on its way here.</summary>
    public bool IsNavigating => false;

    /// <summary>Taps are ignored until the right pup is there.</summary>
    public bool WaitForCharacterSwap
    {
        set { }
    }

    public virtual Vector3 NavigateToPosition => Transform.Position;

    public virtual bool IsPathBlockerCompleted => true;

    public bool CanStartInteraction => false;

    public virtual void TryNavigateTo()
    {
    }

    public virtual void OnCurrentCharacterChanged(Character newCharacter)
    {
    }

    public void TryDropItem()
    {
    }
}
