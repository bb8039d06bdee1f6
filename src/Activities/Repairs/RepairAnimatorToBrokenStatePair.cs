using System;
using System.Collections.Generic;
using Engine.Motion;

namespace ZARQ.WorldObjects;

/// <summary>Which pose an animator takes while its thing is broken.</summary>
[Serializable]
public sealed class RepairAnimatorToBrokenStatePair
{
    public Animator m_Animator;
    public string m_BrokenStateName;

    internal static void Break(List<RepairAnimatorToBrokenStatePair> pairs)
    {
        foreach (var pair in pairs)
        {
            if (Alive(pair.m_Animator) && !string.IsNullOrEmpty(pair.m_BrokenStateName))
            {
                pair.m_Animator.Play(pair.m_BrokenStateName);
            }
        }
    }
}
