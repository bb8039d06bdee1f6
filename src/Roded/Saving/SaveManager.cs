using System.Collections.Generic;
using Engine.Device;
using Roded.Patterns.Singleton;

namespace Roded.Saving;

/// <summary>Keeps small values for the next time the game is played: counters, switches, how far the player has come.</summary>
public sealed class SaveManager : SingletonComponent<SaveManager>
{
    /// <summary>Values that are read instead of the saved ones.</summary>
    public Dictionary<string, object> Overrides { get; } = [];

    public void Save(string key, bool value) => Save(key, value ? 1 : 0, true);

    public void Save(string key, int value, bool allowICloud) => Preferences.SetInt(key, value);

    public void Save(string key, float value, bool allowICloud) => Preferences.SetFloat(key, value);

    public void Save(string key, string value, bool allowICloud) => Preferences.SetText(key, value);

    public bool Load(string key, bool defaultValue) => Load(key, defaultValue ? 1 : 0) > 0;

    public int Load(string key, int defaultValue) => Overrides.TryGetValue(key, out var forced) && forced is int value ? value : Preferences.GetInt(key, defaultValue);

    public float Load(string key, float defaultValue) => Overrides.TryGetValue(key, out var forced) && forced is float value ? value : Preferences.GetFloat(key, defaultValue);

    public string Load(string key, string defaultValue) => Overrides.TryGetValue(key, out var forced) && forced is string value ? value : Preferences.GetText(key, defaultValue);

    public bool ContainsKey(string key) => Preferences.Has(key);

    public bool IsFirstLaunch => Load("FirstLaunch", 1) > 0;

    /// <summary>This game has no cloud of its own.</summary>
    public void PushCloudValues()
    {
    }
}
