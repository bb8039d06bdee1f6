using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Screen.Pages;
using Roded.Advertising.Helpers;
using Roded.Flow;
using Roded.Localization;
using Roded.Saving;
using Roded.Services;
using Roded.Settings;
using Roded.UserData;

namespace Roded.Workshop;

/// <summary>The settings for grown-ups, without leaving the game.</summary>
public sealed class SettingsTab : SerializableTab, IAutoLayoutContent, IScrollableContent
{
    private readonly List<IContentElement> _elements = [];

    public override string ContentName => "Settings";

    public ScrollContentType ScrollContentType => ScrollContentType.None;

    public IReadOnlyList<IContentElement> Elements => _elements;

    public override void LoadElements(ContentParent parent)
    {
        // The settings screen wouldn't notice changes that are made here.
        _elements.Add(IfAlive(FlowManager.Existing?.CurrentView) is SettingsView
            ? new TextContentElement { Text = "You cannot open this tab while already in the Settings view.\nPlease close the Settings view to continue." }
            : new DrawnContentElement(DrawSettings));
        _elements.ForEach(element => element.LoadElement(parent));
    }

    public override void UnloadElements()
    {
        _elements.ForEach(static element => element.UnloadElement());
        _elements.Clear();
    }

    private static void DrawSettings()
    {
        UserPreferences.MusicEnabled = Gui.Toggle(UserPreferences.MusicEnabled, "Music");
        UserPreferences.SoundEffectsEnabled = Gui.Toggle(UserPreferences.SoundEffectsEnabled, "Sounds");
        UserPreferences.VoiceoversEnabled = Gui.Toggle(UserPreferences.VoiceoversEnabled, "Voices");
        if (AdvertisementHelper.HasAdServicesInRegistry)
        {
            UserPreferences.AdvertisementsEnabled = Gui.Toggle(UserPreferences.AdvertisementsEnabled, "Advertisements");
        }
        foreach (var what in Enum.GetValues<SharedData>().Where(static what => what != SharedData.Nothing && (Sharing.Wanted & what) == what))
        {
            var isAllowed = Sharing.IsAllowed(what);
            if (Gui.Toggle(isAllowed, $"Tells the server: {what}") != isAllowed)
            {
                (isAllowed ? (Action<SharedData>)Sharing.Refuse : Sharing.Agree)(what);
            }
        }
        if (!CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            return;
        }
        Gui.Space(12);
        Gui.Label($"Language: {localization.Locale?.ID}. Another one counts from the next start on.");
        Gui.BeginRow();
        foreach (var locale in localization.SupportedLocales.Where(static locale => locale is not null))
        {
            if (Gui.Button(locale.ID))
            {
                localization.PreferredLocale = locale;
            }
        }
        Gui.EndRow();
    }
}
