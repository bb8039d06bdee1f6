using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;

namespace Roded.Extensions;

/// <summary>
/// Reads typed values from the hash tables of configurations and saves. A value that is missing or can't be converted gives the caller's
/// default, never an error.
/// </summary>
public static class HashtableExtensions
{
    public static T GetValue<T>(this Hashtable self, object key, T defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        return self.ContainsKey(key) && LooseValue.TryConvert<T>(self[key], CultureInfo.CurrentCulture, out var value)
            ? value
            : defaultValue;
    }

    public static bool TryGetValue(this Hashtable self, object key, out object value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        value = self[key];
        return self.ContainsKey(key);
    }

    /// <summary>Reads numbers the way files write them, and else the way the player does.</summary>
    public static bool TryGetValue<T>(this Hashtable self, object key, out T value)
        => self.TryGetValue(key, CultureInfo.InvariantCulture, out value)
            || self.TryGetValue(key, CultureInfo.CurrentCulture, out value);

    public static bool TryGetValue<T>(this Hashtable self, object key, CultureInfo culture, out T value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        value = default;
        return self.ContainsKey(key) && LooseValue.TryConvert(self[key], culture, out value);
    }

    /// <summary>An element of another type is an error.</summary>
    public static T[] GetArray<T>(this Hashtable self, string key, T[] defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        return self.GetValue<ArrayList>(key, null) is { } list ? list.ToList<T>().ToArray() : defaultValue;
    }

    /// <summary>Whether the value of the key equals another one, including its type: 1.0 is not 1.</summary>
    public static bool ValueEquals(this Hashtable self, object key, object other)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        return self[key] is { } value && value.Equals(other);
    }

    public static Dictionary<TKey, TValue> ToDictionary<TKey, TValue>(this Hashtable self, Func<object, TValue> valueConverter)
        => self.ToDictionary(static key => (TKey)key, valueConverter);

    public static Dictionary<TKey, TValue> ToDictionary<TKey, TValue>(this Hashtable self, Func<object, TKey> keyConverter,
        Func<object, TValue> valueConverter)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(keyConverter);
        ArgumentNullException.ThrowIfNull(valueConverter);
        var dictionary = new Dictionary<TKey, TValue>();
        foreach (DictionaryEntry entry in self)
        {
            dictionary.Add(keyConverter(entry.Key), valueConverter(entry.Value));
        }
        return dictionary;
    }
}
