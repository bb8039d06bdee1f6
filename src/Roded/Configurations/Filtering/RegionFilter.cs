/*
 * Picks entries by the country and region codes in DataServerClient. The country must be listed,
 * and a region list that isn't empty narrows the match.
 */
using System.Collections;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

/// <summary>Entries for countries, and regions of them.</summary>
public sealed class RegionFilter : ConfigurationFilter
{
    public override bool AreRequirementsMet(Hashtable entry)
    {
        // Without a list of countries an entry matches nobody.
        if (entry.GetValue<ArrayList>(RegionKeys.Countries, null) is not { } countries)
        {
            return false;
        }
        var country = DataServerClient.ClientCountryCode;
        var isMatched = country != CountryCodes.Unknown && countries.Contains(country);
        if (entry.GetValue<ArrayList>(RegionKeys.Regions, null) is { Count: > 0 } regions && !regions.Contains(DataServerClient.ClientRegionCode))
        {
            // The player's region isn't listed, so a matching country counts only if the regions
            // hold "*".
            isMatched &= regions.Contains(CountryCodes.Wildcard);
        }
        // A "*" among the countries decides alone, whatever the regions say.
        return countries.Contains(CountryCodes.Wildcard) || isMatched;
    }

    private static class RegionKeys
    {
        public const string Countries = "Countries";
        public const string Regions = "Regions";
    }
}
