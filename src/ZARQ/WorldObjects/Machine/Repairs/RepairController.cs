using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// A broken thing that is repaired when a pup brings the missing part. It counts as repaired once the part is handed over,
/// so a player who leaves early doesn't have to bring the part again.
/// </summary>
public class RepairController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Fixed";

    private const string UnpaidSaveKey = "Unpaid";

    private const float PartFlightSeconds = 0.5f;

    [Authored, TypeSafeEnum(typeof(eRepairType))]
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

    /// <summary>The missing part; null for the first fitting one that is brought.</summary>
    [Authored]
    protected RepairPartController m_RepairPartController;

    [Authored]
    protected WorldObjectState m_RepairedInitialState;

    /// <summary>The initial state if the player left while the part was being mounted. The treats are still paid in it.</summary>
    [Authored]
    protected WorldObjectState m_UnpaidInitialState;

    [Authored]
    protected WorldObjectSaveLoadController m_SaveController;

    /// <summary>The compass leads a pup with the part here. The id identifies the thing.</summary>
    [Authored]
    protected PickupTargetEntity m_Data;

    private eRepairState repairState;
    private Tween m_RepairPartSequence;

    public enum eRepairState
    {
        BROKEN = 0,
        REPAIRING = 1,
        REPAIRED = 2,
    }

    /// <summary>Null for things that only have an id.</summary>
    public eRepairType RepairType => string.IsNullOrEmpty(m_RepairType) ? null : (eRepairType)m_RepairType;

    public bool IsBroken => repairState == eRepairState.BROKEN;

    public PickupTargetEntityData Data => IfAlive(m_Data)?.Data as PickupTargetEntityData;

    /// <summary>The part finds its thing by this id.</summary>
    public string Id => Data?.Id ?? IfAlive(m_Data)?.Id;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (Alive(m_FixedObject) && repairState != eRepairState.REPAIRED)
        {
            m_FixedObject.SceneObject.SetActive(false);
        }
        if (m_UseRepairIDMatching && Alive(m_RepairPartController))
        {
            m_RepairPartController.RepairPartID = Id;
        }
    }

    public override void Dispose()
    {
        m_RepairPartSequence?.Kill();
        base.Dispose();
    }

    public bool CanRepair(string matchingID)
        => repairState == eRepairState.BROKEN && (!m_UseRepairIDMatching || (!string.IsNullOrEmpty(Id) && Id == matchingID));

    /// <summary>A part that knows the id of its thing fits nothing else; the others fit all of their type.</summary>
    public bool Fits(RepairPartController part)
        => m_UseRepairIDMatching || !string.IsNullOrEmpty(part.RepairPartID) ? !string.IsNullOrEmpty(Id) && Id == part.RepairPartID : part.RepairType is { } type && type == RepairType;

    public void Repair(RepairPartController part)
    {
        if (!CanRepair(part.RepairPartID))
        {
            return;
        }
        if (!Alive(m_RepairPartController))
        {
            m_RepairPartController = part;
        }
        repairState = eRepairState.REPAIRING;
        WorldObject.ForceEndCurrentState();
        m_RepairPartController.ReleaseObjectFromCharacter();
        MoveRepairPart();
    }

    /// <summary>The thing needs to be repaired again. Its look doesn't change.</summary>
    public void Break()
    {
        repairState = eRepairState.BROKEN;
        IfAlive(IfAlive(WorldObject)?.WorldObjectData)?.SetActivityCompleted(false);
        IfAlive(m_SaveController)?.DoResetControllerData();
    }

    public virtual Hashtable Serialize() => repairState switch
    {
        eRepairState.BROKEN => null,
        eRepairState.REPAIRING => new Hashtable { [SAVE_KEY] = true, [UnpaidSaveKey] = true },
        _ => new Hashtable { [SAVE_KEY] = true },
    };

    public virtual void Deserialize(Hashtable data)
    {
        if (!data.ContainsKey(SAVE_KEY))
        {
            return;
        }
        IfAlive(m_FixedObject)?.SceneObject.SetActive(true);
        IfAlive(m_BrokenObject)?.SetActive(false);
        IfAlive(m_RepairPartController)?.Hide();
        repairState = eRepairState.REPAIRED;
        var state = data.ContainsKey(UnpaidSaveKey) && Alive(m_UnpaidInitialState) ? m_UnpaidInitialState : m_RepairedInitialState;
        if (Alive(state))
        {
            WorldObject.SetInitialState(state);
        }
    }

    private void MoveRepairPart()
    {
        m_RepairPartSequence?.Kill();
        var part = m_RepairPartController.Transform;
        part.SetParent(m_RepairPartAnchor);
        m_RepairPartController.MoveToRepairAnchor();
        m_RepairPartSequence = Tweens.Sequence()
            .Append(part.TweenLocalPosition(Vector3.Zero, PartFlightSeconds).WithEase(Ease.InQuint))
            .Join(part.TweenLocalRotation(Vector3.Zero, PartFlightSeconds).WithEase(Ease.InQuint))
            .OnCompleted(OnRepairPartMoveDone);
        WorldObject.SaveState();
    }

    private void OnRepairPartMoveDone()
    {
        m_RepairPartSequence = null;
        if (Alive(m_FixedObject) && Alive(m_BrokenObject))
        {
            m_FixedObject.SceneObject.SetActive(true);
            m_BrokenObject.SetActive(false);
            IfAlive(m_RepairPartController)?.Hide();
        }
        foreach (var effect in m_GenericPayoffFxs)
        {
            IfAlive(effect)?.Play();
        }
        OnRepairDone();
    }

    private void OnRepairDone()
    {
        repairState = eRepairState.REPAIRED;
        WorldObject.ForceEndCurrentState();
        if (m_SetCharacterToPayoffStateOnRepairDone)
        {
            Pup?.CharacterContext?.SetState(eCharacterStateID.PAYOFF);
        }
        m_OnRepairedSFX.ForEach(SFX.Play);
        WorldObjectInteractionGameEvent.SendEvent(null, WorldObject, WorldObjectInteractionGameEvent.eEventType.REPAIRED);
    }
}
