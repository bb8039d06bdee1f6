using System;
using System.Globalization;
using Engine.Device;

namespace Roded.Platforms.Plugins;

/// <summary>The language and the country that the system is set to.</summary>
[PluginClass("com.roded.localization.Localization")]
internal static class DesktopLocalization
{
    /// <summary>As in "en-GB", or only the language when the system names no country.</summary>
    public static string getLocaleID()
        => DeviceFacts.Country is { Length: > 0 } country ? $"{DeviceFacts.Language}-{country}" : DeviceFacts.Language;

    /// <summary>An amount of money as one writes it there. Countries that are not listed get the amount alone.</summary>
    public static string formatCurrency(string localeID, double amount)
    {
        var parts = localeID.Split('-', '_');
        var symbol = parts[^1].ToUpperInvariant() switch
        {
            "US" or "CA" or "AU" or "NZ" or "MX" or "EN" => "$",
            "GB" => "£",
            "JP" or "CN" or "JA" or "ZH" => "¥",
            "FR" or "DE" or "IT" or "ES" or "NL" or "BE" or "AT" or "FI" or "IE" or "PT" or "GR" => "€",
            _ => "",
        };
        var isBehind = parts[0].ToLowerInvariant() is "fr" or "de" or "it" or "es" or "pt" or "fi";
        var numbers = (NumberFormatInfo)CultureInfo.InvariantCulture.NumberFormat.Clone();
        if (isBehind)
        {
            (numbers.NumberDecimalSeparator, numbers.NumberGroupSeparator) = (",", parts[0].Equals("fr", StringComparison.OrdinalIgnoreCase) ? "\u202f" : ".");
        }
        var isWhole = parts[^1].ToUpperInvariant() is "JP" or "JA";
        var text = Math.Abs(amount).ToString(isWhole ? "N0" : "N2", numbers);
        return (amount < 0 ? "-" : "") + (symbol.Length == 0 ? text : isBehind ? $"{text}\u00a0{symbol}" : symbol + text);
    }
}

/// <summary>The country that the player buys in. A desktop has no store that knows better than the system.</summary>
[PluginClass("com.roded.purchasing.PurchasingExtensions")]
internal static class DesktopPurchasing
{
    public static string GetCountryCode() => DeviceFacts.Country;
}
