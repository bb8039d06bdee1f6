using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Changes which state follows another state.</summary>
public class ChangeOtherStateEndStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectState m_WorldObjectState;

    [Authored]
    protected WorldObjectState m_WorldObjectNextEndState;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(m_WorldObjectState)?.OverrideNextState(m_WorldObjectNextEndState);
    }
}
