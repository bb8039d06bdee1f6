using System;
using System.Collections;
using System.Collections.Generic;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>Treats that somebody waits for, in the order they came. One that is cleaned up meanwhile leaves, and is told of.</summary>
internal sealed class WatchedTreats(Action<TreatController> onLost) : IReadOnlyCollection<TreatController>
{
    private readonly List<TreatController> m_Treats = [];

    public int Count => m_Treats.Count;

    public bool Contains(TreatController treat) => m_Treats.Contains(treat);

    public bool Exists(Predicate<TreatController> isWanted) => m_Treats.Exists(isWanted);

    /// <summary>False for one that is watched already.</summary>
    public bool Add(TreatController treat)
    {
        if (Contains(treat))
        {
            return false;
        }
        m_Treats.Add(treat);
        treat.OnCleanedUp += OnCleanedUp;
        return true;
    }

    public void Remove(TreatController treat)
    {
        treat.OnCleanedUp -= OnCleanedUp;
        m_Treats.Remove(treat);
    }

    public void Clear()
    {
        m_Treats.ForEach(treat => treat.OnCleanedUp -= OnCleanedUp);
        m_Treats.Clear();
    }

    public IEnumerator<TreatController> GetEnumerator() => m_Treats.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void OnCleanedUp(TreatController treat)
    {
        Remove(treat);
        onLost(treat);
    }
}
