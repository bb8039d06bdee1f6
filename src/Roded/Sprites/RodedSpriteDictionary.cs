/*
 * Serves lookups from a dictionary and turns it into two parallel lists for storage. BeforeWrite
 * copies the dictionary out into the lists, and AfterRead rebuilds it from them, pairing keys and
 * values by position. Lookups and changes in between touch only the dictionary.
 */
using System;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;

namespace Roded.Sprites;

/// <summary>A map that content keeps as two lists.</summary>
[Serializable]
public class RodedSpriteDictionary<TKey, TValue> : IContentHooks
{
    [Authored]
    private List<TKey> _keys = [];

    [Authored]
    private List<TValue> _values = [];

    private readonly Dictionary<TKey, TValue> _dictionary = [];

    /// <summary>The keys as they were last read or written; later ones are missing.</summary>
    public List<TKey> Keys => _keys;

    /// <inheritdoc cref="Keys"/>
    public List<TValue> Values => _values;

    public Dictionary<TKey, TValue> RodedSpriteDictionaryData => _dictionary;

    public TValue this[TKey key]
    {
        get => _dictionary[key];
        set => _dictionary[key] = value;
    }

    public void Add(TKey key, TValue value) => _dictionary.Add(key, value);

    public void Clear() => _dictionary.Clear();

    public bool ContainsKey(TKey key) => _dictionary.ContainsKey(key);

    /// <summary>
    /// An unchanged dictionary lists its keys and its values in the same order, so one index in
    /// both lists belongs to one pair.
    /// </summary>
    public void BeforeWrite() => (_keys, _values) = ([.. _dictionary.Keys], [.. _dictionary.Values]);

    public void AfterRead()
    {
        _dictionary.Clear();
        if (_keys.Count != _values.Count)
        {
            throw new FormatException($"There are {_keys.Count} keys and {_values.Count} values after deserialization. Make sure that both key and value types are serializable.");
        }
        // A key that stands in the list twice makes Add throw, with the pairs before it already in
        // the dictionary.
        for (var i = 0; i < _keys.Count; i++)
        {
            _dictionary.Add(_keys[i], _values[i]);
        }
    }
}

/// <summary>The pictures of an atlas by their names.</summary>
[Serializable]
public sealed class DictionaryStringSpriteData : RodedSpriteDictionary<string, SpriteData>;
