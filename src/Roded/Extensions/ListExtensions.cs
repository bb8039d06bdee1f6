using System;
using System.Collections.Generic;
using System.Reflection;

namespace Roded.Extensions;

/// <summary>Reaches behind a list, for those who hand its storage on without a copy.</summary>
public static class ListExtensions
{
    /// <summary>All of the list's storage, the room that is not used yet included; null when it can't be had.</summary>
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

/// <summary>Adds many at once to a set and lists what it holds.</summary>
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
