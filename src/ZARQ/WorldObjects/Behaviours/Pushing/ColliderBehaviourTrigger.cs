using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

/// <summary>Triggers behaviours when another object touches this one, or leaves it.</summary>
public class ColliderBehaviourTrigger : WorldObjectBaseController
{
    [Authored]
    protected List<WorldObjectBehavior> m_BehavioursToTrigger = [];

    [Authored]
    protected bool m_TriggerOnCollisionEnter;

    [Authored]
    protected bool m_TriggerOnCollisionExit;

    /// <summary>Seconds until it counts again.</summary>
    [Authored]
    protected float m_TriggerCooldown;

    private readonly ManualUpdateTimer m_CooldownTimer = new(0) { IsHandlingPauseManager = true };

    public ColliderBehaviourTrigger() => Run(m_CooldownTimer);

    protected override void OnContactBegan(Contact contact) => TriggerIf(m_TriggerOnCollisionEnter);

    protected override void OnContactEnded(Contact contact) => TriggerIf(m_TriggerOnCollisionExit);

    private void TriggerIf(bool isWanted)
    {
        if (!isWanted || m_CooldownTimer.IsStarted)
        {
            return;
        }
        m_BehavioursToTrigger.ForEach(static behaviour => IfAlive(behaviour)?.TriggerBehavior());
        if (m_TriggerCooldown > 0)
        {
            m_CooldownTimer.Start(m_TriggerCooldown);
        }
    }
}
