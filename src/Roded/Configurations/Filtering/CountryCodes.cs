/*
 * Holds the two special marks that RegionFilter compares with a player's country, and a fixed list
 * of two-letter country codes.
 */
using System.Collections.Generic;

namespace Roded.Configurations.Filtering;

public static class CountryCodes
{
    /// <summary>
    /// RegionFilter refuses a match on this code, so such a player gets only entries whose
    /// countries hold the wildcard.
    /// </summary>
    public const string Unknown = "XX";
    public const string Wildcard = "*";

    /// <summary>Where players' data must be handled by Europe's rules.</summary>
    public static readonly IReadOnlyList<string> GDPR =
    [
        "AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GB", "GR", "HR", "HU", "IE", "IT", "LT", "LU", "LV", "MT", "NL",
        "PL", "PT", "RO", "SE", "SI", "SK", "GF", "GP", "ME", "MF", "MQ", "RE", "YT", "AX", "GI", "AI", "AW", "BL", "BM", "CW", "FK", "GL",
        "GS", "IO", "KY", "MS", "NC", "PF", "PM", "PN", "SH", "SX", "TC", "TF", "VG", "WF", "AD", "LI", "MC", "SM", "VA", "GG", "JE",
    ];
}
