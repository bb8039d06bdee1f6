using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>From now on the object begins in the named state, also after a restart of the game.</summary>
public class SaveStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectState m_StateToSave;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDectivate;
}
