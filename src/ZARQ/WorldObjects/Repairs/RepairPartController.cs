using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A part that lies somewhere and belongs to a broken thing.</summary>
public class RepairPartController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Fixed";

    [Authored]
    protected string m_RepairType = "";

    [Authored]
    protected Transform m_RepairPartTransform;

    /// <summary>Where it sits when it is mounted.</summary>
    [Authored]
    protected Transform m_FixedRepairPartAnchor;

    [Authored]
    protected Transform m_SpawnAnchor;

    [Authored]
    protected bool m_SendTelemetryGameEvent = true;

    [Authored]
    protected RepairController m_RepairTarget;

    [Authored]
    protected WorldObjectSaveLoadController m_SaveController;

    public eRepairType RepairType => m_RepairType;

    /// <summary>What it belongs to, where it can't belong to another.</summary>
    public RepairController RepairTarget => m_RepairTarget;

    /// <summary>It has been used.</summary>
    public bool IsFixed => false;

    public string RepairPartID { get; set; } = "";

    /// <summary>Takes it out of the pup's hold.</summary>
    public void ReleaseObjectFromCharacter()
    {
    }

    public void MoveToRepairAnchor()
    {
    }

    /// <summary>Puts it back where it lay at first.</summary>
    public void ResetObject()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
