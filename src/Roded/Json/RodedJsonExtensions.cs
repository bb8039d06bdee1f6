using System;
using System.Collections;
using System.Collections.Generic;

namespace Roded.Json;

/// <summary>The short way between a JSON text and a table.</summary>
public static class RodedJsonExtensions
{
    /// <summary>An empty table when the text holds no object or can't be read.</summary>
    public static Hashtable HashtableFromJson(this string json)
    {
        try
        {
            return RodedJson.JSONDecode(json) as Hashtable ?? [];
        }
        catch (FormatException)
        {
            // RodedJson remembers where.
            return [];
        }
    }

    public static string ToJson(this Hashtable obj, bool sortKeysAlphabetically = false)
        => RodedJson.JSONEncode(obj, humanReadable: false, sortKeysAlphabetically);

    public static string ToJson(this Dictionary<string, string> obj) => RodedJson.JSONEncode(obj);
}
