using System.Collections;
using System.Linq;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

public interface IFilter
{
    void Process(FilterableConfiguration configuration, object data);
}

/// <summary>Gives a configuration the "Overrides" of each entry that fits this device.</summary>
public abstract class ConfigurationFilter : IFilter
{
    protected virtual Keys FilterKeys { get; } = new();

    public virtual void Process(FilterableConfiguration configuration, object data)
    {
        if (Alive(configuration))
        {
            configuration.SetOverrides(GetOverrides(data as ArrayList));
        }
    }

    public abstract bool AreRequirementsMet(Hashtable entry);

    /// <summary>A later entry has more to say than an earlier one.</summary>
    public virtual Hashtable GetOverrides(ArrayList entries)
    {
        var result = new Hashtable();
        foreach (var entry in (entries ?? []).OfType<Hashtable>().Where(AreRequirementsMet))
        {
            foreach (DictionaryEntry member in entry.GetValue<Hashtable>(FilterKeys.Overrides, null) ?? [])
            {
                if (member.Key is string { Length: > 0 })
                {
                    result[member.Key] = member.Value;
                }
            }
        }
        return result;
    }

    protected class Keys
    {
        public string Overrides => "Overrides";
    }
}

/// <summary>An entry lists conditions of which one must hold, or all, or both.</summary>
public abstract class AnyAllFilter : ConfigurationFilter
{
    protected override Keys FilterKeys => AnyAllFilterKeys;

    protected abstract AnyAllKeys AnyAllFilterKeys { get; }

    public override bool AreRequirementsMet(Hashtable entry)
    {
        var any = entry.GetValue<ArrayList>(AnyAllFilterKeys.AnyKey, null) ?? [];
        var all = entry.GetValue<ArrayList>(AnyAllFilterKeys.AllKey, null) ?? [];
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
