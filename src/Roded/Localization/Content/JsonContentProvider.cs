/*
 * Reads the JSON tables in a locale's folder and merges them into one dictionary of decoded texts.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Net;
using Roded.Json;
using Roded.Localization.Locales;

namespace Roded.Localization.Content;

/// <summary>Reads the game's own tables of texts. They go before those in XML.</summary>
public sealed class JsonContentProvider : IContentProvider
{
    private const string Folder = "Configs/Localization/";

    public Dictionary<string, string> GetStrings(Locale locale, string fileName)
    {
        ArgumentNullException.ThrowIfNull(locale);
        var strings = new Dictionary<string, string>();
        // Tables are merged in the order they are read, so a key found twice keeps the later text.
        foreach (var text in TextFiles.Read(Folder + locale.ID, fileName))
        {
            // Text that isn't a JSON object fails the whole call, rather than leaving out one
            // table unnoticed.
            var table = RodedJson.JSONDecode(text) as Hashtable
                ?? throw new FormatException($"A string table of {locale.ID} can't be read: {RodedJson.GetLastErrorSnippet()}");
            foreach (DictionaryEntry entry in table)
            {
                // A value that isn't a string is stored as null, but its key stays.
                strings[(string)entry.Key] = WebUtility.HtmlDecode(entry.Value as string);
            }
        }
        return strings;
    }
}
