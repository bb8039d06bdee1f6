/*
 * Decides which supported locale is in use and serves the texts for it, along with fonts and
 * currency formats for a given locale. The constructor files the fonts by locale and loads the
 * configuration; an update of the configuration or a completed read of the cloud saves runs
 * Refresh, which picks a locale and hands it to SetLocale. SetLocale rebuilds the table that
 * GetText reads, then raises LocaleUpdated. Until a locale has been set, Locale is null and
 * GetText gives back the default.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Debugging;
using Roded.Localization.Assets;
using Roded.Localization.Configurations;
using Roded.Localization.Content;
using Roded.Localization.Interop;
using Roded.Localization.Locales;
using Roded.Localization.Processors;
using Roded.Saving.Cloud;
using Roded.Services;

namespace Roded.Localization;

/// <summary>
/// Uses the language that the player has chosen, or else the device's, or else the configured one. When a locale is set, its texts are
/// merged with those of its fallbacks.
/// </summary>
public sealed class LocalizationService : ILocalizationService
{
    private const string Tag = "Localization";
    private const string MainFile = "strings";

    private readonly IInterop _platform;
    private readonly ITextProcessor[] _processors = [new SegmentationProcessor()];
    private readonly IContentProvider[] _contentProviders = [new XmlContentProvider(), new JsonContentProvider()];
    private readonly UserPreferences _userPreferences = new();
    private readonly LocalizationConfiguration _configuration;
    private readonly Localized<LocalizedFont> _fonts = new();

    private Dictionary<string, string> _content;
    private Locale _locale;

    public LocalizationService(IReadOnlyList<LocalizedFont> fonts) : this(fonts, new AndroidInterop())
    {
    }

    public LocalizationService(IReadOnlyList<LocalizedFont> fonts, IInterop platform)
    {
        _platform = platform;
        foreach (var font in fonts ?? [])
        {
            foreach (var locale in font.Locales)
            {
                // Where two fonts name the same locale, the later one in the list stays.
                _fonts[locale] = font;
            }
        }
        _configuration = DataAsset.Create<LocalizationConfiguration>();
        // Subscribed before Load, so that an update raised during loading isn't missed.
        _configuration.Updated += _ => Refresh(setPreferredLocale: false);
        _configuration.Load();
        if (CoreServices.TryGet<ICloudSaving>(out var cloud))
        {
            cloud.ReadComplete += () => Refresh(setPreferredLocale: true);
        }
    }

    public event Action<Locale> LocaleUpdated;

    /// <summary>
    /// Setting it doesn't store a preference, so the next Refresh may choose another locale.
    /// </summary>
    public Locale Locale { get => _locale; set => SetLocale(value); }

    public Locale DefaultLocale => _configuration.DefaultLocale;

    public Locale PreferredLocale { set => _userPreferences.PreferredLocale = value; }

    public IReadOnlyList<Locale> SupportedLocales => _configuration.SupportedLocales;

    public Locale SystemLocale => _platform?.CurrentLocale;

    public string FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return _platform?.FormatCurrency(locale, value);
    }

    public IReadOnlyList<Locale> GetFallbacks(Locale locale) => _configuration.GetFallbacks(locale);

    /// <summary>
    /// Takes the first font, in the order of the fallbacks, that either names no replaced fonts,
    /// and so fits any, or names this one. Null when none fits.
    /// </summary>
    public LocalizedFont GetFont(Locale locale, Font font)
        => GetFallbacks(locale).Select(fallback => _fonts[fallback])
            .FirstOrDefault(found => found is not null && (found.ReplacedFonts is not { Count: > 0 } || found.ReplacedFonts.Contains(font)));

    public string GetText(string key, string defaultValue = null)
    {
        ArgumentNullException.ThrowIfNull(key);
        // A missing key or a null text gives the default, which doesn't pass through the
        // processors.
        if (_content?.GetValueOrDefault(key) is not { } text)
        {
            return defaultValue;
        }
        foreach (var processor in _processors)
        {
            if (processor.IsSupported(_locale))
            {
                text = processor.Process(text);
            }
        }
        return text;
    }

    private void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        // Without a supported fallback, the former locale and its texts stay in use.
        if (GetSupportedLocale(locale) is not { } supported)
        {
            Devorni.LogError(Tag, $"Locale unsupported: \"{locale.ID}\". Fallback cannot be determined.");
            return;
        }
        if (supported != locale)
        {
            Devorni.LogWarning(Tag, $"Locale unsupported: \"{locale.ID}\". Using fallback: \"{supported.ID}\".");
        }
        _locale = new Locale(supported);
        _content = LoadContent(_locale);
        SystemLetters.Language = _locale.ID;
        Devorni.Log(Tag, $"Locale set: \"{_locale.ID}\".");
        // Raised last, so that listeners who call GetText already get the new texts. Setting the
        // same locale again also reloads and raises.
        Guard.Raise(LocaleUpdated, _locale);
    }

    // After a reload of the configuration or of the saves: what should be spoken now?
    private void Refresh(bool setPreferredLocale)
    {
        var preferred = _userPreferences.PreferredLocale;
        // The first candidate that leads to a supported locale wins, even if only by a fallback.
        // With no preference, a device set to "de-AT" and only "de" supported, "de" is taken
        // before the default is looked at.
        var supported = new[] { preferred, SystemLocale, DefaultLocale }.Where(static candidate => candidate is not null)
            .Select(GetSupportedLocale).FirstOrDefault(static found => found is not null);
        if (supported is null)
        {
            return;
        }
        // A preference that exists isn't overwritten. Once one is stored here, it comes before the
        // device's language in later calls.
        if (preferred is null && setPreferredLocale)
        {
            _userPreferences.PreferredLocale = supported;
        }
        SetLocale(supported);
    }

    private Locale GetSupportedLocale(Locale locale)
        => _configuration.IsSupported(locale) ? locale : GetFallbacks(locale).FirstOrDefault(_configuration.IsSupported);

    // From the farthest fallback to the locale itself, so that the nearest text stays.
    private Dictionary<string, string> LoadContent(Locale locale)
    {
        var content = new Dictionary<string, string>();
        // Later merges overwrite earlier ones. If the fallbacks of "de" are "de" and "en", the
        // English texts go in first and remain just for keys that German lacks.
        foreach (var fallback in GetFallbacks(locale).Reverse())
        {
            foreach (var provider in _contentProviders)
            {
                Merge(content, provider.GetStrings(fallback, ""));
                Merge(content, provider.GetStrings(fallback, MainFile));
            }
            // Merged after both providers, so an override beats the files of its own locale, but
            // not the texts of a nearer one.
            Merge(content, _configuration.GetOverrides(fallback));
        }
        return content;
    }

    private static void Merge(Dictionary<string, string> into, Dictionary<string, string> strings)
    {
        // A provider without strings may return null, which counts as empty.
        foreach (var (key, text) in strings ?? [])
        {
            into[key] = text;
        }
    }
}
