using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Analytics.Services.Properties;

/// <summary>Facts by their keys, fixed or asked for each time. A fixed one hides another of the same key.</summary>
public sealed class UserProperties
{
    private readonly Dictionary<string, Func<string>> _dynamicProperties = [];
    private readonly Dictionary<string, string> _staticProperties = [];

    public Dictionary<string, string> KeyValuePairs => GetUserProperties();

    public static string ToString(IEnumerable<KeyValuePair<string, string>> properties)
        => string.Concat(properties.Select(static entry => $"{entry.Key}: '{entry.Value}', ")).Trim(',', ' ');

    /// <summary>Null when there is no such fact.</summary>
    public string Get(string key)
        => string.IsNullOrEmpty(key) ? null
            : _staticProperties.TryGetValue(key, out var value) ? value
            : _dynamicProperties.GetValueOrDefault(key)?.Invoke();

    public void Set(string key, Func<string> valueProvider)
    {
        if (!string.IsNullOrEmpty(key))
        {
            _dynamicProperties[key] = valueProvider ?? GetNullString;
        }
    }

    public void Set(string key, string value)
    {
        if (!string.IsNullOrEmpty(key))
        {
            _staticProperties[key] = value ?? GetNullString();
        }
    }

    public void Remove(string key)
    {
        if (!string.IsNullOrEmpty(key))
        {
            _dynamicProperties.Remove(key);
            _staticProperties.Remove(key);
        }
    }

    public Dictionary<string, string> GetUserProperties()
    {
        var result = EvaluateDynamicUserProperties();
        foreach (var (key, value) in _staticProperties)
        {
            result[key] = value;
        }
        return result;
    }

    public Dictionary<string, string> EvaluateDynamicUserProperties() => _dynamicProperties.ToDictionary(static entry => entry.Key, static entry => entry.Value());

    public void ClearDynamic() => _dynamicProperties.Clear();

    public void ClearStatic() => _staticProperties.Clear();

    public void ClearAll()
    {
        ClearDynamic();
        ClearStatic();
    }

    public override string ToString() => $"{nameof(UserProperties)} {{m_Properties=\"{ToString(GetUserProperties())}\"}}";

    private static string GetNullString() => "null";
}
