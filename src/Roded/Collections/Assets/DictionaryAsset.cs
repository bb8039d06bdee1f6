/*
 * Keeps a map for lookups beside two parallel lists that content can store, where a key and its
 * value share an index. Reads go to the map, while the setter, Add, Remove and Clear update the
 * map and then the lists. After content is read, AfterRead builds the map anew from the lists. The
 * read-only flag stops the public changes but not that rebuilding.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;

namespace Roded.Collections.Assets;

/// <summary>
/// A map that is an asset of its own. Content keeps it as a list of keys and a list of values, and every change reaches both
/// the lists and the map.
/// </summary>
public abstract class DictionaryAsset<TKey, TValue> : DataAsset, IDictionary<TKey, TValue>, IContentHooks
{
    [Authored]
    private List<TKey> _keys;

    [Authored]
    private List<TValue> _values;

    [Authored]
    private bool _isReadOnly;

    private IDictionary<TKey, TValue> _data;

    public int Count => Data.Count;

    public bool IsReadOnly => _isReadOnly;

    public ICollection<TKey> Keys => Data.Keys;

    public ICollection<TValue> Values => Data.Values;

    /// <summary>
    /// Made on first use, so an asset without content acts as an empty map. A subclass that changes
    /// this directly must change both lists as well, or the change is gone after the next read.
    /// </summary>
    protected IDictionary<TKey, TValue> Data => _data ??= CreateCollection([]);

    protected List<TKey> SerializedKeys => _keys ??= [];

    protected List<TValue> SerializedValues => _values ??= [];

    public TValue this[TKey key]
    {
        get => TryGetValue(key, out var value) ? value : throw new KeyNotFoundException(nameof(key));
        set
        {
            ArgumentNullException.ThrowIfNull(key);
            AssetCollection.ThrowIfReadOnly(_isReadOnly);
            Data[key] = value;
            var index = SerializedKeys.IndexOf(key);
            // With keys [a, b] and values [1, 2], setting b to 5 finds index 1 and gives [1, 5];
            // setting c appends to both lists.
            if (index >= 0)
            {
                SerializedValues[index] = value;
            }
            else
            {
                SerializedKeys.Add(key);
                SerializedValues.Add(value);
            }
        }
    }

    public void Add(TKey key, TValue value)
    {
        // Asked before the read-only check, so a key that is already there raises
        // ArgumentException even on a read-only asset.
        if (ContainsKey(key))
        {
            throw new ArgumentException(nameof(key));
        }
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.Add(key, value);
        SerializedKeys.Add(key);
        SerializedValues.Add(value);
    }

    public void Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    public bool Remove(TKey key)
    {
        ArgumentNullException.ThrowIfNull(key);
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        if (!Data.Remove(key))
        {
            return false;
        }
        var index = SerializedKeys.IndexOf(key);
        // Both lists lose the same index, since removing from only one would pair every later key
        // with the wrong value.
        if (index >= 0)
        {
            SerializedKeys.RemoveAt(index);
            SerializedValues.RemoveAt(index);
        }
        return true;
    }

    /// <summary>By its key alone.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item) => Remove(item.Key);

    public void Clear()
    {
        AssetCollection.ThrowIfReadOnly(_isReadOnly);
        Data.Clear();
        SerializedKeys.Clear();
        SerializedValues.Clear();
    }

    public bool ContainsKey(TKey key) => TryGetValue(key, out _);

    /// <summary>By its key alone.</summary>
    public bool Contains(KeyValuePair<TKey, TValue> item) => ContainsKey(item.Key);

    public bool TryGetValue(TKey key, out TValue value)
    {
        ArgumentNullException.ThrowIfNull(key);
        return Data.TryGetValue(key, out value);
    }

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex)
    {
        AssetCollection.CheckRoom(array, arrayIndex, Count);
        Data.CopyTo(array, arrayIndex);
    }

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => Data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void AfterRead()
    {
        // Lists that are missing or differ in length cannot be paired, so the map stays as it was.
        if (_keys is null || _values is null || _keys.Count != _values.Count)
        {
            return;
        }
        _data = CreateCollection([]);
        for (var i = 0; i < _keys.Count; i++)
        {
            // Add, unlike the indexer, does not overwrite: with the default Dictionary, a key that
            // is listed twice throws here.
            _data.Add(_keys[i], _values[i]);
        }
    }

    /// <summary>For assets that want another kind of map, such as one that ignores letter case.</summary>
    protected virtual IDictionary<TKey, TValue> CreateCollection(IEnumerable<KeyValuePair<TKey, TValue>> items)
        => new Dictionary<TKey, TValue>(items);
}
