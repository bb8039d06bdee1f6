using System;
using System.Collections.Generic;
using System.Collections.ObjectModel;

namespace Roded.Collections;

/// <summary>Items in their order that are also found by a key, which a function reads off them.</summary>
public sealed class GenericKeyedCollection<TKey, TItem> : KeyedCollection<TKey, TItem>
{
    private readonly Func<TItem, TKey> _keyFunction;

    public GenericKeyedCollection(Func<TItem, TKey> keyFunction, IEqualityComparer<TKey> comparer = null) : base(comparer)
    {
        ArgumentNullException.ThrowIfNull(keyFunction);
        _keyFunction = keyFunction;
    }

    protected override TKey GetKeyForItem(TItem item)
    {
        ArgumentNullException.ThrowIfNull(item);
        return _keyFunction(item);
    }
}
