using System.Collections;
using Engine.Numbers;

namespace ZARQ.Entity;

/// <summary>The kinds of records, where other data names a record by kind and id.</summary>
public enum eEntityDataType
{
    EntityData = 0,
    LockedItemEntityData = 1,
    NPCMissionEntityData = 2,
    PickupTargetEntityData = 3,
    SandboxAreaEntityData = 4,
}

/// <summary>A point of a location that the game must know without the location being loaded, such as where one arrives.</summary>
public class EntityData : ISerializable
{
    public const string TYPE_KEY = "TYPE";

    protected const string ID_KEY = "ID";
    protected const string WORLD_POSITION_X_KEY = "PosX";
    protected const string WORLD_POSITION_Y_KEY = "PosY";
    protected const string WORLD_POSITION_Z_KEY = "PosZ";
    protected const string EULER_ANGLES_X_KEY = "AngleX";
    protected const string EULER_ANGLES_Y_KEY = "AngleY";
    protected const string EULER_ANGLES_Z_KEY = "AngleZ";

    protected Vector3 m_WorldPosition;
    protected Vector3 m_EulerAngles;
    protected string m_Id = "";

    public EntityData(string id, Vector3 worldPosition, Vector3 eulerAngles) => (m_Id, m_WorldPosition, m_EulerAngles) = (id, worldPosition, eulerAngles);

    public EntityData(Hashtable table) => Deserialize(table);

    public string Id => m_Id;

    public Vector3 WorldPosition => m_WorldPosition;

    /// <summary>In degrees.</summary>
    public Vector3 EulerAngles => m_EulerAngles;

    public virtual Hashtable Serialize() => [];

    public virtual void Deserialize(Hashtable table)
    {
    }
}
