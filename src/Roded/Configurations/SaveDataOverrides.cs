using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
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
            manager.Overrides[key] = value;
        }
    }
}

public sealed class SaveDataOverridesConfiguration : FilterableConfiguration
{
    private readonly Dictionary<string, object> _overrides = [];

    public override string Key => "SaveManager";

    /// <summary>By save key. One that a later document leaves out stays.</summary>
    public IReadOnlyDictionary<string, object> Overrides => _overrides;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        foreach (DictionaryEntry entry in file.Values.GetValue<Hashtable>(Keys.SaveManagerOverrides, null) ?? Defaults.SaveManagerOverrides)
        {
            if (entry.Key is string { Length: > 0 } key)
            {
                _overrides[key] = entry.Value;
            }
        }
    }

    public static class Keys
    {
        public const string SaveManagerOverrides = "SaveManagerOverrides";
    }

    public static class Defaults
    {
        public static Hashtable SaveManagerOverrides => [];
    }
}
