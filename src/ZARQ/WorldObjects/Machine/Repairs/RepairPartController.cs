using System.Collections;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>The missing part of a broken thing.</summary>
public class RepairPartController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "Fixed";

    private const float MountingSeconds = 0.45f;

    [Authored, TypeSafeEnum(typeof(eRepairType))]
    protected string m_RepairType = "";

    [Authored]
    protected Transform m_RepairPartTransform;

    /// <summary>The place of the mounted part.</summary>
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

    private Tween m_Sequence;
    private bool m_IsFixed;

    /// <summary>Null for parts that only have an id.</summary>
    public eRepairType RepairType => string.IsNullOrEmpty(m_RepairType) ? null : (eRepairType)m_RepairType;

    /// <summary>The only thing to which the part belongs; null if it fits several.</summary>
    [AliveOrNull]
    public RepairController RepairTarget => m_RepairTarget;

    /// <summary>The part has been built in.</summary>
    public bool IsFixed => m_IsFixed;

    /// <summary>The id of the one thing it fits; empty when it fits all of its type.</summary>
    public string RepairPartID { get; set; } = "";

    public override void Dispose()
    {
        m_Sequence?.Kill();
        base.Dispose();
    }

    /// <summary>Takes it out of the pup's hold.</summary>
    public void ReleaseObjectFromCharacter()
    {
        if (Pup is not { } pup)
        {
            return;
        }
        pup.GetCharacterController<BasePickupController>()?.ReleaseObjectWithoutDrop(m_SendTelemetryGameEvent);
        // The pup stops here, wherever it was sent.
        pup.StopMovementHint();
        if (!m_SendTelemetryGameEvent)
        {
            PickupStateChangeGameEvent.SendEvent(WorldObjectPickupBehaviour.ePickupType.None, availableToPickup: false, performTrackerCleanup: true);
        }
        m_IsFixed = true;
        IfAlive(WorldObject)?.SaveState();
    }

    public void MoveToRepairAnchor()
    {
        if (!Alive(m_RepairPartTransform) || !Alive(m_FixedRepairPartAnchor))
        {
            return;
        }
        m_Sequence?.Kill();
        m_RepairPartTransform.SetParent(m_FixedRepairPartAnchor);
        m_Sequence = Tweens.Sequence()
            .Append(m_RepairPartTransform.TweenLocalPosition(Vector3.Zero, MountingSeconds).WithEase(Ease.InQuint))
            .Join(m_RepairPartTransform.TweenLocalRotation(Vector3.Zero, MountingSeconds).WithEase(Ease.InQuint))
            .Join(m_RepairPartTransform.TweenScale(1, MountingSeconds).WithEase(Ease.InQuint));
    }

    /// <summary>Hides the part, which is now shown by the repaired thing. Its model may have another parent by now.</summary>
    public void Hide()
    {
        SceneObject.SetActive(false);
        if (Alive(m_RepairPartTransform) && !m_RepairPartTransform.IsChildOf(Transform))
        {
            m_RepairPartTransform.SceneObject.SetActive(false);
        }
    }

    /// <summary>Puts it back where it lay at first.</summary>
    public void ResetObject()
    {
        m_IsFixed = false;
        IfAlive(m_RepairPartTransform)?.SceneObject.SetActive(true);
        IfAlive(m_SaveController)?.DoResetControllerData();
        Transform.Position = m_SpawnAnchor.Position;
    }

    public virtual Hashtable Serialize() => m_IsFixed ? new Hashtable { [SAVE_KEY] = true } : null;

    public virtual void Deserialize(Hashtable data)
    {
        if (data.ContainsKey(SAVE_KEY))
        {
            m_IsFixed = true;
            SceneObject.SetActive(false);
        }
    }
}
