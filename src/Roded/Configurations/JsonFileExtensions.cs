/*
 * Copies, compares and writes JsonFile documents. Copy and AreEqual walk through nested tables and
 * lists by recursion and take everything else as a plain value. Comparisons pass over the entry
 * under JsonFile.HashKey in each table, nested ones included.
 */
using System;
using System.Collections;
using System.Linq;
using Engine.Device;
using Engine.Objects;
using Roded.Json;

namespace Roded.Configurations;

/// <summary>Copies, compares and writes configuration documents.</summary>
public static class JsonFileExtensions
{
    public static JsonFile Clone(this JsonFile self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var copy = DataAsset.Create<JsonFile>();
        copy.FileKey = self.FileKey;
        copy.Values = (Hashtable)Copy(self.Values);
        return copy;
    }

    /// <summary>Says whether both hold the same; the server's content hash doesn't count.</summary>
    public static bool IsEqualByValue(this JsonFile self, JsonFile other)
        => ReferenceEquals(self, other) || (Alive(self) && Alive(other) && self.Values.IsEqualByValue(other.Values));

    public static bool IsEqualByValue(this Hashtable self, Hashtable other)
    {
        // Also covers two nulls; a single null is unequal below.
        if (ReferenceEquals(self, other))
        {
            return true;
        }
        // With equal counts it is enough to look up the keys of one side; without the count, a
        // table would equal a larger one that contains it. ContainsKey tells a missing key from
        // one that holds null.
        return self is not null && other is not null && CountOf(self) == CountOf(other)
            && self.Keys.Cast<object>().All(key => JsonFile.HashKey.Equals(key) || (other.ContainsKey(key) && AreEqual(self[key], other[key])));
    }

    public static bool IsEqualByValue(this ArrayList self, ArrayList other)
    {
        if (ReferenceEquals(self, other))
        {
            return true;
        }
        // Order matters here: the same elements in another order are unequal.
        return self is not null && other is not null && self.Count == other.Count
            && Enumerable.Range(0, self.Count).All(i => AreEqual(self[i], other[i]));
    }

    /// <summary>Writes the file so that people can read it, unless space is short.</summary>
    public static void WriteFile(this JsonFile self, string path)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(path);
        // With an empty path or too little space nothing is written, and the caller isn't told.
        if (path.Length > 0 && DataServerClientCache.HasDiskSpace)
        {
            UserFiles.WriteText(path, self.Write(humanReadable: true));
        }
    }

    /// <summary>
    /// A table with the hash and two values counts 2, like one with the same values and no hash.
    /// </summary>
    private static int CountOf(Hashtable table) => table.Count - (table.ContainsKey(JsonFile.HashKey) ? 1 : 0);

    /// <summary>
    /// Equals minds the type of plain values, so an int 1 and a double 1.0 differ.
    /// </summary>
    private static bool AreEqual(object left, object right) => (left, right) switch
    {
        (Hashtable table, Hashtable other) => table.IsEqualByValue(other),
        (ArrayList list, ArrayList other) => list.IsEqualByValue(other),
        _ => Equals(left, right),
    };

    /// <summary>
    /// Tables and lists are made anew at each depth, so changes to the copy's structure don't reach
    /// the source. Other values are passed on as they are.
    /// </summary>
    private static object Copy(object value) => value switch
    {
        Hashtable table => table.Cast<DictionaryEntry>().Aggregate(new Hashtable(), static (copy, entry) =>
        {
            copy[entry.Key] = Copy(entry.Value);
            return copy;
        }),
        ArrayList list => new ArrayList(list.Cast<object>().Select(Copy).ToArray()),
        _ => value,
    };
}
