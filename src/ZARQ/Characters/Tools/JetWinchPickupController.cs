using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The winch of the jets, which holds each kind of spare part at a place of its own.</summary>
public sealed class JetWinchPickupController : LirraWinchPickupController
{
    [Authored]
    private bool _followTargetPosition = true;

    [Authored]
    private bool _followTargetRotation = true;

    /// <summary>If a kind has two entries, the last one counts.</summary>
    [Authored]
    private List<RepairObjectSettings> _repairObjectSettings = [];

    protected override void FaceTarget(WorldObjectPickupBehaviour pickupBehaviour)
    {
        var onFacing = () => DoCharacterPickupSequence(pickupBehaviour.AnimateToCharacterAnchor);
        if (m_Character.GetCharacterController<FacingTargetController>() is not { } facing)
        {
            onFacing();
            return;
        }
        var place = PickupTarget.Transform.Position;
        if (FindSettings() is { InvertLookAtTarget: true })
        {
            // The other side of the world's middle: jets turn their backs to parts on its rim.
            place = -place;
        }
        facing.RotateTowardTarget(place, false, onFacing);
    }

    protected override void DoCharacterPickupSequence(bool animateToAnchor)
    {
        if (FindSettings() is { } settings)
        {
            AttachmentAnchor = settings.AttachmentAnchor;
        }
        base.DoCharacterPickupSequence(animateToAnchor);
    }

    protected override void UpdateWinchPosition()
    {
        var hook = WinchObject.Transform;
        var (position, rotation) = (hook.Position, hook.LocalRotation);
        base.UpdateWinchPosition();
        if (!_followTargetPosition)
        {
            hook.Position = position;
        }
        if (!_followTargetRotation)
        {
            hook.LocalRotation = rotation;
        }
    }

    private RepairObjectSettings FindSettings()
        => PickupTarget?.GetController<RepairPartController>() is { } part ? _repairObjectSettings.FindLast(known => known.RepairType == part.RepairType.Value) : null;
}

/// <summary>How a jet carries one kind of spare part.</summary>
[Serializable]
public sealed class RepairObjectSettings
{
    public string RepairType;
    public Transform AttachmentAnchor;

    /// <summary>The jet turns its back to the part.</summary>
    public bool InvertLookAtTarget;
}
