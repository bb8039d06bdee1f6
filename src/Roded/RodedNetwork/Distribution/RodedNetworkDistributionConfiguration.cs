/*
 * Answers whether an app may be shown in a country, by way of its brand: one table leads from app
 * to brand, the other from brand to the countries where it is blocked. Both come from the
 * configuration document. Whatever the tables don't mention is available.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.RodedNetwork.Distribution;

/// <summary>"RodedNetworkDistribution": in which countries which brand may not be shown.</summary>
public sealed class RodedNetworkDistributionConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "RodedNetworkDistribution";

    private Dictionary<string, string> _appBrands;
    private Dictionary<string, HashSet<string>> _brandBlocked;

    /// <summary>Raised when the server has no answer; the old values stay.</summary>
    public event Action<DynamicConfiguration> DataServerError;

    public override string Key => ConfigFileName;

    /// <summary>
    /// With app "AB" of brand "X" and "X" blocked in "DE", "AB" is refused for "DE" and allowed for
    /// "FR". An app without a brand is allowed everywhere, as is everything before a document is
    /// read.
    /// </summary>
    public bool IsAppAvailable(string appCode, string countryCode)
        => _appBrands?.GetValueOrDefault(appCode) is not { Length: > 0 } brand || _brandBlocked?.GetValueOrDefault(brand)?.Contains(countryCode) != true;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }
        // Each table is replaced as a whole, and only if the document has it; otherwise the
        // earlier one stays.
        if (file.Values[Keys.AppBrands] is Hashtable brands)
        {
            _appBrands = brands.ToDictionary<string, string>(static brand => brand as string);
        }
        if (file.Values[Keys.BrandBlocked] is Hashtable blocked)
        {
            _brandBlocked = blocked.ToDictionary<string, HashSet<string>>(static countries => [.. (countries as ArrayList ?? []).OfType<string>()]);
        }
    }

    protected override void OnServerResponseError(DataServerRequest request)
    {
        base.OnServerResponseError(request);
        Guard.Raise(DataServerError, this);
    }

    public static class Keys
    {
        public const string AppBrands = "APP_BRANDS";
        public const string BrandBlocked = "BRAND_BLOCKED";
    }
}
