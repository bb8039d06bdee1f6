using System;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Stands for a language, and says its name in that language's own letters.</summary>
public sealed class LanguageToggleButton : ZUIToggleButton
{
    private Locale _locale;

    public Locale Locale { get => _locale; set => SetLocale(value); }

    public void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        _locale = locale;
        if (CoreServices.Get<ILocalizationService>()?.GetFont(locale, Font)?.Font is { } font && Alive(font))
        {
            Font = font;
        }
        if (GetComponent<TelemetryButtonEffect>() is { } telemetry)
        {
            telemetry.Parameters["Localization"] = Text;
        }
    }
}
