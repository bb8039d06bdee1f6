using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Security.Cryptography;
using Engine.Frame;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.RodedNetwork.Creatives;

/// <summary>"RodedNetworkCreatives": the maker's other games, and the pictures and films that show them. As it comes, it names none.</summary>
public sealed class RodedNetworkCreativesConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "RodedNetworkCreatives";

    // All copies share them; groups of countries stay when a later document names none.
    private static readonly List<Tier> m_Tiers = [];
    private static OrderedDictionary<string, AppMetadata> m_AppMetadata;
    private static string m_HubUIAssetPath = "";

    // Null where the document has none.
    private static Hashtable m_Sums;

    public override string Key => ConfigFileName;

    /// <summary>All games in the order of the document.</summary>
    public static IEnumerable<AppMetadata> AppNames => m_AppMetadata?.Values ?? Enumerable.Empty<AppMetadata>();

    /// <summary>Where the pictures of the popup itself lie; empty while there is no server for them.</summary>
    public static string HubUIAssetPath => m_HubUIAssetPath.Length > 0 ? m_HubUIAssetPath : Defaults.HUB_UI_ASSET_PATH;

    /// <summary>Null for one that nobody has heard of.</summary>
    public static AppMetadata GetAppMetadata(string appName) => appName is null ? null : m_AppMetadata?.GetValueOrDefault(appName);

    /// <summary>
    /// Adds to a file's address the SHA-256 that it must have, behind a '#', which no server is told. Where the document has sums, a file
    /// without one has no address.
    /// </summary>
    public static string AddSum(string address)
        => m_Sums is null || string.IsNullOrEmpty(address) ? address
            : m_Sums.GetValue(address[(address.LastIndexOf('/') + 1)..], "") is { Length: SHA256.HashSizeInBytes * 2 } sum ? $"{address}#{sum}" : "";

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }
        m_Sums = file.Values.GetValue<Hashtable>(Keys.Sums, null);
        m_HubUIAssetPath = file.Values.GetValue(Keys.HubUIAssetPath, "");
        // The films of an app depend on them.
        foreach (var (name, values) in file.InOrder(Keys.Tiers))
        {
            m_Tiers.RemoveAll(tier => tier.Name == name);
            m_Tiers.Add(Tier.FromHashtable(name, values as Hashtable ?? []));
        }
        m_AppMetadata = [];
        foreach (var (name, values) in file.InOrder(Keys.Creatives))
        {
            m_AppMetadata[name] = AppMetadata.FromHashtable(name, values as Hashtable ?? [], m_Tiers);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        m_Tiers.Clear();
        (m_AppMetadata, m_HubUIAssetPath, m_Sums) = (null, "", null);
    }

    public static class Keys
    {
        public const string HubUIAssetPath = "HubUIAssetPath";
        public const string Tiers = "Tiers";
        public const string Creatives = "Creatives";
        public const string Sums = "Sums";
    }

    public static class Defaults
    {
        public static string HUB_UI_ASSET_PATH => RodedNetworkSettings.Current.ContentAddress("RodedNetworkHub/");
    }
}
