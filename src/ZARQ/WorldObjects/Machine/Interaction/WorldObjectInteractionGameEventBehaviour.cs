using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Tells the game how far an interaction has come.</summary>
public class WorldObjectInteractionGameEventBehaviour : StateTriggeredBehavior
{
    [Authored]
    protected WorldObjectInteractionGameEvent.eEventType m_EventType;

    public WorldObjectInteractionGameEvent.eEventType EventType => m_EventType;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        WorldObjectInteractionGameEvent.SendEvent(this, CurrentWorldObject, m_EventType);
    }
}
