using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the object begin in the named state from now on, also after a new start of the game.</summary>
public class SaveStateBehaviour : WorldObjectBehavior
{
    [Authored]
    protected WorldObjectState m_StateToSave;

    [Authored]
    protected bool m_TriggerOnActivate = true;

    [Authored]
    protected bool m_TriggerOnDectivate;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_TriggerOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_TriggerOnDectivate && !m_TriggerOnActivate && !IsLeaving)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(m_StateToSave))
        {
            CurrentWorldObject?.GetController<SaveStateController>()?.SaveWorldObjectState(m_StateToSave);
        }
    }
}
