using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Types;

/// <summary>
/// A dictionary that content writes as a list of keys and a list of values. The lists count: a change to the dictionary alone is lost when
/// it is written or copied.
/// </summary>
[Serializable]
public class SerializableDictionary<TKey, TValue> : SerializableMap<TKey, TValue>
{
    [Authored]
    private List<TKey> _keys = [];

    [Authored]
    private List<TValue> _values = [];

    public override void BeforeWrite() => UpdateDictionaryValues();

    public override void AfterRead() => UpdateDictionaryValues();

    private void UpdateDictionaryValues()
    {
        if (_keys is null || _values is null)
        {
            return;
        }
        Clear();
        for (var i = 0; i < _keys.Count; i++)
        {
            if ((object)_keys[i] is not null)
            {
                Add(_keys[i], _values[i]);
            }
        }
    }
}
