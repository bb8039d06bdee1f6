using System;

namespace ZARQ.Utilities;

public static class QXVUtilities
{
    /// <summary>Throws when it is something else, or nothing.</summary>
    public static T ConvertTo<T>(object value)
    {
        try
        {
            return (T)(value ?? throw new NullReferenceException());
        }
        catch (Exception exception) when (exception is InvalidCastException or NullReferenceException)
        {
            throw new InvalidCastException("Convert exception", exception);
        }
    }
}
