using System;
using System.Globalization;
using System.Linq;
using Engine.Content;
using Engine.Objects;
using static Roded.Localization.Locales.LanguageCodes;
using static Roded.Localization.Locales.RegionCodes;
using static Roded.Localization.Locales.ScriptCodes;

namespace Roded.Localization.Locales;

/// <summary>A language, with a region or a script where it matters. Two locales are equal when their IDs are.</summary>
public sealed class Locale : IContentHooks
{
    /// <summary>Stands before codes that are numbers, which can't be names by themselves.</summary>
    public const char NumericPrefix = '_';

    private static readonly ReferenceData s_referenceData = new();

    [Authored]
    private string _id = "";

    [Authored]
    private Language _language;

    [Authored]
    private Region _region;

    [Authored]
    private Script _script;

    /// <summary>For content; code says which locale it means.</summary>
    public Locale()
    {
    }

    public Locale(Language language, Region region = default, Script script = default)
    {
        if (!s_referenceData.IsLoaded)
        {
            s_referenceData.Load();
        }
        _language = s_referenceData.GetLanguage(language);
        _region = s_referenceData.GetRegion(region);
        _script = s_referenceData.GetScript(script);
        _id = FormatLanguageTag(_language, _region, _script);
    }

    public Locale(Locale locale) : this((locale ?? throw new ArgumentNullException(nameof(locale)))._language, locale._region, locale._script)
    {
    }

    /// <summary>The language tag: "en-US", "zh-Hant", "es-419".</summary>
    public string ID => _id;

    public Language Language => _language;

    public Region Region => _region;

    public Script Script => _script;

    /// <summary>Null if the text doesn't begin with a language of two letters. Other parts that can't be read are left out.</summary>
    public static Locale Parse(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var parts = value.Split('-');
        if (!Code.TryParse(parts[0], out ISO6391.Alpha2 language))
        {
            return null;
        }
        var script = default(ISO15924.Alpha4);
        var country = default(ISO31662.Alpha2);
        var area = default(Unm49.Numeric);
        foreach (var part in parts.Skip(1).Where(static part => part.Length > 0))
        {
            var name = char.IsAsciiDigit(part[0]) ? NumericPrefix + part : part;
            if ((script == default && Code.TryParse(name, out script)) || country != default || area != default)
            {
                continue;
            }
            if (!Code.TryParse(name, out country))
            {
                Code.TryParse(name, out area);
            }
        }
        return new Locale(new Language(language), new Region(country, numeric: area), new Script(script));
    }

    public static string FormatLanguageTag(Language language, Region region, Script script)
        => string.Join('-', new[] { language.GetTag(), script.GetTag(), region.GetTag() }.Where(static tag => !string.IsNullOrEmpty(tag)));

    public override string ToString()
        => string.Format(CultureInfo.InvariantCulture, "{0} (ID=\"{1}\", Language={2}, Region={3}, Script={4})", nameof(Locale), _id, _language, _region, _script);

    /// <summary>Updates the ID, as the parts may have been changed.</summary>
    public void BeforeWrite() => _id = FormatLanguageTag(_language, _region, _script);
}
