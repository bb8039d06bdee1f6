using System;
using System.Collections;
using System.Globalization;

namespace Roded.Extensions;

/// <summary>Turns values from configurations and saves, which say little about their type, into what the reader wants.</summary>
internal static class LooseValue
{
    public static bool TryConvert<T>(object value, CultureInfo culture, out T result)
    {
        result = default;
        if (value is T same)
        {
            result = same;
            return true;
        }
        if (value is null)
        {
            // A value where the wanted type knows it, and a failure elsewhere.
            return !typeof(T).IsValueType;
        }
        try
        {
            result = (T)(typeof(T).IsEnum ? ToMember(value, typeof(T), culture) : Convert.ChangeType(value, typeof(T), culture));
            return true;
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException
            or ArgumentException or IndexOutOfRangeException)
        {
            return false;
        }
    }

    // Text names a member or gives its number; a number is the member's place among the others.
    private static object ToMember(object value, Type type, CultureInfo culture)
    {
        if (value is string name)
        {
            return Enum.Parse(type, name);
        }
        return ((IList)Enum.GetValues(type))[Convert.ToInt32(value, culture)];
    }
}
