using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Picks, shuffles, searches and sorts lists in place.</summary>
public static class IListExtensions
{
    /// <summary>Any element, drawn from the game's shared generator; the type's empty value when there is none.</summary>
    public static T GetRandom<T>(this IList<T> self)
    {
        if (self is null)
        {
            throw new ArgumentOutOfRangeException(nameof(self));
        }
        return self.Count > 0 ? self[SharedRandom.Range(0, self.Count)] : default;
    }

    /// <summary>Uses a generator of its own, so that the numbers the game draws stay as they were.</summary>
    public static void Shuffle<T>(this IList<T> self) => self.Shuffle(SharedRandom.MakeSeparate());

    public static void Shuffle<T>(this IList<T> self, Random random)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(random);
        for (var i = self.Count - 1; i > 0; i--)
        {
            var j = random.Next(i + 1);
            (self[j], self[i]) = (self[i], self[j]);
        }
    }

    public static void Sort<T>(this IList<T> self, IComparer<T> comparer)
    {
        ArgumentNullException.ThrowIfNull(self);
        var sorted = new List<T>(self);
        sorted.Sort(comparer);
        self.Clear();
        foreach (var item in sorted)
        {
            self.Add(item);
        }
    }

    /// <summary>Replaces what the list holds by the sequence, last one first.</summary>
    public static void AddRangeReverse<T>(this IList<T> self, IEnumerable<T> values)
    {
        ArgumentNullException.ThrowIfNull(self);
        if (values is null)
        {
            return;
        }
        var reversed = new List<T>(values);
        self.Clear();
        for (var i = reversed.Count - 1; i >= 0; i--)
        {
            self.Add(reversed[i]);
        }
    }

    /// <summary>Searches from the start to before the end; both must be places in the list.</summary>
    public static bool ContainsInRange<T>(this IList<T> self, T value, int startIndex, int endIndex)
    {
        ArgumentNullException.ThrowIfNull(self);
        if (startIndex < 0 || startIndex >= self.Count)
        {
            throw new ArgumentOutOfRangeException(nameof(startIndex));
        }
        if (endIndex < 0 || endIndex >= self.Count)
        {
            throw new ArgumentOutOfRangeException(nameof(endIndex));
        }
        if (endIndex < startIndex)
        {
            throw new ArgumentException("The end lies before the start.", nameof(endIndex));
        }
        return self.ContainsWithin(value, startIndex, endIndex);
    }

    /// <summary>Whether a value lies in a part of the list. False if there is no such part.</summary>
    public static bool ContainsWithin<T>(this IList<T> self, T value, int startIndex, int endIndex)
    {
        ArgumentNullException.ThrowIfNull(self);
        if (startIndex < 0 || startIndex >= endIndex || endIndex >= self.Count)
        {
            return false;
        }
        for (var i = startIndex; i < endIndex; i++)
        {
            if (EqualityComparer<T>.Default.Equals(self[i], value))
            {
                return true;
            }
        }
        return false;
    }

    public static List<T> FindAll<T>(this IList<T> self, Predicate<T> match)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(match);
        var found = new List<T>();
        foreach (var item in self)
        {
            if (match(item))
            {
                found.Add(item);
            }
        }
        return found;
    }

    public static bool IsNullOrEmpty<T>(this IList<T> self) => self is null || self.Count == 0;

    /// <summary>Leaves the last one of each.</summary>
    public static void RemoveDuplicates<T>(this IList<T> self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var seen = new HashSet<T>();
        for (var i = self.Count - 1; i >= 0; i--)
        {
            if (!seen.Add(self[i]))
            {
                self.RemoveAt(i);
            }
        }
    }

    public static T[] ToArray<T>(this IList<T> self)
    {
        if (self is null)
        {
            throw new ArgumentOutOfRangeException(nameof(self));
        }
        var array = new T[self.Count];
        self.CopyTo(array, 0);
        return array;
    }
}
