/*
 * Keeps a table of replacement texts for each locale ID and hands them out as plain dictionaries.
 * Loading replaces the whole content; Get converts one locale's table when asked.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Net;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Localization.Configurations;

/// <summary>Texts that are changed without a new version, by locale.</summary>
public sealed class OverridesConfiguration : FilterableConfiguration
{
    private Hashtable _content;

    public override string Key => "LocalizationOverrides";

    public Dictionary<string, string> Get(string localeID)
    {
        ArgumentNullException.ThrowIfNull(localeID);
        // Null before the first document, for an unknown locale, or when its entry is no table.
        // Entities are decoded, so "&amp;" becomes "&".
        return (_content?[localeID] as Hashtable)?.ToDictionary<string, string>(static text => WebUtility.HtmlDecode(text as string));
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        // The copy lets the hash entry be removed without changing the file's own values; left in,
        // it would stand among the locale IDs.
        _content = (Hashtable)file.Values.Clone();
        _content.Remove(JsonFile.HashKey);
    }

    public static class Keys
    {
        public const string DefaultEntry = "en";
    }

    public static class Defaults
    {
        public static Hashtable Content => new() { [Keys.DefaultEntry] = new Hashtable() };
    }
}
