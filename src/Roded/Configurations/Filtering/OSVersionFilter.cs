/*
 * Compares the version of the operating system with the bounds and the list in an entry.
 * GetOSVersionNumber cuts the version out of the system's description, with
 * DeviceFacts.SystemVersion as the fallback. IsAny looks for it as text, while Compare turns both
 * sides into a Version and tests their order.
 */
using System;
using System.Collections;
using System.Linq;
using Engine.Device;
using Roded.Debugging;
using Roded.Extensions;

namespace Roded.Configurations.Filtering;

/// <summary>Entries for some versions of the operating system.</summary>
public sealed class OSVersionFilter : ConfigurationFilter
{
    private const string Android = "Android OS ";

    private static readonly string[] s_apple = ["Mac OS X ", "iOS ", "iPhone OS "];

    /// <summary>
    /// Names casts this back to reach the version keys, so it must remain an OSVersionFilterKeys.
    /// </summary>
    protected override Keys FilterKeys { get; } = new OSVersionFilterKeys();

    private OSVersionFilterKeys Names => (OSVersionFilterKeys)FilterKeys;

    /// <summary>
    /// All conditions given must hold, and a missing one holds by itself. "GreaterThanOrEqual" 15
    /// with "LessThan" 17 lets 15.0 and 16.4 in, but not 17.0.
    /// </summary>
    public override bool AreRequirementsMet(Hashtable entry)
        => (!entry.ContainsKey(Names.AnyKey) || IsAny(entry[Names.AnyKey] as ArrayList))
            && Compare(entry, Names.GreaterThanKey, static order => order > 0)
            && Compare(entry, Names.GreaterThanOrEqualKey, static order => order >= 0)
            && Compare(entry, Names.LessThanKey, static order => order < 0)
            && Compare(entry, Names.LessThanOrEqualKey, static order => order <= 0);

    /// <summary>The version in what the system says of itself.</summary>
    public static string GetOSVersionNumber(string description)
    {
        if (description?.StartsWith(Android, StringComparison.Ordinal) == true)
        {
            // "Android OS 13 / API-33" gives "13".
            return description[Android.Length..].Split(' ')[0];
        }
        // Each prefix is tried on what the one before left, so "iOS 17.2" gives "17.2". Text with
        // none of them comes back unchanged, and null stays null.
        return s_apple.Aggregate(description, static (text, prefix) => text?.StartsWith(prefix, StringComparison.Ordinal) == true ? text[prefix.Length..] : text);
    }

    // A desktop says "Unix 6.18" of itself, which is no number.
    private static string GetRuntimePlatformVersionString()
        => GetOSVersionNumber(DeviceFacts.OperatingSystem) is { } number && Version.TryParse(number, out _) ? number : DeviceFacts.SystemVersion.ToString();

    /// <summary>
    /// Matches text, not numbers: "17.2" in the list fits an own version of "17.2", but "17.2.0"
    /// doesn't. Anything but a list matches nothing.
    /// </summary>
    private static bool IsAny(ArrayList versions)
    {
        var own = GetRuntimePlatformVersionString();
        return versions?.Cast<object>().Any(version => version?.ToString() == own) ?? false;
    }

    private static bool Compare(Hashtable entry, string key, Func<int, bool> holds)
    {
        if (!entry.ContainsKey(key))
        {
            return true;
        }
        var text = entry.GetValue(key, "");
        // A bound that is present must be readable: empty or malformed text refuses the entry
        // instead of lifting the bound.
        return !string.IsNullOrEmpty(text)
            && ToVersion(GetRuntimePlatformVersionString(), "Unable to parse Hardware Manager OS version: ") is { } own
            && ToVersion(text, "Unable to parse target OS version: ") is { } target && holds(own.CompareTo(target));
    }

    private static Version ToVersion(string text, string complaint)
    {
        // Version needs at least two numbers, so "17" is read as "17.0". A part left out ranks
        // below 0, which puts 17.2 before 17.2.0.
        if (Version.TryParse(text.Contains('.') ? text : text + ".0", out var version))
        {
            return version;
        }
        Devorni.LogWarning(nameof(OSVersionFilter), complaint + text);
        return null;
    }

    private sealed class OSVersionFilterKeys : Keys
    {
        public string AnyKey => "AnyOSVersion";

        public string GreaterThanKey => "GreaterThan";

        public string GreaterThanOrEqualKey => "GreaterThanOrEqual";

        public string LessThanKey => "LessThan";

        public string LessThanOrEqualKey => "LessThanOrEqual";
    }
}
