using System;
using System.Collections;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Legal;

/// <summary>The sign of a rating board: whether it shows, and which page a touch opens.</summary>
public sealed record ExternalLogo(bool Show = false, bool CanTap = false, string Url = null, bool UseAgeGate = false)
{
    /// <summary>Reads a logo that stands as JSON within a text. If it can't be read, the default is used.</summary>
    public static ExternalLogo Parse(object json, ExternalLogo defaultLogo)
    {
        if (json is not string { Length: > 0 } text || RodedJson.JSONDecode(text) is not Hashtable table)
        {
            return defaultLogo;
        }
        var values = new Hashtable(StringComparer.OrdinalIgnoreCase);
        foreach (DictionaryEntry entry in table)
        {
            values[entry.Key] = entry.Value;
        }
        return new ExternalLogo(values.GetValue(nameof(Show), false), values.GetValue(nameof(CanTap), false), values.GetValue(nameof(Url), ""), values.GetValue(nameof(UseAgeGate), false));
    }
}
