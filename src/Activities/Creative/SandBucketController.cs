using System.Collections;
using Engine.Motion;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A bucket whose sand becomes a tower. Set down, it pays a treat; a little later it is used up.</summary>
public class SandBucketController : WorldObjectBaseController, ISerializable
{
    public const string DISABLED_KEY = "IS_DISABLED";

    private const string PUT_TRIGGER = "Put";

    // In seconds.
    private const float MOVE_TO_DURATION = 0.5f;
    private const float TIME_TO_USED = 4;

    /// <summary>The shape of its tower.</summary>
    [Authored]
    private CastleCrafterBehaviour.eType m_Type;

    [Authored, Needed]
    private WorldObjectContext m_Context;

    [Authored]
    private Animator m_BucketAnimator;

    /// <summary>Used up.</summary>
    [Authored, Needed]
    private WorldObjectState m_DisabledState;

    [Authored]
    private FloatingBehaviour m_FloatingBehaviour;

    /// <summary>Whether it has a place of its own in the castle.</summary>
    [Authored]
    private bool m_UseFinalPlacementForDrop;

    [Authored]
    private Transform m_CustomDropPlacement;

    [Authored]
    private bool _triggerBehaviourOnMoveDone;

    [Authored]
    private WorldObjectBehavior _behaviourToTriggerOnMoveDone;

    private readonly ManualUpdateTimer m_Timer = new(TIME_TO_USED) { IsHandlingPauseManager = true };
    private Tween m_MoveToTweener;
    private TreatPayoffBehaviour m_TreatPayoff;
    private bool m_IsDisabled;

    public SandBucketController() => Run(m_Timer, OnTimerDone);

    public CastleCrafterBehaviour.eType Type
    {
        get => m_Type;
        set => m_Type = value;
    }

    public bool UseFinalPlacementForDrop => m_UseFinalPlacementForDrop;

    [AliveOrNull]
    public Transform CustomDropPlacement => m_CustomDropPlacement;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_TreatPayoff = worldObject.GetBehaviour<TreatPayoffBehaviour>();
    }

    /// <summary>Sets it down.</summary>
    /// <param name="copyTargetTransform">It stands there as the target does.</param>
    public void Animate(Transform target, bool copyTargetTransform)
    {
        m_MoveToTweener?.Kill();
        if (copyTargetTransform)
        {
            IfAlive(m_FloatingBehaviour)?.DeactivateBehavior();
            Transform.Rotation = target.Rotation;
        }
        m_MoveToTweener = Transform.TweenPosition(target.Position, MOVE_TO_DURATION).WithEase(Ease.Linear).OnCompleted(() =>
        {
            if (_triggerBehaviourOnMoveDone)
            {
                IfAlive(_behaviourToTriggerOnMoveDone)?.TriggerBehavior();
            }
        });
        IfAlive(m_BucketAnimator)?.SetTrigger(PUT_TRIGGER);
        // Its tower is saved by now.
        m_IsDisabled = true;
        WorldObject.SaveState();
        m_Timer.Start();
        IfAlive(m_TreatPayoff)?.TriggerBehavior();
    }

    public virtual Hashtable Serialize() => new() { [DISABLED_KEY] = m_IsDisabled };

    public virtual void Deserialize(Hashtable data)
    {
        m_IsDisabled = data.GetValue(DISABLED_KEY, m_IsDisabled);
        if (m_IsDisabled)
        {
            WorldObject.SetInitialState(m_DisabledState);
        }
    }

    private void OnTimerDone() => m_Context.SetState(m_DisabledState);
}
