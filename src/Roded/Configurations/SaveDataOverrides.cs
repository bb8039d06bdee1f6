/*
 * Carries the values of a SaveDataOverridesConfiguration into the Overrides of a SaveManager. The
 * constructor creates the configuration, subscribes to it and loads it; each update then runs
 * Apply.
 */
using System;
using Engine.Objects;
using Roded.Saving;

namespace Roded.Configurations;

/// <summary>Lets a configuration force saved values, anew with each document that comes.</summary>
public sealed class SaveDataOverrides
{
    private readonly SaveManager _manager;
    private readonly SaveDataOverridesConfiguration _configuration;

    public SaveDataOverrides(SaveManager manager)
    {
        _manager = Alive(manager) ? manager : throw new ArgumentNullException(nameof(manager));
        _configuration = DataAsset.Create<SaveDataOverridesConfiguration>();
        // Subscribed before Load, so that an update raised during loading isn't missed.
        _configuration.Updated += _ => Apply();
        _configuration.Load();
    }

    public void Apply() => Apply(_manager, _configuration);

    public static void Apply(SaveManager manager, SaveDataOverridesConfiguration configuration)
    {
        ArgumentNullException.ThrowIfNull(manager);
        ArgumentNullException.ThrowIfNull(configuration);
        foreach (var (key, value) in configuration.Overrides)
        {
            // Keys are only set, so one that a later document drops stays in force.
            manager.Overrides[key] = value;
        }
    }
}
