/*
 * Wraps one stored list and puts index and read-only checks in front of it. Since that list is
 * both what content keeps and what callers read, nothing has to be rebuilt after reading, unlike
 * in the map and set assets.
 */
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Collections.Assets;

/// <summary>A list that is an asset of its own.</summary>
public abstract class ListAsset<T> : DataAsset, IList<T>
{
    [Authored]
    private List<T> _items;

    [Authored]
    private bool _isReadOnly;

    public int Count => Data.Count;

    public bool IsReadOnly => _isReadOnly;

    /// <summary>
    /// Never null, even when content brought no list. Subclasses that use it directly pass by the
    /// read-only check.
    /// </summary>
    protected List<T> Data => _items ??= [];

    public T this[int index]
    {
        get
        {
            AssetCollection.CheckIndex(index, Count);
            return Data[index];
        }
        set
        {
            // The index is checked first, so a bad one raises ArgumentOutOfRangeException even
            // when the list is read-only.
            AssetCollection.CheckIndex(index, Count);
            AssetCollection.ThrowIfReadOnly(_isReadOnly);
            Data[index] = value;
        }
    }

    public void Add(T item)
    {
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.Add(item);
    }

    public void Insert(int index, T item)
    {
        // With three items, 0 to 3 are allowed, and 3 appends.
        AssetCollection.CheckIndex(index, Count + 1);
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.Insert(index, item);
    }

    public bool Remove(T item)
    {
        // Throws on a read-only list even if the item is not in it.
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        return Data.Remove(item);
    }

    public void RemoveAt(int index)
    {
        AssetCollection.CheckIndex(index, Count);
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.RemoveAt(index);
    }

    public void Clear()
    {
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.Clear();
    }

    public bool Contains(T item) => Data.Contains(item);

    public int IndexOf(T item) => Data.IndexOf(item);

    public void CopyTo(T[] array, int arrayIndex)
    {
        AssetCollection.CheckRoom(array, arrayIndex, Count);
        Data.CopyTo(array, arrayIndex);
    }

    public IEnumerator<T> GetEnumerator() => Data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
