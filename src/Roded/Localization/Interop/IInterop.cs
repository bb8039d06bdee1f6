using Roded.Localization.Locales;

namespace Roded.Localization.Interop;

/// <summary>The language and region of the device.</summary>
public interface IInterop
{
    /// <summary>Null when the device doesn't say.</summary>
    Locale CurrentLocale { get; }

    string FormatCurrency(Locale locale, decimal value);
}
