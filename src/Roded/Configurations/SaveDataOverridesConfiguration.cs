using System.Collections;
using System.Collections.Generic;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Configurations;

/// <summary>Values that replace saved ones, for everybody or for the players that its filters pick.</summary>
public sealed class SaveDataOverridesConfiguration : FilterableConfiguration
{
    private readonly Dictionary<string, object> _overrides = [];

    public override string Key => "SaveManager";

    /// <summary>The values by their save keys. A later document that leaves one out doesn't remove it.</summary>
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
