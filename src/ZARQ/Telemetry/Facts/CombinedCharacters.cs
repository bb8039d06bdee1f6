using System.Linq;
using ZARQ.Characters;

namespace ZARQ.Telemetry;

/// <summary>Pairs that come, and are reported, together.</summary>
internal static class CombinedCharacters
{
    private static readonly (string Name, CharacterName First, CharacterName Second)[] s_pairs =
    [
        ("dino_tamblo&dino_brindo", CharacterName.DINO_TAMBLO, CharacterName.DINO_BRINDO),
        ("dino_lirra&dino_grumo", CharacterName.DINO_LIRRA, CharacterName.DINO_GRUMO),
        ("dino_saurin&dino_pelko", CharacterName.DINO_SAURIN, CharacterName.DINO_PELKO),
        ("moto_lirra&moto_grumo", CharacterName.MOTO_LIRRA, CharacterName.MOTO_GRUMO),
        ("moto_tamblo&moto_pelko", CharacterName.MOTO_TAMBLO, CharacterName.MOTO_PELKO),
    ];

    public static string TryGetName(CharacterName character)
        => s_pairs.FirstOrDefault(pair => pair.First == character || pair.Second == character).Name ?? character.ToString();
}
