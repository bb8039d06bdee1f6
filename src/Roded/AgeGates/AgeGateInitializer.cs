/*
 * Loads the gates' configuration before the first scene and passes later updates on to
 * ConfigurationUpdated.
 */
using System;
using Engine.Frame;
using Engine.Objects;
using Roded.Configurations;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>Keeps the configuration of the gates and tells them of its changes.</summary>
public static class AgeGateInitializer
{
    private static AgeGateConfiguration s_configuration;

    public static event Action<AgeGateConfiguration> ConfigurationUpdated;

    /// <summary>
    /// Null until OnApplicationLaunch has run, so callers must check it.
    /// </summary>
    [AliveOrNull]
    public static AgeGateConfiguration Configuration => IfAlive(s_configuration);

    [StartHook(StartMoment.BeforeFirstScene)]
    public static void OnApplicationLaunch()
    {
        s_configuration = ZUIInitializer.Load<AgeGateConfiguration>("AgeGate");
        // Attached only after loading, so an update raised during Load isn't passed on.
        s_configuration.Updated += OnConfigurationUpdated;
    }

    public static void OnConfigurationUpdated(DynamicConfiguration configuration) => Guard.Raise(ConfigurationUpdated, configuration as AgeGateConfiguration);
}
