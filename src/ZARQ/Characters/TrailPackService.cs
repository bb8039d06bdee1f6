using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>The bikers who race through the town.</summary>
public class TrailPackService : SerializedService
{
    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.NPCMission;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.NPCMission;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.NPCMission;

    /// <summary>The biker who is in the town.</summary>
    [AliveOrNull]
    public Character Character => null;
}
