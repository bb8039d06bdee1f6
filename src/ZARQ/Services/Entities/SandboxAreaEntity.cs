using System.Collections.Generic;
using ZARQ.WorldObjects;

namespace ZARQ.Entity;

/// <summary>Stands at the top of an area and counts its treats and activities for the area's record.</summary>
public sealed class SandboxAreaEntity : Entity
{
    public override EntityData Serialize()
    {
        SetId();
        var treats = GetComponentsInChildren<TreatController>(includeInactive: true).Count;
        var activities = new List<SandboxActivityData>();
        foreach (var data in GetComponentsInChildren<WorldObjectData>(includeInactive: true))
        {
            if (data.MakeActivityRecord() is { } activity)
            {
                activity.ValidateIntegrity(data);
                activities.Add(activity);
            }
        }
        return m_Data = new SandboxAreaEntityData(m_Id, Transform.Position, Transform.Euler, treats, activities);
    }
}
