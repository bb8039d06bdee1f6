namespace ZARQ.NPC;

/// <summary>How far an errand is. The numbers are kept in files.</summary>
public enum eMissionProgressionState
{
    /// <summary>There is nothing to ask for.</summary>
    NONE = 0,

    /// <summary>The next errand is being chosen.</summary>
    IDLE = 1,

    /// <summary>The missing thing is still in the picture.</summary>
    NOT_READY = 2,

    STANDBY = 3,
    ACTIVE = 4,
    CANCELLED = 5,
}
