using System;

namespace Roded.UI;

/// <summary>Keeps the configuration of the screen kit and tells of its changes.</summary>
public static class ZUIInitializer
{
    public static event Action<RodedUIConfiguration> ConfigurationUpdated;

    /// <summary>Null until it is loaded.</summary>
    public static RodedUIConfiguration Configuration { get; private set; }

    public static void OnConfigurationUpdated(RodedUIConfiguration configuration)
    {
        Configuration = configuration;
        ConfigurationUpdated?.Invoke(configuration);
    }
}
