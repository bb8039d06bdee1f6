using System.Linq;
using Engine.Screen.Pages;
using Roded.Localization;
using Roded.Saving;
using Roded.Services;
using Roded.Settings;

namespace Roded.Workshop;

/// <summary>What grown-ups can set, without leaving what is played.</summary>
public sealed class SettingsTab : SerializableTab
{
    public override string ContentName => "Settings";

    public override void Draw()
    {
        UserPreferences.MusicEnabled = Gui.Toggle(UserPreferences.MusicEnabled, "Music");
        UserPreferences.SoundEffectsEnabled = Gui.Toggle(UserPreferences.SoundEffectsEnabled, "Sounds");
        UserPreferences.VoiceoversEnabled = Gui.Toggle(UserPreferences.VoiceoversEnabled, "Voices");
        if (!CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            return;
        }
        Gui.Space(12);
        Gui.Label($"Language: {localization.Locale}. Another one counts from the next start on.");
        Gui.BeginRow();
        foreach (var locale in localization.SupportedLocales.Where(static locale => locale is not null))
        {
            if (Gui.Button(locale.ToString()))
            {
                localization.PreferredLocale = locale;
            }
        }
        Gui.EndRow();
    }
}
