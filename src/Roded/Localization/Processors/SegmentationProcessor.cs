using System;
using Roded.Localization.Locales;
using static Roded.Localization.Locales.LanguageCodes;

namespace Roded.Localization.Processors;

/// <summary>Translators put a visible sign where a line without spaces may break; here it becomes an invisible one.</summary>
public sealed class SegmentationProcessor : ITextProcessor
{
    private const char s_spaceControl = '\u2420';
    private const char s_zeroWidthSpace = '\u200B';

    private static readonly Language[] s_supportedLanguages =
        [new(ISO6391.Alpha2.JA), new(ISO6391.Alpha2.KO), new(ISO6391.Alpha2.TH), new(ISO6391.Alpha2.ZH)];

    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return s_supportedLanguages.Contains(locale.Language);
    }

    public string Process(string text) => text?.Replace(s_spaceControl, s_zeroWidthSpace);
}
