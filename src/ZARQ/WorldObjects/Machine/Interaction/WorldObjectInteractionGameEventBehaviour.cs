using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game how far an interaction has come.</summary>
public class WorldObjectInteractionGameEventBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected WorldObjectInteractionGameEvent.eEventType m_EventType;

    public WorldObjectInteractionGameEventBehaviour() => m_TriggerOnActivate = true;

    public WorldObjectInteractionGameEvent.eEventType EventType => m_EventType;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        WorldObjectInteractionGameEvent.SendEvent(this, CurrentWorldObject, m_EventType);
    }
}
