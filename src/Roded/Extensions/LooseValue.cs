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
        try
        {
            var converted = typeof(T).IsEnum ? ToMember(value, typeof(T), culture) : Convert(value, typeof(T), culture);
            if (converted is null)
            {
                // Null is a value where the wanted type knows it, and a failure elsewhere.
                return !typeof(T).IsValueType;
            }
            result = (T)converted;
            return true;
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or OverflowException
            or ArgumentException or IndexOutOfRangeException)
        {
            return false;
        }
    }

    private static object Convert(object value, Type wanted, CultureInfo culture)
        => value is null || wanted.IsInstanceOfType(value) ? value : System.Convert.ChangeType(value, wanted, culture);

    // Text names a member or gives its number; a number is the member's place among the others.
    private static object ToMember(object value, Type type, CultureInfo culture)
    {
        if (value is string name)
        {
            return Enum.Parse(type, name);
        }
        if (value is null)
        {
            throw new InvalidCastException();
        }
        return ((IList)Enum.GetValues(type))[System.Convert.ToInt32(value, culture)];
    }
}
