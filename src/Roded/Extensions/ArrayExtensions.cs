/*
 * Sorts whole columns or rows of a table by the keys in one line of it. SortedPlaces first works
 * out an order of indexes, then Rearrange builds a new table by reading through that order, so
 * cells of one line stay together. The in-place versions make such a copy and write it back over
 * the table.
 */
using System;
using System.Collections.Generic;
using System.Linq;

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

    /// <summary>A copy whose columns, from start to before end, are sorted by their values in one row.</summary>
    public static T[,] WithSortedColumns<T>(this T[,] self, int rowIndex, int startIndex, int endIndex, IComparer<T> comparer)
    {
        ArgumentNullException.ThrowIfNull(self);
        Check(startIndex, self.GetLength(0), nameof(startIndex));
        // The end is exclusive and may equal the column count, hence the extra one. The start may
        // not, so a table without columns is refused.
        Check(endIndex, self.GetLength(0) + 1, nameof(endIndex));
        Check(rowIndex, self.GetLength(1), nameof(rowIndex));
        var order = SortedPlaces(self.GetLength(0), startIndex, endIndex, column => self[column, rowIndex], comparer);
        return Rearrange(self, (column, row) => self[order[column], row]);
    }

    /// <summary>A copy whose rows, from start to before end, are sorted by their values in one column.</summary>
    public static T[,] WithSortedRows<T>(this T[,] self, int columnIndex, int startIndex, int endIndex, IComparer<T> comparer)
    {
        ArgumentNullException.ThrowIfNull(self);
        Check(startIndex, self.GetLength(1), nameof(startIndex));
        Check(endIndex, self.GetLength(1) + 1, nameof(endIndex));
        Check(columnIndex, self.GetLength(0), nameof(columnIndex));
        var order = SortedPlaces(self.GetLength(1), startIndex, endIndex, row => self[columnIndex, row], comparer);
        return Rearrange(self, (column, row) => self[column, order[row]]);
    }

    /// <summary>
    /// The sorted copy is complete before anything is written back, so no cell is overwritten
    /// before it has been read.
    /// </summary>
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

    // For each place, where its line comes from. Lines with equal keys keep their order, and those without a key come last.
    private static int[] SortedPlaces<T>(int count, int start, int end, Func<int, T> keyOf, IComparer<T> comparer)
    {
        var places = Enumerable.Range(0, count);
        // An empty or reversed range sorts nothing. Without this, start 3 and end 1 among 4 places
        // would give 0, 1, 2 and then 1, 2, 3: six places for four lines.
        if (end <= start)
        {
            return [.. places];
        }
        // Places without a key are set apart so that the comparer never receives null. The cast
        // lets the test work for any T: an int always has a key, an int? without a value has none.
        var isKeyed = places.Take(start..end).ToLookup(place => (object)keyOf(place) is not null);
        // With keys 9, 3, null, 1, 0, start 1 and end 4, the result is 0, 3, 1, 2, 4: the ends
        // stay, key 1 comes before key 3, and the null follows. A null comparer means the default
        // order.
        return [.. places.Take(start), .. isKeyed[true].OrderBy(keyOf, comparer), .. isKeyed[false], .. places.Skip(end)];
    }

    /// <summary>
    /// The reader receives the target cell and returns the value that belongs there; the source
    /// table is not changed.
    /// </summary>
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
