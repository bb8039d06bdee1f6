using System;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;

namespace Roded.UI;

/// <summary>A label that says its key in the player's language, in that language's font, and changes when the language does.</summary>
public class ZUIText : TextGraphic, IZUIElement
{
    private const string Space = " ";
    private const string s_zeroWidthSpace = "\u200B";

    /// <summary>Their signs are too dense to be bold or slanted.</summary>
    private static readonly string[] s_cjkLanguageCodes = ["zh", "ja", "ko"];

    private static readonly string[] s_languagesThatDontUseSpaces = ["zh", "zh-Hant"];

    [Authored]
    private string _localizationKey = "";

    [Authored]
    private bool _isUppercase;

    private FontStyle _fontStyle;
    private string _defaultValue;
    private Font _previousFont;
    private bool _requiresReformating;
    private ILocalizationService _heard;

    public bool IsLocalized => !string.IsNullOrEmpty(_localizationKey);

    public string LocalizationKey { get => _localizationKey; set => SetLocalizationKey(value); }

    /// <summary>The text shown.</summary>
    public string Value { get => GetValue(); set => SetValue(value); }

    /// <summary>The style shown; some languages have only the normal one.</summary>
    public override FontStyle FontStyle
    {
        get => base.FontStyle;
        set
        {
            if (value != base.FontStyle)
            {
                _fontStyle = value;
                base.FontStyle = value;
            }
        }
    }

    private static bool IsWithoutSpaces => Array.IndexOf(s_languagesThatDontUseSpaces, CoreServices.Get<ILocalizationService>()?.Locale?.ID) >= 0;

    public static string GetLocalizedText(string key, string defaultValue)
        => CoreServices.TryGet<ILocalizationService>(out var service) ? service.GetText(key, defaultValue) : defaultValue;

    /// <summary>Puts a gap wherever a table marks that a line may break, in languages that have gaps.</summary>
    public static string ShowBreaks(string text) => text.Replace(s_zeroWidthSpace, IsWithoutSpaces ? "" : Space, StringComparison.Ordinal);

    public string GetValue() => Text;

    public void SetValue(string value)
    {
        if (!string.IsNullOrEmpty(value))
        {
            if (_isUppercase)
            {
                value = value.ToUpper();
            }
            value = ShowBreaks(value);
            _requiresReformating |= IsWithoutSpaces;
        }
        if (value != Text)
        {
            Text = value;
        }
    }

    public FontStyle GetStyle() => FontStyle;

    public void SetStyle(FontStyle style) => FontStyle = style;

    public void SetLocalizationKey(string key)
    {
        _localizationKey = key;
        StopListening();
        if (IsActiveAndEnabled)
        {
            Listen();
        }
        RefreshLocalization();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _fontStyle = base.FontStyle;
        _defaultValue = Text;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The text's screen may have named the key before.
        StopListening();
        Listen();
        RefreshLocalization();
    }

    protected override void OnDisabled()
    {
        StopListening();
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        StopListening();
        base.OnDestroyed();
    }

    protected override void OnLateFrame()
    {
        if (_requiresReformating)
        {
            _requiresReformating = false;
            TextLineBreakFormatter.FormatText(this);
        }
    }

    private void Listen()
    {
        if (IsLocalized && CoreServices.TryGet(out _heard))
        {
            _heard.LocaleUpdated += OnLocaleUpdated;
        }
    }

    private void StopListening()
    {
        if (_heard is not null)
        {
            _heard.LocaleUpdated -= OnLocaleUpdated;
            _heard = null;
        }
    }

    private void OnLocaleUpdated(Locale locale) => RefreshLocalization();

    private void RefreshLocalization()
    {
        if (_defaultValue is null)
        {
            // Not created yet: first it must know how it was drawn. It comes back here when it is switched on.
            return;
        }
        if (IsLocalized && GetLocalizedText(_localizationKey, null) is { Length: > 0 } text)
        {
            SetValue(text == _localizationKey ? _defaultValue : text);
        }
        if (!CoreServices.TryGet<ILocalizationService>(out var service))
        {
            return;
        }
        var locale = service.Locale;
        base.FontStyle = Array.IndexOf(s_cjkLanguageCodes, locale?.Language.GetTag()) >= 0 ? FontStyle.Normal : _fontStyle;
        // The service is asked about the label's own font, not about the one that stands in for it.
        if (Alive(_previousFont) && _previousFont != Font)
        {
            Font = _previousFont;
        }
        if (locale is not null && IfAlive(service.GetFont(locale, Font)?.Font) is { } localized && localized != Font)
        {
            _previousFont = IfAlive(Font) ?? Font.Default;
            Font = localized;
        }
    }
}
