using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Entity;

namespace ZARQ.WorldObjects;

/// <summary>A broken thing that becomes whole when a pup brings the part it lacks.</summary>
public class RepairController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Fixed";

    [Authored]
    protected string m_RepairType = "";

    [Authored]
    protected bool m_SetCharacterToPayoffStateOnRepairDone = true;

    [Authored]
    protected Transform m_RepairPartAnchor;

    [Authored]
    protected SceneObject m_BrokenObject;

    [Authored]
    protected Transform m_FixedObject;

    [Authored]
    protected List<ParticleEmitter> m_GenericPayoffFxs = [];

    [Authored]
    protected List<string> m_OnRepairedSFX = [];

    /// <summary>Only its own part will do, not any of the type.</summary>
    [Authored]
    protected bool m_UseRepairIDMatching;

    [Authored]
    protected RepairPartController m_RepairPartController;

    [Authored]
    protected WorldObjectState m_RepairedInitialState;

    [Authored]
    protected WorldObjectSaveLoadController m_SaveController;

    [Authored]
    protected PickupTargetEntity m_Data;

    public enum eRepairState
    {
        BROKEN = 0,
        REPAIRING = 1,
        REPAIRED = 2,
    }

    public eRepairType RepairType => m_RepairType;

    public PickupTargetEntityData Data => null;

    public bool CanRepair(string matchingID) => false;

    public void Repair(RepairPartController part)
    {
    }

    /// <summary>It is to be mended again; how it looks stays as it is.</summary>
    public void Break()
    {
    }

    public virtual Hashtable Serialize() => null;

    public virtual void Deserialize(Hashtable data)
    {
    }
}
