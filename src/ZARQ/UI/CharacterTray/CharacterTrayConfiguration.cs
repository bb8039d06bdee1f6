using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations;

namespace ZARQ.UI;

/// <summary>Which pups that can't be played yet are shown in which worlds.</summary>
public sealed class CharacterTrayConfiguration
{
    private const string LocationsKey = "LockedCharacterTrayLocations";
    private const string WorldKey = "World";
    private const string CharactersKey = "LockedCharacters";

    private readonly List<LockedCharactersWorldsEntry> m_Entries;

    public CharacterTrayConfiguration()
        => m_Entries = [.. (ConfigurationManager.Instance.GetObjectValue(LocationsKey, null) as IEnumerable ?? Enumerable.Empty<object>()).OfType<IDictionary>()
            .Select(static entry => new LockedCharactersWorldsEntry(entry[WorldKey] as string, [.. (entry[CharactersKey] as IEnumerable ?? Enumerable.Empty<object>()).OfType<string>()]))];

    public bool ShowLockedCharacterInWorld(string world, string character) => m_Entries.Exists(entry => entry.World == world && entry.LockedCharacters.Contains(character));

    /// <summary>Of several entries for a world the last one counts.</summary>
    public List<string> LockedCharactersToShow(string world) => m_Entries.FindLast(entry => entry.World == world)?.LockedCharacters ?? [];

    public sealed record LockedCharactersWorldsEntry(string World, List<string> LockedCharacters);
}
