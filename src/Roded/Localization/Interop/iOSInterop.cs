using System;
using System.Globalization;
using Roded.Localization.Locales;

namespace Roded.Localization.Interop;

/// <summary>For systems that tell neither their language nor how one writes money there: the game speaks its default language.</summary>
public sealed class iOSInterop : IInterop
{
    public Locale CurrentLocale => null;

    public string FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return string.IsNullOrEmpty(locale.ID) ? null : ((double)value).ToString(CultureInfo.InvariantCulture);
    }
}
