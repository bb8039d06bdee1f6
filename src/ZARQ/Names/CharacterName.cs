namespace ZARQ.Characters;

/// <summary>The pups, each world's costume a pup of its own. The numbers are kept in saves.</summary>
public enum CharacterName
{
    NONE = 0,
    DORVO = 1,
    TAMBLO = 2,
    LIRRA = 3,
    GRUMO = 4,
    PELKO = 5,
    BRINDO = 6,
    NIVKA = 7,
    DINO_SAURIN = 8,
    DINO_DORVO = 10,
    DINO_TAMBLO = 11,
    DINO_LIRRA = 12,
    DINO_GRUMO = 13,
    DINO_PELKO = 14,
    DINO_BRINDO = 15,
    JUNGLE_WENDRO = 9,
    MOTO_FERROX = 40,
    MOTO_DORVO = 41,
    MOTO_LIRRA = 42,
    MOTO_GRUMO = 43,
    MOTO_BRINDO = 44,
    MOTO_TAMBLO = 45,
    MOTO_PELKO = 46,
    MOTO_RUSKO = 50,
    MOTO_GROMET = 51,
    MOTO_SPROCKO = 52,
    VALDRO_DORVO = 60,
    VALDRO_LIRRA = 61,
    VALDRO_BRINDO = 62,
    VALDRO_PELKO = 63,
    VALDRO_GRUMO = 64,
    VALDRO_TAMBLO = 65,
    VALDRO_NIVKA = 66,
    AQUENNE_SULVA = 70,

    /// <summary>The name of the same pup in packs of content.</summary>
    AQUENNE_MERRIN = AQUENNE_SULVA,

    AQUENNE_LIRRA = 71,
    AQUENNE_DORVO = 72,
    KNIGHT_BRINDO = 80,
    KNIGHT_DORVO = 81,
    KNIGHT_GRUMO = 82,
    JET_PRISMA = 90,
    JET_NIVKA = 91,
    JET_LIRRA = 92,
    ACTIVITY_CHARACTER = 1000,
    GENERIC = 1001,
}

public static class CharacterNameExtensions
{
    /// <summary>
    /// The name of the pup in saves. .NET may return either of two names with the same number, and data under the other one
    /// would be lost.
    /// </summary>
    public static string GetSavedName(this CharacterName name) => name == CharacterName.AQUENNE_MERRIN ? nameof(CharacterName.AQUENNE_MERRIN) : name.ToString();
}
