/*
 * Checks how language tags become a Locale, how partial codes find their full records, and how old
 * identifiers turn into tags. The two theories are plain tables of input and result, where null
 * stands for input that gives nothing. The test between them writes the code lists itself and
 * loads them in two steps.
 */
using Roded.Localization.Locales;
using static Roded.Localization.Locales.LanguageCodes;
using static Roded.Localization.Locales.RegionCodes;

namespace Roded.Tests.Localization;

public sealed class LocaleTests : RodedTest
{
    /// <summary>
    /// Case is put right, and a part that is empty, unknown or too much is dropped: "en--US" gives
    /// en-US and "de-1" gives de. Without a language that can be read there is no locale at all,
    /// however good the region is.
    /// </summary>
    [Theory]
    [InlineData("en", "en")]
    [InlineData("EN-us", "en-US")]
    [InlineData("zh-hant-TW", "zh-Hant-TW")]
    [InlineData("es-419-MX", "es-419")]
    [InlineData("sr-Latn-RS", "sr-Latn-RS")]
    [InlineData("en-US-POSIX", "en-US")]
    [InlineData("en--US", "en-US")]
    [InlineData("en-", "en")]
    [InlineData("de-1", "de")]
    [InlineData("fil-PH", null)]
    [InlineData("-US", null)]
    [InlineData("none-US", null)]
    [InlineData("5", null)]
    [InlineData("", null)]
    public void A_language_tag_is_read_as_far_as_it_can_be(string tag, string id) => Assert.Equal(id, Locale.Parse(tag)?.ID);

    /// <summary>
    /// Three lists are not enough for IsLoaded; the fourth makes it true. Both region lists hold
    /// _250, and the name from ISO-3166 wins, while _419 is found in UN-M49 alone. A code without a
    /// record gives one whose Name is null, not an exception.
    /// </summary>
    [Fact]
    public void A_part_of_the_codes_finds_the_full_record()
    {
        Write("Configs/Localization/ISO-639.json", """{ "Items": [{ "Name": "English", "Alpha2": "EN", "Alpha3B": "ENG" }] }""");
        Write("Configs/Localization/ISO-3166.json", """{ "Items": [{ "Name": "France", "Alpha2": "FR", "Alpha3": "FRA", "Numeric": "_250" }] }""");
        Write("Configs/Localization/UN-M49.json", """{ "Items": [{ "Name": "France again", "Numeric": "_250" }, { "Name": "Latin America", "Numeric": "_419" }] }""");
        var data = new ReferenceData();
        data.Load();
        Assert.False(data.IsLoaded);
        Write("Configs/Localization/ISO-15924.json", """{ "Items": [{ "Name": "Latin", "Alpha4": "LATN" }] }""");
        data.Load();
        Assert.True(data.IsLoaded);

        Assert.Equal("English", data.GetLanguage(new Language(ISO6391.Alpha2.EN)).Name);
        Assert.Equal("English", data.GetLanguage(new Language(default, ISO6392.Alpha3B.ENG)).Name);
        Assert.Null(data.GetLanguage(new Language(ISO6391.Alpha2.FR)).Name);
        Assert.Equal("France", data.GetRegion(new Region(default, numeric: Unm49.Numeric._250)).Name);
        Assert.Equal("Latin America", data.GetRegion(new Region(default, numeric: Unm49.Numeric._419)).Name);
        Assert.Null(data.GetRegion(default).Name);
    }

    /// <summary>
    /// Underscores become hyphens and the case is put right. LA is replaced by 419, and a blank
    /// identifier gives null.
    /// </summary>
    [Theory]
    [InlineData("es_LA", "es-419")]
    [InlineData("zh_HANT", "zh-Hant")]
    [InlineData("ZH", "zh")]
    [InlineData("en_us", "en-US")]
    [InlineData("fr", "fr")]
    [InlineData("  ", null)]
    public void Old_identifiers_become_tags(string old, string tag) => Assert.Equal(tag, LegacyLocaleUtility.GetProperLanguageString(old));
}
