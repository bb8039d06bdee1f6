using System.Collections.Generic;
using System.Linq;
using Roded.Localization.Locales;
using Roded.UI;

namespace Roded.Settings;

/// <summary>The name of each language in that language.</summary>
public static class LanguageData
{
    private static readonly Dictionary<string, string> s_localeIDToEndonym = CreateTable();

    /// <summary>Null for a language without a name.</summary>
    /// <param name="isQualified">Several of its kind are offered, so the name says which.</param>
    public static string GetEndonym(Locale locale, bool isQualified)
    {
        var tag = isQualified ? locale.ID : locale.Language.GetTag();
        return !string.IsNullOrEmpty(tag) && s_localeIDToEndonym.GetValueOrDefault(tag) is { Length: > 0 } key ? ZUIText.GetLocalizedText(key, null) : null;
    }

    private static Dictionary<string, string> CreateTable()
    {
        var table = ("af ar be bg ca cs da de el en es et eu fi fo fr he hi hr hu id is it ja ko lt lv ms nb nl pl pt ro ru sk sl sr sv th tl tr uk vi zh")
            .Split(' ').ToDictionary(static tag => tag, static tag => "LANGUAGE_NAME_" + tag.ToUpperInvariant());
        table["en-GB"] = "LANGUAGE_EN_GB";
        table["en-US"] = "LANGUAGE_EN_US";
        table["es-419"] = "LANGUAGE_ES_LA";
        table["fr-FR"] = "LANGUAGE_FR_EU";
        table["fr-CA"] = "LANGUAGE_FR_CA";
        table["pt-BR"] = "LANGUAGE_NAME_PT";
        table["zh-Hans"] = "LANGUAGE_NAME_ZH";
        table["zh-Hant"] = "LANGUAGE_NAME_ZH_HANT";
        return table;
    }
}
