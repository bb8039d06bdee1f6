namespace Roded.Purchasing.Localization;

/// <summary>Asks a store. Codes come in any case, or empty.</summary>
public interface ILocalizationInterop
{
    void Initialize();

    string GetCountryCode();

    string GetCurrencyCode();
}
