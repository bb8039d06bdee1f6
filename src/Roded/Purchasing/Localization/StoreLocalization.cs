using System;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Purchasing.Localization;

/// <summary>The country and the currency of the player's store account; "XX" and "XXX" if unknown.</summary>
public sealed record StoreLocale(string CountryCode, string CurrencyCode);

/// <summary>Follows the player's store account, which may be in another country than the player.</summary>
public static class StoreLocalization
{
    public const string UnknownCountryCode = "XX";
    public const string UnknownCurrencyCode = "XXX";

    private static ILocalizationInterop s_localizationInterop;
    private static StoreLocale s_locale = new(UnknownCountryCode, UnknownCurrencyCode);

    public static event Action<StoreLocale> LocaleChanged;

    public static StoreLocale Locale => s_locale;

    /// <summary>For the store, whenever it has heard about its products.</summary>
    public static void Refresh() => UpdateLocale(GetCurrentCountryCode(), GetCurrentCurrencyCode());

    // The currency is known once the store has answered.
    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Initialize()
    {
        LocaleChanged = null;
        s_locale = new StoreLocale(UnknownCountryCode, UnknownCurrencyCode);
        s_localizationInterop = new GooglePlayLocalizationInterop();
        s_localizationInterop.Initialize();
        UpdateLocale(GetCurrentCountryCode(), s_locale.CurrencyCode);
    }

    private static string GetCurrentCountryCode() => Known(s_localizationInterop?.GetCountryCode(), UnknownCountryCode);

    private static string GetCurrentCurrencyCode() => Known(s_localizationInterop?.GetCurrencyCode(), UnknownCurrencyCode);

    private static string Known(string code, string unknown) => string.IsNullOrEmpty(code) ? unknown : code.ToUpperInvariant();

    private static bool IsLocaleDifferent(string country, string currency) => s_locale.CountryCode != country || s_locale.CurrencyCode != currency;

    private static void UpdateLocale(string country, string currency)
    {
        if (IsLocaleDifferent(country, currency))
        {
            s_locale = new StoreLocale(country, currency);
            Guard.Raise(LocaleChanged, s_locale);
        }
    }
}
