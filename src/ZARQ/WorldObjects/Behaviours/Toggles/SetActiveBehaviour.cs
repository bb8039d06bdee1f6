using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows or hides things.</summary>
public class SetActiveBehaviour : SelfTriggeringBehavior
{
    [Authored]
    protected bool m_ActiveTrue = true;

    [Authored]
    protected List<Collider> m_CollidersToSet = [];

    [Authored]
    protected List<SceneObject> m_ToSet = [];

    [Authored]
    protected bool _activeRandomObject;

    /// <summary>Only the first of them that isn't so yet.</summary>
    [Authored]
    protected bool m_OneAfterAnother;

    public SetActiveBehaviour() => m_TriggerOnActivate = true;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (_activeRandomObject)
        {
            IfAlive(m_ToSet.GetRandomValue(null))?.SetActive(m_ActiveTrue);
        }
        else if (m_OneAfterAnother)
        {
            IfAlive(m_ToSet.Find(set => Alive(set) && set.ActiveSelf != m_ActiveTrue))?.SetActive(m_ActiveTrue);
        }
        else
        {
            foreach (var set in m_ToSet)
            {
                IfAlive(set)?.SetActive(m_ActiveTrue);
            }
        }
        foreach (var set in m_CollidersToSet)
        {
            IfAlive(set)?.ComponentEnabled = m_ActiveTrue;
        }
    }
}
