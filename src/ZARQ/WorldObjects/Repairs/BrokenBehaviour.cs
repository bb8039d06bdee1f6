using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A broken thing that waits for a pup with the right part.</summary>
public class BrokenBehaviour : CompassTargetBehaviour
{
    /// <summary>Where a tap sends the pup; to the object when there is none.</summary>
    [Authored]
    protected Transform m_TapToMoveToAnchor;

    [Authored]
    protected bool _showHintVFXOnActivate;

    protected RepairController m_RepairController;

    /// <summary>The player's pup holds the right part and is free to use it.</summary>
    protected bool CanStartRepair => false;
}
