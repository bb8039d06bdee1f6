using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets a pup that drives through roll over once.</summary>
public sealed class VehicleTriggerAnimationBehavior : WorldObjectBehavior
{
    /// <summary>Seconds until somebody may drive through again.</summary>
    [Authored]
    private float m_ColliderCooldownDuration = 1;

    [Authored, Needed]
    private SceneObject m_EntranceCollider;

    private readonly ManualUpdateTimer m_AnimationDurationTimer = new(1) { IsHandlingPauseManager = true };

    public VehicleTriggerAnimationBehavior() => Run(m_AnimationDurationTimer, EnableCollider);

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (Pup is { } pup)
        {
            m_EntranceCollider.SetActive(false);
            pup.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.BARREL_ROLL);
            m_AnimationDurationTimer.Start(m_ColliderCooldownDuration);
        }
    }

    private void EnableCollider() => m_EntranceCollider.SetActive(true);
}
