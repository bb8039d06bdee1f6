using System;
using System.Globalization;
using Newtonsoft.Json;

namespace ZARQ.Utilities;

/// <summary>
/// Writes a value of an enumeration by its name. A name that isn't known, perhaps from a newer version of the game,
/// reads as a default.
/// </summary>
public sealed class SafeStringEnumConverter<T>(T defaultValue) : JsonConverter where T : struct, Enum
{
    private readonly T m_DefaultValue = defaultValue;

    public SafeStringEnumConverter() : this(default)
    {
    }

    public override bool CanConvert(Type objectType) => objectType == typeof(T);

    // Numbers are no names.
    public override object ReadJson(JsonReader reader, Type objectType, object existingValue, JsonSerializer serializer)
        => Convert.ToString(reader.Value, CultureInfo.InvariantCulture) is { } name && Array.IndexOf(Enum.GetNames<T>(), name) is >= 0 and var index
            ? Enum.GetValues<T>()[index]
            : m_DefaultValue;

    public override void WriteJson(JsonWriter writer, object value, JsonSerializer serializer) => writer.WriteValue(value.ToString());
}
