/*
 * Lets a group of animators be handled as an ordinary list and be given parameter values with a
 * single call. The list members pass straight on to the inner List, with its exceptions and its
 * rules. The parameter calls all run through Each, which visits the animators in list order and
 * leaves out those that are no longer alive.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Animation;

/// <summary>Animators that are told the same thing together. The numbers are hashes of parameters.</summary>
public interface IAnimatorCollection
{
    void ResetTrigger(int id);

    void SetBool(int id, bool value);

    void SetFloat(int id, float value);

    void SetInteger(int id, int value);

    void SetTrigger(int id);
}

/// <inheritdoc cref="IAnimatorCollection"/>
public sealed class AnimatorList : IList<Animator>, IAnimatorCollection
{
    [Authored]
    private List<Animator> _items;

    public AnimatorList() => _items = [];

    public AnimatorList(IEnumerable<Animator> collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        // Copied, so later changes to the given collection don't show here. The animators
        // themselves are shared.
        _items = [.. collection];
    }

    public AnimatorList(int capacity) => _items = new List<Animator>(capacity);

    public int Count => _items.Count;

    public bool IsReadOnly => false;

    public int Capacity
    {
        get => _items.Capacity;
        // As with any List, a value below Count throws.
        set => _items.Capacity = value;
    }

    public Animator this[int index]
    {
        get => _items[index];
        set => _items[index] = value;
    }

    public void Add(Animator item) => _items.Add(item);

    public void AddRange(IEnumerable<Animator> collection) => _items.AddRange(collection);

    public void Clear() => _items.Clear();

    public bool Contains(Animator item) => _items.Contains(item);

    public void CopyTo(Animator[] array, int arrayIndex) => _items.CopyTo(array, arrayIndex);

    public bool Remove(Animator item) => _items.Remove(item);

    public int IndexOf(Animator item) => _items.IndexOf(item);

    public void Insert(int index, Animator item) => _items.Insert(index, item);

    public void RemoveAt(int index) => _items.RemoveAt(index);

    /// <summary>
    /// Hands out dead animators too, unlike the parameter calls. Changing the list during the
    /// enumeration makes its next step throw.
    /// </summary>
    public IEnumerator<Animator> GetEnumerator() => _items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void ResetTrigger(int id) => Each(animator => animator.ResetTrigger(id));

    public void SetBool(int id, bool value) => Each(animator => animator.SetBool(id, value));

    public void SetFloat(int id, float value) => Each(animator => animator.SetFloat(id, value));

    public void SetInteger(int id, int value) => Each(animator => animator.SetInt(id, value));

    public void SetTrigger(int id) => Each(animator => animator.SetTrigger(id));

    /// <summary>
    /// A dead animator is skipped but stays in the list and in Count until someone removes it. The
    /// action must not add or remove items, because the loop runs over the list itself.
    /// </summary>
    private void Each(Action<Animator> action)
    {
        foreach (var animator in _items)
        {
            if (Alive(animator))
            {
                action(animator);
            }
        }
    }
}
