/*
 * Holds the locales that the game supports and works out where a locale may take missing texts
 * from. A loaded document fills the default, the supported list and two fallback tables, which
 * GetFallbacks joins into one ordered list. Changed texts come from a second configuration that is
 * created and loaded in OnAssetEnabled; its updates are passed on as updates of this one.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.Localization.Locales;

namespace Roded.Localization.Configurations;

/// <summary>The locales of the game, and for each of them the locales from which it takes missing texts.</summary>
public sealed class LocalizationConfiguration : FilterableConfiguration
{
    private OverridesConfiguration _overrides;
    private Hashtable _localeFallbacks = [];
    private Hashtable _customFallbacks = [];

    public override string Key => "Localization";

    public Locale DefaultLocale { get; private set; }

    /// <summary>Null before the first document; an entry that is no language tag is null.</summary>
    public IReadOnlyList<Locale> SupportedLocales { get; private set; }

    /// <summary>
    /// Ignores case and passes over entries that are null. Before the first document the answer is
    /// false.
    /// </summary>
    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return SupportedLocales?.Any(supported => string.Equals(supported?.ID, locale.ID, StringComparison.OrdinalIgnoreCase)) ?? false;
    }

    /// <summary>The texts that replace or add to those of a locale; null when there are none.</summary>
    public Dictionary<string, string> GetOverrides(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return _overrides.Get(locale.ID);
    }

    /// <summary>
    /// The locale itself, its fallbacks in the configuration, its own shorter forms, and then the fallbacks of all these.
    /// </summary>
    public IReadOnlyList<Locale> GetFallbacks(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        var result = new List<Locale> { locale };
        var visited = new HashSet<string>();
        // Follows the chain from one id to the next. The visited set ends a circle: with a to b
        // and b to a, it adds b and stops when it meets a again. An id that can't be parsed adds
        // nothing, but the chain goes on through it.
        for (var id = locale.ID; visited.Add(id) && _localeFallbacks[id] is string { Length: > 0 } next; id = next)
        {
            AddNew(result, Locale.Parse(next));
        }
        var hasScript = locale.Script != default;
        var hasRegion = locale.Region != default;
        // For a locale that has only a script or only a region, this shorter form is the locale
        // itself, and AddNew drops it.
        if (hasScript)
        {
            AddNew(result, new Locale(locale.Language, script: locale.Script));
        }
        if (hasRegion)
        {
            AddNew(result, new Locale(locale.Language, locale.Region));
        }
        if (hasScript || hasRegion)
        {
            AddNew(result, new Locale(locale.Language));
        }
        // The list grows while it is walked, so custom fallbacks of custom fallbacks are found
        // too; a foreach would throw here. It ends because AddNew refuses known locales: with fr
        // to en and en to fr, en is added and fr is not.
        for (var i = 0; i < result.Count; i++)
        {
            if (_customFallbacks[result[i].ID] is string custom)
            {
                AddNew(result, Locale.Parse(custom));
            }
        }
        return result;
    }

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        _overrides = Create<OverridesConfiguration>();
        // Attached before Load, so that an update raised during loading isn't missed.
        _overrides.Updated += InvokeUpdatedEvent;
        _overrides.Load();
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // A document without content leaves the present values as they are.
        if (!ContainsContent(file))
        {
            return;
        }
        var values = file.Values;
        DefaultLocale = Locale.Parse(values.GetValue(Keys.DefaultLocale, Defaults.DefaultLocale));
        _localeFallbacks = values.GetValue<Hashtable>(Keys.LocaleFallbacks, null) ?? [];
        _customFallbacks = values.GetValue<Hashtable>(Keys.CustomFallbacks, null) ?? [];
        SupportedLocales = (values.GetValue<ArrayList>(Keys.SupportedLocales, null) ?? []).Cast<object>()
            .Select(static tag => Locale.Parse(tag as string ?? "")).ToArray();
        // All is also true of an empty list, so a document without SupportedLocales is refused, as
        // is one without a single readable tag.
        if (SupportedLocales.All(static locale => locale is null))
        {
            throw new InvalidDataException("It leaves everybody without a language.");
        }
    }

    /// <summary>
    /// Keeps the first place of a locale and ignores null, so an earlier source outranks a later
    /// one.
    /// </summary>
    private static void AddNew(List<Locale> list, Locale locale)
    {
        if (locale is not null && !list.Exists(known => known.ID == locale.ID))
        {
            list.Add(locale);
        }
    }

    public static class Keys
    {
        public const string DefaultLocale = "DefaultLocale";
        public const string SupportedLocales = "SupportedLocales";
        public const string LocaleFallbacks = "LocaleFallbacks";
        public const string CustomFallbacks = "CustomFallbacks";
    }

    /// <summary>The values for a document that leaves them out.</summary>
    public static class Defaults
    {
        public const string DefaultLocale = "en";

        /// <summary>
        /// Makes a new list at each read, so a caller that changes it doesn't change the default.
        /// </summary>
        public static ArrayList SupportedLocales => [DefaultLocale];

        public static Hashtable LocaleFallbacks => [];

        public static Hashtable CustomFallbacks => [];
    }
}
