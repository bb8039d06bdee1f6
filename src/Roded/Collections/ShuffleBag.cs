using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Numbers;
using Roded.Extensions;

namespace Roded.Collections;

/// <summary>
/// Draws each element once in random order, and then begins again, but not with the one that was drawn last. So a child soon meets
/// everything.
/// </summary>
public sealed class ShuffleBag<T> : IEnumerable<T>, IDisposable
{
    private readonly IEnumerable<T> _collection;
    private readonly List<T> _elements;
    private readonly Random _random = SharedRandom.MakeSeparate();
    private T _previousElement;

    /// <summary>Each round draws from what the collection holds when the round begins.</summary>
    public ShuffleBag(IEnumerable<T> collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        _collection = collection;
        _elements = [.. collection];
        _elements.Shuffle(_random);
    }

    /// <summary>How many elements are left in this round.</summary>
    public int Count => _elements.Count;

    /// <summary>The type's empty value when there is nothing to draw from.</summary>
    public T GetNext()
    {
        if (_elements.Count == 0)
        {
            Refill();
        }
        _previousElement = default;
        if (_elements.Count > 0)
        {
            _previousElement = _elements[0];
            _elements.RemoveAt(0);
        }
        return _previousElement;
    }

    /// <summary>For this round only.</summary>
    public void Add(T item) => _elements.Add(item);

    /// <summary>For this round only.</summary>
    public bool Remove(T item) => _elements.Remove(item);

    public bool Contains(T item) => _elements.Contains(item);

    public IEnumerator<T> GetEnumerator() => _elements.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose()
    {
        _previousElement = default;
        _elements.Clear();
    }

    private void Refill()
    {
        _elements.AddRange(_collection);
        _elements.Shuffle(_random);
        if (_elements.Count > 0 && EqualityComparer<T>.Default.Equals(_elements[0], _previousElement))
        {
            _elements.Add(_elements[0]);
            _elements.RemoveAt(0);
        }
    }
}
