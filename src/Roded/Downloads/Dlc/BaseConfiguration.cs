/*
 * Holds a table of texts that subclasses fill, and gives out the texts by key and the keys in
 * sorted order.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Roded.Configurations.Filtering;

namespace Roded.Downloads.Dlc;

/// <summary>Texts by their keys.</summary>
public abstract class BaseConfiguration : FilterableConfiguration, IEnumerable<string>
{
    protected Dictionary<string, string> ConfigurationContent { get; } = [];

    /// <summary>Empty for a key that isn't there.</summary>
    public string this[string key] => ConfigurationContent.GetValueOrDefault(key, "");

    public bool ContainsKey(string key) => ConfigurationContent.ContainsKey(key);

    /// <summary>
    /// The sorted keys are copied into a list first, so the table may change while somebody walks
    /// through them.
    /// </summary>
    public IEnumerator<string> GetEnumerator() => ConfigurationContent.Keys.Order().ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
