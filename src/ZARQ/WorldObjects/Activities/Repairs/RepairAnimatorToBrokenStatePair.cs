using System;
using Engine.Motion;

namespace ZARQ.WorldObjects;

/// <summary>Which pose an animator takes while its thing is broken.</summary>
[Serializable]
public sealed class RepairAnimatorToBrokenStatePair
{
    public Animator m_Animator;
    public string m_BrokenStateName;
}
