using Engine.Objects;

namespace ZARQ.Entity;

/// <summary>Stands in a scene for a record: content is written with these, and the records are taken from them.</summary>
public class Entity : SceneComponent
{
    [Authored]
    protected string m_Id = "";

    protected EntityData m_Data;

    public string Id => m_Id;

    public EntityData Data => m_Data;

    public void SetId()
    {
    }

    public void ResetId()
    {
    }

    public virtual EntityData Serialize() => null;
}
