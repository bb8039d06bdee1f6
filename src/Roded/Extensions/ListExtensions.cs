using System;
using System.Collections.Generic;
using System.Reflection;

namespace Roded.Extensions;

/// <summary>Gives access to the array behind a list, so that it needn't be copied.</summary>
public static class ListExtensions
{
    /// <summary>The array behind the list, with its unused end; null if there is no access to it.</summary>
    public static T[] GetBackingArray<T>(this List<T> self)
    {
        ArgumentNullException.ThrowIfNull(self);
        return Storage<T>.Field?.GetValue(self) as T[];
    }

    private static class Storage<T>
    {
        public static readonly FieldInfo Field = typeof(List<T>).GetField("_items", BindingFlags.Instance | BindingFlags.NonPublic);
    }
}

/// <summary>Does something with every element.</summary>
public static class EnumerableExtensions
{
    public static void ForEach<T>(this IEnumerable<T> self, Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(action);
        foreach (var item in self)
        {
            action(item);
        }
    }
}

/// <summary>Adds several values to a set at once, and lists its values.</summary>
public static class HashSetExtensions
{
    public static void AddRange<T>(this HashSet<T> self, IEnumerable<T> values)
    {
        ArgumentNullException.ThrowIfNull(self);
        self.UnionWith(values);
    }

    public static T[] ToArray<T>(this HashSet<T> self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var array = new T[self.Count];
        self.CopyTo(array);
        return array;
    }
}
