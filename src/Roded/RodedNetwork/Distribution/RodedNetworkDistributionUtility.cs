/*
 * Keeps the one shared distribution configuration and asks it about the client's country.
 * LoadConfiguration creates it once; after that, Updated passes on both a new document and a
 * server error, so that a waiting listener hears of either outcome.
 */
using System;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations;

namespace Roded.RodedNetwork.Distribution;

/// <summary>Says whether another game may be shown where the player is.</summary>
public static class RodedNetworkDistributionUtility
{
    private static RodedNetworkDistributionConfiguration _distributionConfiguration;

    /// <summary>The rules are here, or there are none to be had.</summary>
    public static event Action<DynamicConfiguration> Updated;

    public static void LoadConfiguration()
    {
        if (Alive(_distributionConfiguration))
        {
            return;
        }
        _distributionConfiguration = DataAsset.Create<RodedNetworkDistributionConfiguration>();
        // Subscribed before Load, so that nothing raised while loading is missed.
        _distributionConfiguration.Updated += OnUpdated;
        _distributionConfiguration.DataServerError += OnUpdated;
        _distributionConfiguration.Load();
    }

    /// <summary>
    /// Before LoadConfiguration there are no rules, and every app counts as available.
    /// </summary>
    public static bool IsAppAvailable(string appCode) => IfAlive(_distributionConfiguration)?.IsAppAvailable(appCode, DataServerClient.ClientCountryCode) ?? true;

    private static void OnUpdated(DynamicConfiguration configuration) => Guard.Raise(Updated, configuration);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (_distributionConfiguration, Updated) = (null, null);
}
