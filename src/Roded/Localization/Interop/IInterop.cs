using Roded.Localization.Locales;

namespace Roded.Localization.Interop;

/// <summary>What the device knows about its owner's language.</summary>
public interface IInterop
{
    /// <summary>Null when the device doesn't say.</summary>
    Locale CurrentLocale { get; }

    string FormatCurrency(Locale locale, decimal value);
}
