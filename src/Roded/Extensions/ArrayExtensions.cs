using System;
using System.Collections.Generic;

namespace Roded.Extensions;

/// <summary>Orders tables addressed by column and row.</summary>
public static class ArrayExtensions
{
    public static void CopyTo<T>(this T[,] self, T[,] other)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(other);
        if (self.Length != other.Length)
        {
            throw new ArgumentException("The tables differ in size.", nameof(other));
        }
        for (var column = 0; column < self.GetLength(0); column++)
        {
            for (var row = 0; row < self.GetLength(1); row++)
            {
                other[column, row] = self[column, row];
            }
        }
    }

    /// <summary>A copy whose columns, from start to before end, are in the order of what they hold in a row.</summary>
    public static T[,] WithSortedColumns<T>(this T[,] self, int rowIndex, int startIndex, int endIndex, IComparer<T> comparer)
    {
        ArgumentNullException.ThrowIfNull(self);
        Check(startIndex, self.GetLength(0), nameof(startIndex));
        Check(endIndex, self.GetLength(0) + 1, nameof(endIndex));
        Check(rowIndex, self.GetLength(1), nameof(rowIndex));
        var order = SortedPlaces(self.GetLength(0), startIndex, endIndex, column => self[column, rowIndex], comparer);
        return Rearrange(self, (column, row) => order[column] is var from and >= 0 ? self[from, row] : default);
    }

    /// <summary>A copy whose rows, from start to before end, are in the order of what they hold in a column.</summary>
    public static T[,] WithSortedRows<T>(this T[,] self, int columnIndex, int startIndex, int endIndex, IComparer<T> comparer)
    {
        ArgumentNullException.ThrowIfNull(self);
        Check(startIndex, self.GetLength(1), nameof(startIndex));
        Check(endIndex, self.GetLength(1) + 1, nameof(endIndex));
        Check(columnIndex, self.GetLength(0), nameof(columnIndex));
        var order = SortedPlaces(self.GetLength(1), startIndex, endIndex, row => self[columnIndex, row], comparer);
        return Rearrange(self, (column, row) => order[row] is var from and >= 0 ? self[column, from] : default);
    }

    public static void SortColumns<T>(this T[,] self, int rowIndex, int startIndex, int endIndex, IComparer<T> comparer)
        => self.WithSortedColumns(rowIndex, startIndex, endIndex, comparer).CopyTo(self);

    public static void SortRows<T>(this T[,] self, int columnIndex, int startIndex, int endIndex, IComparer<T> comparer)
        => self.WithSortedRows(columnIndex, startIndex, endIndex, comparer).CopyTo(self);

    private static void Check(int index, int count, string name)
    {
        if (index < 0 || index >= count)
        {
            throw new ArgumentOutOfRangeException(name);
        }
    }

    // For each place, where its line comes from. Of lines with equal keys the last stands for all of them; lines without
    // a key are left out, and the places at the end that they free come from nowhere (-1).
    private static int[] SortedPlaces<T>(int count, int start, int end, Func<int, T> keyOf, IComparer<T> comparer)
    {
        var order = new int[count];
        for (var i = 0; i < count; i++)
        {
            order[i] = i >= start && i < end ? -1 : i;
        }
        var places = new Dictionary<T, int>();
        var keys = new List<T>();
        for (var i = start; i < end; i++)
        {
            var key = keyOf(i);
            if ((object)key is not null)
            {
                places[key] = i;
                keys.Add(key);
            }
        }
        keys.Sort(comparer);
        for (var i = 0; i < keys.Count; i++)
        {
            order[start + i] = places[keys[i]];
        }
        return order;
    }

    private static T[,] Rearrange<T>(T[,] table, Func<int, int, T> read)
    {
        var result = new T[table.GetLength(0), table.GetLength(1)];
        for (var column = 0; column < table.GetLength(0); column++)
        {
            for (var row = 0; row < table.GetLength(1); row++)
            {
                result[column, row] = read(column, row);
            }
        }
        return result;
    }
}
