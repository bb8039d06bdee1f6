using System;
using System.Collections.Generic;
using System.Globalization;

namespace Roded.Extensions;

/// <summary>Reads and merges typed dictionaries.</summary>
public static class IDictionaryExtensions
{
    public static TValue GetValue<TKey, TValue>(this IDictionary<TKey, TValue> self, TKey key, TValue defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        return self.TryGetValue(key, out var value) ? value : defaultValue;
    }

    /// <summary>The value when it is a <typeparamref name="T"/>, else null.</summary>
    public static T GetOrNull<T>(this IDictionary<string, object> self, string key) where T : class
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        return self.TryGetValue(key, out var value) ? value as T : null;
    }

    /// <summary>Copies all entries. Without overwrite, a key that exists already is an error; entries before that stay copied.</summary>
    public static void AddRange<TKey, TValue>(this IDictionary<TKey, TValue> self, IDictionary<TKey, TValue> values, bool overwrite)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(values);
        foreach (var (key, value) in values)
        {
            if ((object)key is not null)
            {
                if (!overwrite && self.ContainsKey(key))
                {
                    throw new ArgumentException(string.Format(CultureInfo.CurrentCulture, "An item with the same key has already been added: {0}", key));
                }
                self[key] = value;
            }
        }
    }
}
