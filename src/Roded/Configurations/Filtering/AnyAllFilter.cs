/*
 * Decides whether an entry fits by its two lists of conditions, whose member names and checks a
 * subclass supplies; the base class then takes the overrides of the entries that fit.
 */
using System.Collections;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

/// <summary>An entry lists conditions of which one must hold, or all, or both.</summary>
public abstract class AnyAllFilter : ConfigurationFilter
{
    protected override Keys FilterKeys => AnyAllFilterKeys;

    protected abstract AnyAllKeys AnyAllFilterKeys { get; }

    public override bool AreRequirementsMet(Hashtable entry)
    {
        var any = entry.GetValue<ArrayList>(AnyAllFilterKeys.AnyKey, null) ?? [];
        var all = entry.GetValue<ArrayList>(AnyAllFilterKeys.AllKey, null) ?? [];
        // An entry with neither list never fits. An empty list is passed over, so the checks get
        // only filled ones: with two conditions in any and none in all, IsAnyValid alone decides.
        return any.Count + all.Count > 0 && (any.Count == 0 || IsAnyValid(any)) && (all.Count == 0 || IsAllValid(all));
    }

    protected abstract bool IsAnyValid(ArrayList list);

    protected abstract bool IsAllValid(ArrayList list);

    protected abstract class AnyAllKeys : Keys
    {
        public abstract string AnyKey { get; }

        public abstract string AllKey { get; }
    }
}
