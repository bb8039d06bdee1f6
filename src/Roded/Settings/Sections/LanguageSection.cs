using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Audio.Voiceovers;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Lets the player choose the language; every text changes at once, and the next line that is spoken.</summary>
public sealed class LanguageSection : SettingsSection
{
    [Authored]
    private ZUIToggleGroup _toggleGroup;

    /// <summary>Switched off; its copies are shown.</summary>
    [Authored]
    private LanguageToggleButton _languageButtonTemplate;

    private readonly List<LanguageToggleButton> _buttons = [];
    private ILocalizationService _localization;

    /// <summary>How many of the locales speak each language.</summary>
    public static Dictionary<Language, int> GetLanguageOccurrences(IEnumerable<Locale> locales)
    {
        ArgumentNullException.ThrowIfNull(locales);
        var occurrences = new Dictionary<Language, int>();
        foreach (var locale in locales)
        {
            if (locale is not null)
            {
                occurrences[locale.Language] = occurrences.GetValueOrDefault(locale.Language) + 1;
            }
        }
        return occurrences;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _localization = CoreServices.Get<ILocalizationService>();
    }

    protected override void OnEnabled()
    {
        RebuildButtons();
        base.OnEnabled();
    }

    protected override void Initialize(SettingsConfiguration configuration) => RebuildButtons();

    protected override void RegisterDelegates()
    {
        base.RegisterDelegates();
        _localization?.LocaleUpdated += OnLocaleUpdated;
        _toggleGroup.ActiveToggleChanged += OnActiveToggleChanged;
    }

    protected override void UnregisterDelegates()
    {
        base.UnregisterDelegates();
        _localization?.LocaleUpdated -= OnLocaleUpdated;
        _toggleGroup.ActiveToggleChanged -= OnActiveToggleChanged;
    }

    private static void SelectButton(List<LanguageToggleButton> buttons, Locale locale)
    {
        ArgumentNullException.ThrowIfNull(buttons);
        ArgumentNullException.ThrowIfNull(locale);
        if (buttons.Find(button => button.Locale is { } own && own.Language.Equals(locale.Language) && own.Region.Equals(locale.Region) && own.Script.Equals(locale.Script)) is { } match)
        {
            match.IsOn = true;
        }
    }

    private void RebuildButtons()
    {
        foreach (var button in _buttons)
        {
            _toggleGroup.RemoveToggle(button);
            Destroy(button.SceneObject);
        }
        _buttons.Clear();
        CreateButtons();
        if (_localization?.Locale is { } locale)
        {
            SelectButton(_buttons, locale);
        }
    }

    private void CreateButtons()
    {
        if (_localization?.SupportedLocales is not { } locales || !Alive(_languageButtonTemplate))
        {
            return;
        }
        var occurrences = GetLanguageOccurrences(locales);
        foreach (var locale in locales)
        {
            if (locale is null)
            {
                continue;
            }
            var button = Instantiate(_languageButtonTemplate.SceneObject, _toggleGroup.Transform).GetComponent<LanguageToggleButton>();
            button.SceneObject.Name = locale.ID;
            button.Text = LanguageData.GetEndonym(locale, isQualified: occurrences[locale.Language] > 1) ?? "";
            button.Locale = locale;
            button.SceneObject.SetActive(true);
            _toggleGroup.AddToggle(button);
            _buttons.Add(button);
        }
    }

    private void OnLocaleUpdated(Locale locale)
    {
        if (locale is not null)
        {
            SelectButton(_buttons, locale);
        }
    }

    private void OnActiveToggleChanged(Toggle toggle)
    {
        if (toggle is LanguageToggleButton { Locale: { } locale } && _localization is not null && !string.Equals(_localization.Locale?.ID, locale.ID, StringComparison.Ordinal))
        {
            _localization.Locale = locale;
            _localization.PreferredLocale = locale;
        }
        VoiceoverManager.Existing?.ClearCached();
    }
}
