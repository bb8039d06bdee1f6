using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>How the player comes to another pup.</summary>
public struct CharacterSwapData
{
    public CharacterName CharacterName;

    /// <summary>The pup always comes to the player, and close.</summary>
    public bool ForceSpawnNear;

    public bool ShowLoadingIcon;

    /// <summary>Changes at once instead of after half a second.</summary>
    public bool SnapTransition;

    /// <summary>The place of the new pup.</summary>
    public Vector3? SpawnPosition;

    /// <summary>The player changes to another world, so the pup's current action doesn't matter.</summary>
    public bool WorldTeleport;

    /// <summary>A world object asked for the pup.</summary>
    public bool ForInteraction;

    public bool IgnoreLockedStatus;
}
