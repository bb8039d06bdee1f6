using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Turns the pup to an object, and triggers something when it has turned.</summary>
public class CharacterFacingTargetBehaviour : WorldObjectBehavior
{
    private const float ResetDuration = 0.5f;

    /// <summary>Straight ahead again instead.</summary>
    [Authored]
    private bool _resetToIdentity;

    /// <summary>The pup faces the target at once instead of turning to it.</summary>
    [Authored]
    protected bool m_SnapFace;

    /// <summary>Null for the place of this behaviour.</summary>
    [Authored]
    protected Transform m_TargetToFace;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnFaced;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup?.GetCharacterController<FacingTargetController>() is not { } facing)
        {
            return;
        }
        if (_resetToIdentity)
        {
            facing.RotateToLocalIdentity(ResetDuration);
        }
        else
        {
            facing.RotateTowardTarget((IfAlive(m_TargetToFace) ?? Transform).Position, m_SnapFace, () => IfAlive(m_BehaviourToTriggerOnFaced)?.TriggerBehavior());
        }
    }
}
