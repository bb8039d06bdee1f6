using System;
using Engine.Objects;

namespace ZARQ.Entity;

/// <summary>Stands in a scene for a record: content is written with these, and the records are taken from them.</summary>
public class Entity : SceneComponent
{
    [Authored]
    protected string m_Id = "";

    protected EntityData m_Data;

    /// <summary>The object's own, unless another was given.</summary>
    public string Id => m_Id != "" ? m_Id : SceneObject.StableId;

    /// <summary>The record that was taken last.</summary>
    public EntityData Data => m_Data;

    /// <summary>Gives it an id unless it has one: the object's own, or a new one.</summary>
    public void SetId()
    {
        if (m_Id == "")
        {
            m_Id = SceneObject.StableId != "" ? SceneObject.StableId : Guid.NewGuid().ToString();
        }
    }

    public void ResetId()
    {
        m_Id = "";
        SetId();
    }

    public virtual EntityData Serialize()
    {
        SetId();
        return m_Data = new EntityData(m_Id, Transform.Position, Transform.Euler);
    }
}
