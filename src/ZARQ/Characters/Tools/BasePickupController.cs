using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>What a pup carries things with, one at a time: its mouth, a claw, a fork, a winch.</summary>
public class BasePickupController : BaseCharacterController, IWinchLineVisual
{
    public const float MIN_PICKUP_DISTANCE_IN_VEHICLE = 2;
    public const float MIN_PICKUP_DISTANCE_ON_FOOT = 1.5f;
    public const float MIN_PICKUP_HEIGHT = 4;

    [Authored]
    protected bool m_UseCustomMinPickupDistance;

    [Authored]
    protected float m_CustomMinPickupDistance;

    /// <summary>Where the carried thing hangs; without one, at this object.</summary>
    [Authored]
    protected Transform m_AttachmentAnchor;

    [Authored]
    protected List<ParticleEmitter> m_MuzzleFlashParticles = [];

    /// <summary>It only needs to see the thing.</summary>
    [Authored]
    protected bool m_CanPickupFromRange;

    /// <summary>Where the thing goes once it is picked up.</summary>
    [Authored]
    protected Transform m_PostPickupAnchor;

    [Authored]
    protected string m_PickUpSFX;

    [Authored]
    protected string m_DropSFX;

    /// <summary>Once: when the pickup, drop, attaching or detaching that is under way has ended.</summary>
    public virtual event Action OnComplete
    {
        add { }
        remove { }
    }

    /// <summary>A pickup begins.</summary>
    public event Action OnPickupBegin
    {
        add { }
        remove { }
    }

    /// <summary>The thing is in its place on the pup.</summary>
    public event Action OnPickup
    {
        add { }
        remove { }
    }

    /// <summary>The pup has let go of it.</summary>
    public event Action OnDrop
    {
        add { }
        remove { }
    }

    [AliveOrNull]
    public WorldObject PickupTarget => null;

    [AliveOrNull]
    public WorldObjectPickupBehaviour PickupBehaviour => null;

    public bool CharacterSequenceComplete => false;

    public bool CanPickupFromRange => m_CanPickupFromRange;

    public Transform AttachmentAnchor
    {
        get => IfAlive(m_AttachmentAnchor) ?? Transform;
        protected set => m_AttachmentAnchor = value;
    }

    public virtual bool AreSlotsFull => false;

    public virtual void StartPickupSequence(WorldObject worldObject, WorldObjectPickupBehaviour pickupBehaviour)
    {
    }

    /// <summary>Puts the carried thing down here; what is not allowed here goes back to where it came from.</summary>
    public virtual void TryDropItem(params KeyValuePair<string, object>[] optionalParameters)
    {
    }

    /// <summary>Somebody else has taken the thing.</summary>
    public virtual void ReleaseObjectWithoutDrop(bool sendEvent, params KeyValuePair<string, object>[] optionalParameters)
    {
    }

    /// <summary>Puts the carried thing back to where it was picked up.</summary>
    public void ReturnObject()
    {
    }

    public void ScalePickedUpObject(float ratio, float duration, Ease ease)
    {
    }

    public virtual void Attach(WorldObjectAttachInteractionController attachController, Transform customRotateTowardAnchor, bool updateAttach)
    {
    }

    public virtual void Detach()
    {
    }

    /// <param name="overridePickupDistance">In metres; 0 for the tool's own reach.</param>
    public virtual bool IsAtPositionToPickup(WorldObject worldObject, float overridePickupDistance) => false;

    /// <summary>Ends at once a pickup that has begun.</summary>
    public virtual void TryFinishPickupSequence()
    {
    }

    protected virtual float GetMinPickupDistance() => MIN_PICKUP_DISTANCE_IN_VEHICLE;

    protected virtual void DoCharacterPickupSequence(bool animateToAnchor)
    {
    }

    protected virtual void OnCharacterSequenceCompleted()
    {
    }

    protected virtual void OnItemPickedUp()
    {
    }

    protected virtual void DoCharacterAttachSequence(bool keepUpdatingPosition)
    {
    }

    protected virtual void DoCharacterDetachSequence()
    {
    }

    protected virtual void PlaySFX()
    {
    }

    protected virtual void FaceTarget(WorldObjectPickupBehaviour pickupBehaviour)
    {
    }
}
