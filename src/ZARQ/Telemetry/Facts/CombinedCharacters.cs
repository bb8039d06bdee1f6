/*
 * Gives both characters of a pair one shared name for the telemetry, so that values stored under
 * that name belong to the pair.
 */
using System.Linq;
using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Pairs that come, and are reported, together.</summary>
internal static class CombinedCharacters
{
    private static readonly CombinedCharactersData[] COMBINED_CHARACTERS_DATAS =
    [
        new("dino_tamblo&dino_brindo", CharacterName.DINO_TAMBLO, CharacterName.DINO_BRINDO),
        new("dino_lirra&dino_grumo", CharacterName.DINO_LIRRA, CharacterName.DINO_GRUMO),
        new("dino_saurin&dino_pelko", CharacterName.DINO_SAURIN, CharacterName.DINO_PELKO),
        new("moto_lirra&moto_grumo", CharacterName.MOTO_LIRRA, CharacterName.MOTO_GRUMO),
        new("moto_tamblo&moto_pelko", CharacterName.MOTO_TAMBLO, CharacterName.MOTO_PELKO),
    ];

    /// <summary>
    /// DINO_TAMBLO and DINO_BRINDO both give "dino_tamblo&amp;dino_brindo"; a character without a
    /// pair gives its own enum name. The first matching pair wins, so a character should stand in
    /// only one.
    /// </summary>
    public static string TryGetName(CharacterName character)
        => COMBINED_CHARACTERS_DATAS.FirstOrDefault(pair => pair.CharacterNames.Contains(character))?.TelemetryName ?? character.ToString();

    private sealed record CombinedCharactersData(string TelemetryName, params CharacterName[] CharacterNames);
}
