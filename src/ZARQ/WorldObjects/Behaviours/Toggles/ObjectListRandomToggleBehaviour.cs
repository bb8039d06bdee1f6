using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows one thing of each group, another one each time.</summary>
public class ObjectListRandomToggleBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class ObjectGroup
    {
        public List<SceneObject> m_Objects = [];
    }

    [Authored]
    protected bool m_PreventDuplication;

    [Authored]
    protected int m_MaxDuplicatesAllowed = 3;

    [Authored]
    protected bool m_ResetOnDeactivate = true;

    [Authored]
    protected List<ObjectGroup> m_ObjectGroups = [];

    // All groups share these two.
    private int m_LastToggledIndex;
    private int m_DuplicationCount;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        foreach (var group in m_ObjectGroups)
        {
            var shown = Draw(group.m_Objects.Count);
            for (var i = 0; i < group.m_Objects.Count; i++)
            {
                IfAlive(group.m_Objects[i])?.SetActive(i == shown);
            }
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (m_ResetOnDeactivate)
        {
            foreach (var shown in m_ObjectGroups.SelectMany(static group => group.m_Objects))
            {
                IfAlive(shown)?.SetActive(true);
            }
        }
    }

    private int Draw(int count)
    {
        if (count == 0)
        {
            return 0;
        }
        var drawn = SharedRandom.Range(0, count);
        if (!m_PreventDuplication)
        {
            return drawn;
        }
        if (drawn == m_LastToggledIndex)
        {
            if (++m_DuplicationCount <= m_MaxDuplicatesAllowed)
            {
                return drawn;
            }
            drawn = (drawn + 1) % count;
        }
        (m_LastToggledIndex, m_DuplicationCount) = (drawn, 1);
        return drawn;
    }
}
