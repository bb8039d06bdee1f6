using System;
using Engine.Assets;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations;

namespace Roded.UI;

/// <summary>Keeps the configuration of the screen kit and tells of its changes.</summary>
public static class ZUIInitializer
{
    private static RodedUIConfiguration s_configuration;

    public static event Action<RodedUIConfiguration> ConfigurationUpdated;

    /// <summary>Null until it is loaded.</summary>
    [AliveOrNull]
    public static RodedUIConfiguration Configuration => IfAlive(s_configuration);

    [StartHook(StartMoment.AfterFirstScene)]
    public static void OnApplicationLaunch() => LaunchActions();

    public static void LaunchActions()
    {
        s_configuration = Load<RodedUIConfiguration>("DynamicConfigs/RodedUI");
        s_configuration.Updated += OnConfigurationUpdated;
    }

    /// <summary>The one in content, or else an empty one; either asks for its document.</summary>
    public static T Load<T>(string overrideResourcePath) where T : DynamicConfiguration, new()
    {
        var configuration = IfAlive(Resources.Load<T>(overrideResourcePath)) ?? DataAsset.Create<T>();
        configuration.Load();
        return configuration;
    }

    public static void OnConfigurationUpdated(DynamicConfiguration configuration) => Guard.Raise(ConfigurationUpdated, configuration as RodedUIConfiguration);
}
