using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

/// <summary>Lets a thing that walks about stop, or go on.</summary>
public class TogglePatrollingBehaviour : WorldObjectBehavior
{
    /// <summary>Null for the behaviour of the object itself.</summary>
    [Authored]
    protected PatrolBehaviour m_PatrolBehaviour;

    [Authored]
    protected bool m_StopPatrolling;

    /// <summary>The object goes on to its next place instead of the first.</summary>
    [Authored]
    protected bool m_PreservePathIndex = true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_PatrolBehaviour = IfAlive(m_PatrolBehaviour) ?? IfAlive(CurrentWorldObject?.GetBehaviour<PatrolBehaviour>());
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_PatrolBehaviour))
        {
            Devorni.LogError(PatrolBehaviour.DEVORNI_TAG, "No patrol behaviour is set");
        }
        else if (m_StopPatrolling)
        {
            m_PatrolBehaviour.StopPatrolling();
        }
        else
        {
            m_PatrolBehaviour.StartPatrolling(m_PreservePathIndex);
        }
    }
}
