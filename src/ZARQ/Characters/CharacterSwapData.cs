using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>How the player comes to another pup.</summary>
public struct CharacterSwapData
{
    public CharacterName CharacterName;

    /// <summary>The pup always comes to the player, and close.</summary>
    public bool ForceSpawnNear;

    public bool ShowLoadingIcon;

    /// <summary>At once instead of after half a second.</summary>
    public bool SnapTransition;

    /// <summary>Where the pup comes to.</summary>
    public Vector3? SpawnPosition;

    /// <summary>The player goes to another world: what the pup is doing doesn't matter.</summary>
    public bool WorldTeleport;

    /// <summary>A world object asked for the pup.</summary>
    public bool ForInteraction;

    public bool IgnoreLockedStatus;
}
