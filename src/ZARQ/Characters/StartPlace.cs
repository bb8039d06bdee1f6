using System;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>Starts the game with the pup beside a thing of the town, for people who are making that thing.</summary>
public static class StartPlace
{
    // In metres: a little to the side and before it, so that both are seen.
    private static readonly Vector3 s_distance = new(2.6f, 0, -4);

    /// <summary>The thing's name, which is that of its file. Empty begins where the pup was last.</summary>
    public static string Thing { get; set; } = "";

    /// <summary>The usual pup in the costume of the thing's world, or another pup that has one.</summary>
    public static CharacterName Dress(CharacterName usual, Predicate<CharacterName> exists)
    {
        if (Thing.Length == 0 || AssetKeys.PathOf(Thing)?.Split('/') is not [_, var area, ..] || !Enum.TryParse<Location>(area, out var location))
        {
            return usual;
        }
        var name = GameConstants.GetBaseCharacterNameString(usual);
        var there = GameConstants.GetAllCharactersOfWorld(GameConstants.GetWorld(location))?.FindAll(exists) ?? [];
        var dressed = there.OrderByDescending(pup => GameConstants.GetBaseCharacterNameString(pup) == name).FirstOrDefault();
        return dressed == default ? usual : dressed;
    }

    /// <summary>Null for the usual place.</summary>
    public static Vector3? Find()
    {
        if (Thing.Length == 0)
        {
            return null;
        }
        if (AssetKeys.PathOf(Thing) is { } path && Resources.Load<SceneObject>(path) is { } thing)
        {
            return thing.Transform.Position + s_distance;
        }
        EngineLog.Error($"There is no thing called {Thing} to begin at; it is called like its file.");
        return null;
    }
}
