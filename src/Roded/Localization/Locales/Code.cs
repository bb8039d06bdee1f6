using System;

namespace Roded.Localization.Locales;

/// <summary>Reads and writes the members of the code lists, whose value 0 is no code.</summary>
internal static class Code
{
    public static string NameOf<T>(T code) where T : struct, Enum => code.Equals(default(T)) ? null : Enum.GetName(code);

    /// <summary>By name only, in any case: neither a member's value nor a list of names counts.</summary>
    public static bool TryParse<T>(string text, out T code) where T : struct, Enum
    {
        if (Enum.TryParse(text, ignoreCase: true, out code) && string.Equals(NameOf(code), text, StringComparison.OrdinalIgnoreCase))
        {
            return true;
        }
        code = default;
        return false;
    }
}
