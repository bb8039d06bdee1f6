/*
 * Converts between DateTime and text with whole seconds, in the invariant culture both ways, so
 * the device's language changes nothing. Fractions of a second and the time's kind are lost in
 * writing.
 */
using System;
using System.Globalization;
using Newtonsoft.Json;

namespace ZARQ.Utilities;

/// <summary>Writes a time as text in the one form that configurations use.</summary>
public sealed class DateTimeConverter : JsonConverter
{
    public const string DATE_TIME_FORMAT = "MM/dd/yyyy HH:mm:ss";

    public override bool CanConvert(Type objectType) => objectType == typeof(DateTime);

    /// <summary>
    /// Null or empty text becomes DateTime.MinValue; text in another form throws a FormatException.
    /// A value the reader has already parsed to a DateTime also fits, as the invariant culture
    /// prints it in this very form.
    /// </summary>
    public override object ReadJson(JsonReader reader, Type objectType, object existingValue, JsonSerializer serializer)
        => Convert.ToString(reader.Value, CultureInfo.InvariantCulture) is { Length: > 0 } text
            ? DateTime.ParseExact(text, DATE_TIME_FORMAT, CultureInfo.InvariantCulture)
            : DateTime.MinValue;

    public override void WriteJson(JsonWriter writer, object value, JsonSerializer serializer)
        => writer.WriteValue(((DateTime)value).ToString(DATE_TIME_FORMAT, CultureInfo.InvariantCulture));
}
