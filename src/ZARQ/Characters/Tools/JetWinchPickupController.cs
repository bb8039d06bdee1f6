using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The winch of the jets, which holds each kind of spare part at a place of its own.</summary>
public class JetWinchPickupController : LirraWinchPickupController
{
    [Authored]
    protected bool _followTargetPosition = true;

    [Authored]
    protected bool _followTargetRotation = true;

    [Authored]
    protected List<RepairObjectSettings> _repairObjectSettings = [];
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
