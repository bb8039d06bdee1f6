/*
 * Completes a language, region or script of which only some codes are known, from records in JSON
 * resources. Locale's constructor calls Load while IsLoaded is false and then passes each part
 * through GetLanguage, GetRegion or GetScript, so that the ID is built from the full records. The
 * order matters: before Load the lists are empty, and the Get methods hand their argument back
 * unchanged.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Newtonsoft.Json;

namespace Roded.Localization.Locales;

/// <summary>The full record of every language, region and script.</summary>
public sealed class ReferenceData
{
    private const string Folder = "Configs/Localization/";

    private List<Language> _languages = [];
    private List<Region> _regions = [];
    private List<Script> _scripts = [];

    // Another try would find it no better.
    private bool _isDamaged;

    /// <summary>
    /// A missing resource can leave a list empty and this false, so that the next Locale loads
    /// again. Damaged JSON makes it true for good, even with empty lists.
    /// </summary>
    public bool IsLoaded => _isDamaged || _languages.Count > 0 && _regions.Count > 0 && _scripts.Count > 0;

    public void Load()
    {
        _languages = Read<LanguageCollection, Language>("ISO-639");
        _regions = Read<RegionCollection, Region>("ISO-3166");
        _scripts = Read<ScriptCollection, Script>("ISO-15924");
        // Countries go in first, and an area only if no region shares a code with it. Get searches
        // from the end, so an added record with just _840 would hide the one for US, and the tag
        // would become "840".
        foreach (var area in Read<UnRegionCollection, Region>("UN-M49"))
        {
            if (!_regions.Exists(region => region.Equals(area)))
            {
                _regions.Add(area);
            }
        }
    }

    public Language GetLanguage(Language language) => Get(_languages, language);

    public Region GetRegion(Region region) => Get(_regions, region);

    public Script GetScript(Script script) => Get(_scripts, script);

    /// <summary>The last of the list that the value equals, or the value itself.</summary>
    public static T Get<T>(IReadOnlyList<T> values, T value) where T : IEquatable<T>
    {
        ArgumentNullException.ThrowIfNull(values);
        for (var i = values.Count - 1; i >= 0; i--)
        {
            if (value.Equals(values[i]))
            {
                return values[i];
            }
        }
        // Without a record the caller keeps the codes it had, which is enough for a tag.
        return value;
    }

    /// <summary>Null when there is no such resource or nothing in it.</summary>
    public static List<T> Parse<TCollection, T>(string resourcePath) where TCollection : IDataCollection<T>
    {
        ArgumentNullException.ThrowIfNull(resourcePath);
        var text = Resources.Load<TextAsset>(resourcePath)?.Text;
        // JSON that says just null, or has no Items, also ends as null, which Read turns into an
        // empty list. A JsonException goes on to the caller.
        return !string.IsNullOrEmpty(text) && JsonConvert.DeserializeObject<TCollection>(text) is { Items: var items } ? items : null;
    }

    private List<T> Read<TCollection, T>(string name) where TCollection : IDataCollection<T>
    {
        try
        {
            return Parse<TCollection, T>(Folder + name) ?? [];
        }
        catch (JsonException exception)
        {
            EngineLog.Warning($"{Folder}{name} is damaged: {exception.Message}");
            _isDamaged = true;
            return [];
        }
    }

    public interface IDataCollection<T>
    {
        List<T> Items { get; }
    }

    public sealed class LanguageCollection : IDataCollection<Language>
    {
        public List<Language> Items { get; set; }
    }

    public sealed class RegionCollection : IDataCollection<Region>
    {
        public List<Region> Items { get; set; }
    }

    public sealed class ScriptCollection : IDataCollection<Script>
    {
        public List<Script> Items { get; set; }
    }

    /// <summary>Areas made of several countries, which have a name and a number only.</summary>
    public sealed class UnRegionCollection : IDataCollection<Region>
    {
        public List<Region> Items { get; set; }
    }
}
