using System.Collections.Generic;
using Roded.Saving;

namespace Roded.ABTesting;

/// <summary>The group of players that somebody belongs to while variants of the game are compared.</summary>
public sealed class ABTestUserGroup
{
    public const string NameSaveKey = "ABTestUserGroupName";
    public const string VariantSaveKey = "ABTestUserGroupVariant";
    public const string ConfigsAffectedSaveKey = "ABTestUserGroupConfigs";

    private static readonly string[] s_saveKeys = [NameSaveKey, VariantSaveKey, ConfigsAffectedSaveKey];

    private List<string> _configsAffected = [];

    public ABTestUserGroup()
    {
        foreach (var key in s_saveKeys)
        {
            SaveManager.Existing?.AddEncryptedKey(key);
        }
    }

    public ABTestUserGroup(string name, string variant, List<string> configsAffected) : this()
        => (Name, Variant, _configsAffected) = (name, variant, configsAffected);

    public string Name { get; private set; } = "";

    public string Variant { get; private set; } = "";

    /// <summary>The configurations that differ for this group.</summary>
    public IReadOnlyList<string> ConfigsAffected => _configsAffected;

    public static bool HasExistingData() => SaveManager.Existing is { } saves && System.Array.TrueForAll(s_saveKeys, saves.ContainsEncryptedKey);

    public void Load()
    {
        Name = Load(NameSaveKey);
        Variant = Load(VariantSaveKey);
        _configsAffected = [.. Load(ConfigsAffectedSaveKey).Split(',')];
    }

    public void Save()
    {
        Save(NameSaveKey, Name);
        Save(VariantSaveKey, Variant);
        Save(ConfigsAffectedSaveKey, string.Join(',', _configsAffected));
    }

    public void ClearSavedData()
    {
        foreach (var key in s_saveKeys)
        {
            SaveManager.Existing?.Remove(key);
        }
        Load();
    }

    private static string Load(string key) => SaveManager.Existing?.Load(key, "") ?? "";

    private static void Save(string key, string value) => SaveManager.Existing?.Save(key, value, allowICloud: true);
}
