using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Purchasing.Localization;

namespace Roded.RodedNetwork;

/// <summary>Sorts countries into groups, as campaigns are counted.</summary>
public static class PlayerDefinition
{
    private const string Others = "All";

    private static readonly List<KeyValuePair<string, string>> s_countryTiers =
    [
        new("US", "T1US"),
        new("AU,CA,GB", "T1EN"),
        new("DE,FR,IT", "T1EU"),
        new("CN,HK,MO,TW", "T1ZH"),
        new(Others, "TROW"),
    ];

    public static string CountryTierByLocale
        => s_countryTiers.Find(static tier => tier.Key.Contains(StoreLocalization.Locale.CountryCode, StringComparison.Ordinal)).Value ?? s_countryTiers.Last(static tier => tier.Key == Others).Value;
}
