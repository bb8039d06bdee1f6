/*
 * Gives crash reports the country and region codes of the player, read from DataServerClient anew
 * at each call.
 */
using System.Collections.Generic;
using Roded.CrashReports;

namespace Roded.Configurations;

public sealed class RodedConfigurationsDynamicAttributeProvider : IRodedDynamicAttributeProvider
{
    public Dictionary<string, string> GetAttributes() => new()
    {
        ["roded.configurations.data_country"] = DataServerClient.ClientCountryCode,
        ["roded.configurations.data_region"] = DataServerClient.ClientRegionCode,
    };
}
