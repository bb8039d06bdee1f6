/*
 * Keeps addresses by key and picks the one for the key that a subclass names in GetKey, with
 * DefaultKey and then DefaultURL as fallbacks.
 */
using System.Collections;
using System.Collections.Generic;

namespace Roded.Configurations;

/// <summary>Addresses by key, one of which is ours.</summary>
public abstract class UrlMap
{
    public const string DefaultKey = "DEFAULT";
    public const string DefaultURL = "";

    protected UrlMap(Hashtable map = null) => Load(map);

    public Dictionary<string, string> Map { get; } = [];

    public string Url => GetUrl();

    public abstract string GetKey();

    public void Load(Hashtable map)
    {
        // Each load replaces the whole map; null leaves it empty.
        Map.Clear();
        foreach (DictionaryEntry entry in map ?? [])
        {
            // Entries with an empty address are left out, so that their key falls back to
            // "DEFAULT" in GetUrl.
            if (entry is { Key: string { Length: > 0 } key, Value: string { Length: > 0 } url })
            {
                Map[key] = url;
            }
        }
    }

    public string GetUrl() => GetValue(GetKey()) ?? GetValue(DefaultKey) ?? DefaultURL;

    public string GetValue(string key) => key is null ? null : Map.GetValueOrDefault(key);
}
