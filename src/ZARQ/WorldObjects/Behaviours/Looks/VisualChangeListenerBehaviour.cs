using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Types;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Triggers something when several things have come to look alike, or no longer do.</summary>
public class VisualChangeListenerBehaviour : WorldObjectBehavior
{
    public enum eComparisonType
    {
        None = 0,
        Same = 1,
        Different = 2,
    }

    [Authored]
    protected eComparisonType m_ComparisonType = eComparisonType.Same;

    /// <summary>The tag of those things.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    protected string m_ComparisonObject = "NONE";

    [Authored]
    protected int m_NoOfObjects = 6;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTrigger;

    private readonly Dictionary<string, RepeatableActivityVisualChangeController.eVisualType> m_CurrentVisuals = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Hear<VisualChangeGameEvent>(OnVisualChanged);
    }

    private void OnVisualChanged(VisualChangeGameEvent change)
    {
        if (!Alive(m_BehaviourToTrigger) || !Alive(change.WorldObjectData) || !change.WorldObjectData.WorldObjectTags.Contains(m_ComparisonObject))
        {
            return;
        }
        m_CurrentVisuals[$"VisualChange_{change.WorldObjectData.InstanceId}"] = change.ActiveVisualType;
        // Those that only begin may look alike by chance.
        var wasTouched = Alive(change.WorldObjectData.GetComponentInParent<WorldObject>()?.Context?.PreviousState);
        if (wasTouched && m_CurrentVisuals.Count == m_NoOfObjects && m_ComparisonType != eComparisonType.None
            && m_CurrentVisuals.Values.Distinct().Count() == 1 == (m_ComparisonType == eComparisonType.Same))
        {
            m_BehaviourToTrigger.TriggerBehavior();
        }
    }
}
