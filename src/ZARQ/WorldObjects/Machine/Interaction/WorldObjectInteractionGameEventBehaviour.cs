using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game how far an interaction has come.</summary>
public class WorldObjectInteractionGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDeactivate;

    [Authored]
    protected WorldObjectInteractionGameEvent.eEventType m_EventType;

    public WorldObjectInteractionGameEvent.eEventType EventType => m_EventType;

    protected override bool TriggersOnActivate => m_TriggerOnActivate;

    protected override bool TriggersOnDeactivate => m_TriggerOnDeactivate;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        WorldObjectInteractionGameEvent.SendEvent(this, CurrentWorldObject, m_EventType);
    }
}
