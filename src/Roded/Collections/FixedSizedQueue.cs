/*
 * Wraps a queue and drops items from its old end whenever it holds more than its limit. Enqueue
 * and the Limit setter both end in Trim, under a lock on the queue: with a limit of 3, adding 4 to
 * 1, 2, 3 leaves 2, 3, 4.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Roded.Collections;

/// <summary>A queue that remembers only the newest items, for histories that must not grow.</summary>
[Serializable]
public sealed class FixedSizedQueue<T> : IReadOnlyCollection<T>
{
    private readonly Queue<T> _q;
    private int _limit;

    public FixedSizedQueue(int size)
    {
        // The size is both the starting capacity and the limit; Queue throws on a negative one.
        _q = new Queue<T>(size);
        _limit = size;
    }

    public FixedSizedQueue(IEnumerable<T> collection)
    {
        _q = new Queue<T>(collection);
        // The limit becomes the number of items given, so an empty collection keeps nothing until
        // Limit is raised.
        _limit = _q.Count;
    }

    /// <summary>A lower one drops the oldest items at once.</summary>
    public int Limit
    {
        get => _limit;
        set
        {
            lock (_q)
            {
                _limit = value;
                Trim();
            }
        }
    }

    public int Count => _q.Count;

    public void Enqueue(T obj)
    {
        lock (_q)
        {
            _q.Enqueue(obj);
            Trim();
        }
    }

    public T Dequeue() => _q.Dequeue();

    public T Peek() => _q.Peek();

    public bool Contains(T item) => _q.Contains(item);

    public void CopyTo(T[] array, int idx) => _q.CopyTo(array, idx);

    public void Clear() => _q.Clear();

    public T[] ToArray() => _q.ToArray();

    public void TrimExcess() => _q.TrimExcess();

    public IEnumerator<T> GetEnumerator() => _q.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Trim()
    {
        // A negative limit counts as zero; otherwise the loop would go on to dequeue from an empty
        // queue, which throws.
        while (_q.Count > Math.Max(_limit, 0))
        {
            _q.Dequeue();
        }
    }
}
