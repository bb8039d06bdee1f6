/*
 * Remembers the country and region code for this session and, through the save manager, for later
 * ones. Reading a code that is empty or unknown looks into the saves and keeps what it finds;
 * setting one first makes it fit for a folder name and saves it if it changed. The static checks
 * work on codes passed in and touch none of this state.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Saving;

namespace Roded.Configurations;

/// <summary>The country and region the player was last seen in; "XX" when we don't know.</summary>
public sealed class DataServerClientLocale
{
    private string _countryCode = "";
    private string _regionCode = "";

    public string CountryCode { get => GetCountryCode(); set => SetCountryCode(value); }

    public string RegionCode { get => GetRegionCode(); set => SetRegionCode(value); }

    public static bool IsUnknownCountryCode(string code) => code == CountryCodes.Unknown;

    public static bool IsGDPRComplianceRequired(string code) => !string.IsNullOrEmpty(code) && CountryCodes.GDPR.Contains(code);

    /// <summary>
    /// A null or empty list gives false; otherwise one listed country is enough.
    /// </summary>
    public static bool IsGdprComplianceRequired(IReadOnlyList<string> codes) => codes?.Any(IsGDPRComplianceRequired) ?? false;

    public static string Load(string key, string defaultValue)
    {
        // Without a save manager this is null, and the default is returned.
        var text = SaveManager.Existing?.Load(key, defaultValue);
        return string.IsNullOrEmpty(text) ? defaultValue : text;
    }

    public static void Save(string key, string value) => SaveManager.Existing?.Save(key, value, allowICloud: true);

    public string GetCountryCode() => _countryCode = Known(_countryCode, SaveManagerKeys.LastKnownCountryCode);

    public string GetRegionCode() => _regionCode = Known(_regionCode, SaveManagerKeys.LastKnownRegionCode);

    public void SetCountryCode(string code) => Set(ref _countryCode, code, SaveManagerKeys.LastKnownCountryCode);

    public void SetRegionCode(string code) => Set(ref _regionCode, code, SaveManagerKeys.LastKnownRegionCode);

    /// <summary>
    /// An unknown code is looked up again on each read, so a save manager that appears later still
    /// counts.
    /// </summary>
    private static string Known(string code, string key)
        => string.IsNullOrEmpty(code) || code == CountryCodes.Unknown ? Load(key, CountryCodes.Unknown) : code;

    /// <summary>The codes name folders, and neither the server nor the saves that they come from are signed.</summary>
    internal static string ToFolderName(string code)
        => !string.IsNullOrEmpty(code) && code.Trim('.') == code && code.IndexOfAny(Path.GetInvalidFileNameChars()) < 0 && !code.Contains('\\')
            ? code
            : CountryCodes.Unknown;

    private static void Set(ref string field, string code, string key)
    {
        // A code such as ".." or "a/b" would change the path it becomes part of, so it turns into
        // the unknown code; "DE" stays.
        var next = ToFolderName(code);
        // The field starts empty and the new code never is, so the first set of a session saves
        // unless a read has already brought the same code.
        if (next != field)
        {
            Save(key, next);
        }
        field = next;
    }

    private static class SaveManagerKeys
    {
        /// <summary>
        /// Names within the player's saves: changing one loses sight of the code stored under it.
        /// </summary>
        public const string LastKnownCountryCode = "LastKnownCountryCode";
        public const string LastKnownRegionCode = "LastKnownRegionCode";
    }
}
