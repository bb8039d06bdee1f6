using ZARQ.Characters;

namespace ZARQ.Worlds;

/// <summary>Which packs of content there are, and what each brings.</summary>
public static class ZARQStore
{
    /// <summary>Lets developers play what isn't out yet.</summary>
    public static bool AreUnreleasedPacksActive { get; set; }

    public static CharacterName GetUnlockCharacterFromPackName(string packName) => CharacterName.NONE;

    /// <summary>Asks by the name that assets have, such as "DinoTamblo".</summary>
    public static bool IsCharacterAvailableInGame(string characterName) => false;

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
