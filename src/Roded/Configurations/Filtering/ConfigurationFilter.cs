/*
 * Merges the overrides of the fitting entries, in list order, into one table and hands it to the
 * configuration. Process starts this, GetOverrides does the merging, and a subclass judges each
 * entry in AreRequirementsMet.
 */
using System.Collections;
using System.Linq;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

/// <summary>Gives a configuration the "Overrides" of each entry that fits this device.</summary>
public abstract class ConfigurationFilter : IFilter
{
    protected virtual Keys FilterKeys { get; } = new();

    public virtual void Process(FilterableConfiguration configuration, object data)
    {
        if (Alive(configuration))
        {
            // Data that is no list gives an empty table, which is set all the same.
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
                    // Values are replaced whole, not merged: {A=1, B=2} followed by {A=3} gives
                    // {A=3, B=2}.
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
