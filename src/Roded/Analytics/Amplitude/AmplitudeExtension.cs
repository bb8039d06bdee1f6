using System.Collections.Generic;

namespace Roded.Analytics.Amplitude;

/// <summary>Hands the game's parameters to the client without a new map for each event.</summary>
public static class AmplitudeExtension
{
    private static readonly Dictionary<string, object> s_eventProperties = [];

    /// <summary>Good until the next call.</summary>
    public static Dictionary<string, object> ToObjValue(this Dictionary<string, string> map)
    {
        s_eventProperties.Clear();
        foreach (var (key, value) in map)
        {
            s_eventProperties[key] = value;
        }
        return s_eventProperties;
    }
}
