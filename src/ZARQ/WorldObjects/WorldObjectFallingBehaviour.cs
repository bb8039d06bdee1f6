using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a thing that was dropped fall to the ground beside the pup.</summary>
public class WorldObjectFallingBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_SnapXZToNavMesh;

    [Authored]
    protected WorldObjectState m_StateOverrideOnDone;

    [Authored]
    protected bool _addOffsetToFallingPosition;

    [Authored]
    protected Vector3 _fallingPointOffset;

    /// <summary>Where it falls from the next time.</summary>
    public Vector3? OverridePosition { get; set; }
}
