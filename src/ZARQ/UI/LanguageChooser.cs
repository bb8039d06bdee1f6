using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;

namespace ZARQ.UI;

/// <summary>Lets the whole game speak another language, until it starts again.</summary>
public sealed class LanguageChooser : ToggleChooser
{
    protected override string FindCurrent() => CoreServices.Get<ILocalizationService>()?.Locale?.ID;

    protected override void Choose(string value)
    {
        if (CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale?.ID != value)
        {
            service.Locale = Locale.Parse(value);
        }
    }
}
