using System;
using Engine.Objects;

namespace Roded.Types;

/// <summary>An entry of a dictionary that content writes as a list.</summary>
[Serializable]
public class SerializableKeyValuePair<TKey, TValue>
{
    [Authored]
    private TKey _key;

    [Authored]
    private TValue _value;

    public TKey Key
    {
        get => _key;
        set => _key = value;
    }

    public TValue Value
    {
        get => _value;
        set => _value = value;
    }

    public void Deconstruct(out TKey key, out TValue value) => (key, value) = (_key, _value);
}
