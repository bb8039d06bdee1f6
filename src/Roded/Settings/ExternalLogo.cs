using System;
using System.Collections;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Legal;

/// <summary>The sign of a rating board: whether it shows, and which page a touch opens.</summary>
public sealed record ExternalLogo(bool Show = false, bool CanTap = false, string Url = null, bool UseAgeGate = false)
{
    /// <summary>Reads what a configuration holds as a text in the text. One that says nothing readable gives the default.</summary>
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
