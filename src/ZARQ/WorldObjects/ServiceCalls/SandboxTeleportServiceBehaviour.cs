using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Takes the pup to another place.</summary>
public class SandboxTeleportServiceBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Location m_DestinationLocationID;

    /// <summary>Where it arrives; the place's own anchor when empty.</summary>
    [Authored]
    protected string m_SpawnCharacterEntityID = "";

    [Authored]
    protected bool m_RestartContextIfPayoff;

    [Authored]
    protected bool m_ShowLoadingBeforeTeleport = true;

    [Authored]
    protected bool m_HideLoadingAfterTeleport = true;
}
