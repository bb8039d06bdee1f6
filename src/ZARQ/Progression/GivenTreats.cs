using System;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>
/// Treats that are the player's already, wherever they are: those that have appeared, and how many are still to. None of
/// them can be lost: one that vanishes, or never appears, counts all the same.
/// </summary>
public sealed class GivenTreats
{
    private readonly Action m_OnChanged;
    private readonly Action m_OnLost;
    private readonly WatchedTreats m_Appeared;
    private int m_Promised;

    /// <param name="onChanged">There are more or fewer of them.</param>
    /// <param name="onLost">One won't land any more and is to be counted now.</param>
    internal GivenTreats(Action onChanged, Action onLost)
        => (m_OnChanged, m_OnLost, m_Appeared) = (onChanged, onLost, new WatchedTreats(_ => onLost()));

    public int Count => m_Promised + m_Appeared.Count;

    /// <summary>One that had to make way for a gift lies there until a pup comes by, which may take long.</summary>
    public bool AreComing => m_Promised > 0 || m_Appeared.Exists(static treat => !treat.IsThere);

    /// <summary>The player has earned treats that are about to appear.</summary>
    public void Promise(int count)
    {
        m_Promised += count;
        m_OnChanged();
    }

    /// <summary>One of the promised treats is there, or will never be.</summary>
    public void OnPromiseDone(bool hasAppeared)
    {
        m_Promised--;
        if (hasAppeared)
        {
            m_OnChanged();
        }
        else
        {
            m_OnLost();
        }
    }

    /// <summary>A treat is the player's before it has been collected.</summary>
    public void Add(TreatController treat)
    {
        if (!treat.IsSuperTreat)
        {
            m_Appeared.Add(treat);
            m_OnChanged();
        }
    }

    /// <summary>The treat has landed: the meter counts it from now on.</summary>
    internal void Remove(TreatController treat) => m_Appeared.Remove(treat);

    internal void Clear()
    {
        m_Appeared.Clear();
        m_Promised = 0;
    }
}
