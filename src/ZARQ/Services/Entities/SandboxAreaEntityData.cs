using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Roded.Extensions;
using ZARQ.WorldObjects;

namespace ZARQ.Entity;

/// <summary>The treats and activities of an area.</summary>
public sealed class SandboxAreaEntityData : EntityData
{
    private const string TOTAL_TREATS_TO_COLLECT_SAVE_KEY = "TotalTreatsToCollect";
    private const string SANDBOX_ACTIVITY_DATA_SAVE_KEY = "SanboxActivityData";

    private readonly List<SandboxActivityData> m_ActivityDatas = new(50);
    private float m_TotalTreatsToCollect;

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

    public override Hashtable Serialize()
    {
        var table = base.Serialize();
        table[TOTAL_TREATS_TO_COLLECT_SAVE_KEY] = m_TotalTreatsToCollect;
        table[SANDBOX_ACTIVITY_DATA_SAVE_KEY] = new ArrayList(m_ActivityDatas.Select(static activity => activity.SerializeRecord()).Where(static data => data is not null).ToArray());
        return table;
    }

    public override void Deserialize(Hashtable table)
    {
        base.Deserialize(table);
        m_TotalTreatsToCollect = table.GetValue(TOTAL_TREATS_TO_COLLECT_SAVE_KEY, 0f);
        if (table.TryGetValue(SANDBOX_ACTIVITY_DATA_SAVE_KEY, out ArrayList activities))
        {
            m_ActivityDatas.Clear();
            m_ActivityDatas.AddRange(activities.OfType<Hashtable>().Select(static data => new SandboxActivityData(data)));
        }
    }
}
