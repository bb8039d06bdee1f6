/*
 * Sorts by a list of yes-or-no questions, asked in order until one tells the two items apart.
 * Missing items come before all others, and items that no question separates compare as equal.
 */
using System;
using System.Collections.Generic;

namespace Roded.Collections;

/// <summary>Puts first what the first telling question says yes to.</summary>
public sealed class PredicateComparer<T> : IComparer<T>
{
    private readonly List<Predicate<T>> _criteria = [];

    public PredicateComparer(params Predicate<T>[] predicates)
    {
        ArgumentNullException.ThrowIfNull(predicates);
        _criteria.AddRange(predicates);
    }

    public int Compare(T x, T y)
    {
        if (MissingFirst.Compare(x, y) is { } order)
        {
            return order;
        }
        foreach (var criterion in _criteria)
        {
            // The var pattern always matches and only keeps the answer for x. Null questions are
            // skipped.
            if (criterion is not null && criterion(x) is var isX && isX != criterion(y))
            {
                return isX ? -1 : 1;
            }
        }
        return 0;
    }
}
