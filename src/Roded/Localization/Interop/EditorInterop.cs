using Roded.Localization.Locales;

namespace Roded.Localization.Interop;

/// <summary>For tests and tools: English, whatever the system under them speaks.</summary>
public sealed class EditorInterop : IInterop
{
    private static readonly AndroidInterop s_english = new(static () => "en");

    public Locale CurrentLocale => s_english.CurrentLocale;

    public string FormatCurrency(Locale locale, decimal value) => s_english.FormatCurrency(locale, value);
}
