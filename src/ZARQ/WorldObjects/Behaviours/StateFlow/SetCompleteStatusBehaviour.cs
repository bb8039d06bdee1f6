using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Marks the activity as done, or as not done.</summary>
public class SetCompleteStatusBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_Completed;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.WorldObjectData?.CompletedActivity = m_Completed;
    }
}
