using System;
using System.Collections.Generic;

namespace Roded.Types;

/// <summary>
/// A dictionary that content writes as a list of pairs. While the game runs only the dictionary counts, also in copies. Of several pairs
/// with the same key the first is kept, unless a derived class renames the others.
/// </summary>
[Serializable]
public class EditableSerializableDictionary<TKey, TValue, TPair> : SerializableMap<TKey, TValue>
    where TPair : SerializableKeyValuePair<TKey, TValue>, new()
{
    public List<TPair> KeyValuePairList = [];

    public override void BeforeWrite()
    {
        KeyValuePairList = new List<TPair>(Count);
        foreach (var (key, value) in this)
        {
            KeyValuePairList.Add(new TPair { Key = key, Value = value });
        }
    }

    public override void AfterRead()
    {
        Clear();
        foreach (var (key, value) in KeyValuePairList)
        {
            if (!ContainsKey(key))
            {
                Add(key, value);
            }
        }
    }

    /// <summary>Adds every pair. One whose key is empty or taken gets another key, made from its own and its place.</summary>
    protected void AddAll(Func<TKey, int, TKey> otherKey)
    {
        Clear();
        for (var i = 0; i < KeyValuePairList.Count; i++)
        {
            var (key, value) = KeyValuePairList[i];
            var isUsable = Alive(key) && key is not string { Length: 0 } && !ContainsKey(key);
            Add(isUsable ? key : otherKey(key, i), value);
        }
    }
}
