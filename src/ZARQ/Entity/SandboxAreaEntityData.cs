using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using ZARQ.WorldObjects;

namespace ZARQ.Entity;

/// <summary>What an area holds: its treats and its activities.</summary>
public sealed class SandboxAreaEntityData : EntityData
{
    private float m_TotalTreatsToCollect;
    private readonly List<SandboxActivityData> m_ActivityDatas = new(50);

    public SandboxAreaEntityData(string id, Vector3 worldPosition, Vector3 eulerAngles, float totalTreatsToCollect, List<SandboxActivityData> activityDatas)
        : base(id, worldPosition, eulerAngles)
    {
        m_TotalTreatsToCollect = totalTreatsToCollect;
        m_ActivityDatas.AddRange(activityDatas);
    }

    public SandboxAreaEntityData(Hashtable table) : base(table)
    {
    }

    public float TotalTreatsToCollect => m_TotalTreatsToCollect;

    public List<SandboxActivityData> ActivityDatas => m_ActivityDatas;
}
