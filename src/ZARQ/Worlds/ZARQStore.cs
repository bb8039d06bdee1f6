using Roded.Extensions;
using ZARQ.Characters;
using ZARQ.Store;

namespace ZARQ.Worlds;

/// <summary>Lists all packs of content and their items.</summary>
public static class ZARQStore
{
    /// <summary>Developers can play content that hasn't been released.</summary>
    public static bool AreUnreleasedPacksActive { get; set; }

    /// <summary>The pup that the pack is called after, or else the first thing in it.</summary>
    public static CharacterName GetUnlockCharacterFromPackName(string packName)
        => GameConstants.TryParse(packName, out var character) || GameConstants.TryParse(packName.AssetNameToEnum(), out character)
            || PackDefinition.Instance.GetPack(packName)?.Items is [var first, ..] && GameConstants.TryParse(first.Name.AssetNameToEnum(), out character)
                ? character
                : CharacterName.NONE;

    public static bool IsReleased(string packName)
        => AreUnreleasedPacksActive || (GetUnlockCharacterFromPackName(packName) is not CharacterName.NONE and var pup && GameConstants.IsAvailableInGame(pup));

    /// <summary>Asks by the name that assets have, such as "DinoTamblo".</summary>
    public static bool IsCharacterAvailableInGame(string characterName)
        => GameConstants.TryParse(characterName.AssetNameToEnum(), out var character) && GameConstants.IsAvailableInGame(character);

    public static bool IsPackFromWorld(World world, string packName)
        => GameConstants.WorldPacks.TryGetValue(world, out var packs) && packs.Contains(packName);

    public static World GetWorldTypeFromPackName(string packName)
    {
        foreach (var (world, packs) in GameConstants.WorldPacks)
        {
            if (packs.Contains(packName))
            {
                return world;
            }
        }
        return World.NONE;
    }
}
