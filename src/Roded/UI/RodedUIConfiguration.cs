using System;
using System.Collections;
using System.Collections.Generic;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace Roded.UI;

/// <summary>The settings of the interface kit that can change without a new build.</summary>
public sealed class RodedUIConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "RodedUI";

    private readonly Dictionary<string, ButtonEffectsSettings> _buttonEffectsSettings = [];

    public override string Key => ConfigFilename;

    /// <summary>The settings by the ids that effects name.</summary>
    public Dictionary<string, ButtonEffectsSettings> ButtonEffectsSettings => _buttonEffectsSettings;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (Alive(file))
        {
            LoadSection(file.Values, Keys.ButtonEffects, LoadButtonEffectsSection);
        }
    }

    // A document that doesn't speak of a section leaves it as it was.
    private static void LoadSection(Hashtable root, string rootKey, Action<Hashtable> handler)
    {
        if (root?.ContainsKey(rootKey) == true)
        {
            handler(root[rootKey] as Hashtable);
        }
    }

    private void LoadButtonEffectsSection(Hashtable section)
    {
        _buttonEffectsSettings.Clear();
        foreach (DictionaryEntry entry in section ?? [])
        {
            if (entry.Key is string { Length: > 0 } id)
            {
                _buttonEffectsSettings[id] = new ButtonEffectsSettings(entry.Value as Hashtable);
            }
        }
    }

    public static class Keys
    {
        public const string ButtonEffects = "ButtonEffects";
    }
}
