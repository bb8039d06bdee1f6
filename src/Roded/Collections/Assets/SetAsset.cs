/*
 * Keeps a set for membership and set operations beside a list that content can store. Add, Remove
 * and Clear change both step by step, while the bulk operations go through Change, which alters
 * the set and then rewrites the list from it. After content is read, AfterRead builds the set from
 * the list. Changes are refused on a read-only asset before either side is touched.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;

namespace Roded.Collections.Assets;

/// <summary>A set that is an asset of its own. Content keeps it as a list, and every change reaches both.</summary>
public abstract class SetAsset<T> : DataAsset, ISet<T>, IContentHooks
{
    [Authored]
    private List<T> _items;

    [Authored]
    private bool _isReadOnly;

    private ISet<T> _data;

    public int Count => Data.Count;

    public bool IsReadOnly => _isReadOnly;

    /// <summary>
    /// Made on first use, so queries work on an asset that has no content yet. A subclass that
    /// changes it directly has to keep the list in step.
    /// </summary>
    protected ISet<T> Data => _data ??= CreateCollection([]);

    protected List<T> SerializedItems => _items ??= [];

    public bool Add(T item)
    {
        ArgumentNullException.ThrowIfNull(item);
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        var isNew = Data.Add(item);
        // The list has no uniqueness of its own, so it is searched first. Adding an equal item
        // again leaves one entry and returns the set's false.
        if (!SerializedItems.Contains(item))
        {
            SerializedItems.Add(item);
        }
        return isNew;
    }

    /// <summary>
    /// The collection interface has no result to give, so whether the item was new is dropped here.
    /// </summary>
    void ICollection<T>.Add(T item) => Add(item);

    public bool Remove(T item)
    {
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        SerializedItems.Remove(item);
        return Data.Remove(item);
    }

    public void Clear()
    {
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        SerializedItems.Clear();
        Data.Clear();
    }

    public bool Contains(T item) => Data.Contains(item);

    /// <summary>
    /// The four bulk operations differ only in the call they hand to Change. The lambdas get the
    /// set as an argument and capture nothing, which lets them be static.
    /// </summary>
    public void ExceptWith(IEnumerable<T> other) => Change(other, static (data, items) => data.ExceptWith(items));

    public void IntersectWith(IEnumerable<T> other) => Change(other, static (data, items) => data.IntersectWith(items));

    public void SymmetricExceptWith(IEnumerable<T> other) => Change(other, static (data, items) => data.SymmetricExceptWith(items));

    public void UnionWith(IEnumerable<T> other) => Change(other, static (data, items) => data.UnionWith(items));

    public bool IsProperSubsetOf(IEnumerable<T> other) => Data.IsProperSubsetOf(other);

    public bool IsProperSupersetOf(IEnumerable<T> other) => Data.IsProperSupersetOf(other);

    public bool IsSubsetOf(IEnumerable<T> other) => Data.IsSubsetOf(other);

    public bool IsSupersetOf(IEnumerable<T> other) => Data.IsSupersetOf(other);

    public bool Overlaps(IEnumerable<T> other) => Data.Overlaps(other);

    public bool SetEquals(IEnumerable<T> other) => Data.SetEquals(other);

    public void CopyTo(T[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentOutOfRangeException.ThrowIfNegative(arrayIndex);
        // Subtracting cannot overflow here, as arrayIndex is known not to be negative. An index at
        // the array's end passes only for an empty set.
        if (array.Length - arrayIndex < Count)
        {
            throw new ArgumentException(null, nameof(arrayIndex));
        }
        Data.CopyTo(array, arrayIndex);
    }

    public IEnumerator<T> GetEnumerator() => Data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void AfterRead()
    {
        if (_items is not null)
        {
            // The default HashSet drops repeated items silently, where the map asset would throw
            // on a repeated key.
            _data = CreateCollection(_items);
        }
    }

    /// <summary>For assets that want another kind of set, such as one that ignores letter case.</summary>
    protected virtual ISet<T> CreateCollection(IEnumerable<T> items) => new HashSet<T>(items);

    private void Change(IEnumerable<T> other, Action<ISet<T>, IEnumerable<T>> change)
    {
        ArgumentNullException.ThrowIfNull(other);
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        change(Data, other);
        // Rewriting the list saves working out what changed: {1, 2, 3} with SymmetricExceptWith
        // {3, 4} becomes {1, 2, 4}, and the list then holds just these, in the order the set
        // yields them.
        SerializedItems.Clear();
        SerializedItems.AddRange(Data);
    }
}
