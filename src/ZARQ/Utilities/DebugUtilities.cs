using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.Utilities;

public static class DebugUtilities
{
    /// <summary>Logs a value, or that it is missing.</summary>
    public static void LogNullValue(object value, string identifier)
        => Devorni.Log($"{identifier}: {(value is null || (value is EngineObject thing && !Alive(thing)) ? "null" : value)}");
}
