/*
 * Checks how the localization service picks a locale, finds texts and fonts, and keeps labels up
 * to date. The constructor writes the settings and texts that the tests share, and Speak makes a
 * service that takes the given string for the device's language. Tests with labels also put the
 * service into CoreServices before the labels get their keys, and take it out at the end. Other
 * tests ask the service directly. The last ones lay out text without any service of their own.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Localization.Assets;
using Roded.Localization.Initialization;
using Roded.Localization.Interop;
using Roded.Localization.Locales;
using Roded.Saving;
using Roded.Services;
using Roded.UI;

namespace Roded.Tests.Localization;

public sealed class LocalizationServiceTests : RodedTest
{
    public LocalizationServiceTests()
    {
        // The list holds "nonsense" to show that such an entry does not stop the service. en-GB
        // and en-US name each other as fallbacks, so a search that did not remember where it had
        // been would never end.
        Write("Configs/Localization.json", """
            {
                "DefaultLocale": "en", "SupportedLocales": ["en", "fr", "fr-CA", "ja", "zh", "es-419", "nonsense"],
                "LocaleFallbacks": { "es-MX": "es-419", "en-GB": "en-US", "en-US": "en-GB" }, "CustomFallbacks": { "es-419": "es-ES", "es": "es-ES" }
            }
            """);
        Write("Fonts/Hound.font", "pen 1 1\na 5 M0 0 L0 7\n");
        // The overrides hold a ":hash" entry beside the locales. The &amp; in the text must come
        // out as a plain &.
        Write("Configs/LocalizationOverrides.json", """{ ":hash": "1", "fr-CA": { "BYE": "Salut &amp; merci" } }""");
        // HELLO is also in the JSON for fr, which must win; LINES is here only. In a raw literal
        // \n is a backslash and a letter, and the service has to make a line feed of it. The entry
        // with an empty key must do no harm.
        Write("XML/LocalizedStrings/FR/Old.xml", """
            <Strings><LocalizedString><Key>HELLO</Key><Value>Vieux</Value></LocalizedString>
            <LocalizedString><Key>LINES</Key><Value>Un\nDeux</Value></LocalizedString><LocalizedString><Key></Key><Value>x</Value></LocalizedString></Strings>
            """);
        Write("Configs/Localization/en/strings.json", """{ "HELLO": "Hello", "BYE": "Bye", "ONLY": "Only here" }""");
        Write("Configs/Localization/fr/strings.json", """{ "HELLO": "Bonjour", "BYE": "Au revoir" }""");
        // The sign ␠ marks a blank: ja shows one in its place, zh shows none. The ja text for ONLY
        // is the same as its key, which the test with the page relies on.
        Write("Configs/Localization/ja/strings.json", """{ "HELLO": "こん␠にちは", "ONLY": "ONLY" }""");
        Write("Configs/Localization/zh/strings.json", """{ "HELLO": "你␠好" }""");
    }

    /// <summary>
    /// fr-BE loses its region to reach fr, and es-MX goes to es-419 through LocaleFallbacks. A
    /// language that is not supported, or an empty answer from the device, ends at DefaultLocale.
    /// </summary>
    [Theory]
    [InlineData("de-DE", "en")]
    [InlineData("fr-BE", "fr")]
    [InlineData("es-MX", "es-419")]
    [InlineData("iw-IL", "en")]
    [InlineData("", "en")]
    public void The_game_speaks_the_device_s_language_or_the_nearest(string device, string spoken)
        => Assert.Equal(spoken, new LocalizationService([], new AndroidInterop(() => device)).Locale.ID);

    /// <summary>
    /// The locale itself comes first, then its LocaleFallbacks, then shorter tags, with custom ones
    /// at the end. es-ES is named by both es-419 and es but is listed once. For zh-Hant-TW the
    /// script is kept longer than the region.
    /// </summary>
    [Theory]
    [InlineData("es-MX", "es-MX es-419 es es-ES")]
    [InlineData("en-GB", "en-GB en-US en")]
    [InlineData("zh-Hant-TW", "zh-Hant-TW zh-Hant zh-TW zh")]
    [InlineData("en", "en")]
    public void Missing_texts_come_from_near_locales(string id, string fallbacks)
        => Assert.Equal(fallbacks, string.Join(' ', Speak("en").GetFallbacks(Locale.Parse(id)).Select(static locale => locale.ID)));

    /// <summary>
    /// fr-CA has no strings file, so HELLO comes from fr, while BYE comes from the override for
    /// fr-CA. ONLY exists in en, but the default locale is not searched for fr-CA: the caller's own
    /// text or null comes back. A locale that can't be served leaves the old one in place and is
    /// complained about, unlike at the start, where the default steps in.
    /// </summary>
    [Fact]
    public void The_nearest_text_counts_and_overrides_have_the_last_word()
    {
        var service = Speak("fr-CA");
        Assert.Equal(("Bonjour", "Salut & merci", "Un\nDeux"), (service.GetText("HELLO"), service.GetText("BYE"), service.GetText("LINES")));
        Assert.Equal(("?", null), (service.GetText("ONLY", "?"), service.GetText("ONLY")));
        service.Locale = Locale.Parse("ko");
        Assert.Equal("fr-CA", service.Locale.ID);
        Assert.Contains(Complaints, static line => line.Contains("Locale unsupported: \"ko\". Fallback cannot be determined.", StringComparison.Ordinal));
    }

    /// <summary>
    /// The first listener throws before the second is called. The second must still hear of fr, and
    /// the exception must not reach whoever sets Locale.
    /// </summary>
    [Fact]
    public void A_label_that_breaks_leaves_no_other_in_the_old_language()
    {
        var service = Speak("en");
        var heard = "";
        service.LocaleUpdated += static _ => throw new InvalidOperationException("It breaks.");
        service.LocaleUpdated += locale => heard = locale.ID;
        service.Locale = Locale.Parse("fr");
        Assert.Equal("fr", heard);
    }

    /// <summary>
    /// A choice does not change the running service; the next one made for the same device picks it
    /// up. Setting null takes the choice back, and the device's language counts again.
    /// </summary>
    [Fact]
    public void The_player_s_choice_outlives_the_game()
    {
        SaveManager.Instance.Load();
        var service = Speak("fr");
        service.PreferredLocale = Locale.Parse("ja");
        Assert.Equal("fr", service.Locale.ID);
        Assert.Equal("ja", Speak("fr").Locale.ID);
        service.PreferredLocale = null;
        Assert.Equal("fr", Speak("fr").Locale.ID);
    }

    [Fact]
    public void Labels_follow_the_language_with_text_style_and_font()
    {
        Write("Fonts/Own.font", "pen 1 1\nA 5 M0 0 L0 7\n");
        Write("Fonts/Kana.font", "pen 1 1\nA 5 M0 0 L0 7\n");
        var own = Engine.Assets.Resources.Load<Font>("Fonts/Own");
        var kana = Engine.Assets.Resources.Load<Font>("Fonts/Kana");
        var service = Speak("en", new LocalizedFont(kana, Locale.Parse("ja")));
        CoreServices.Set<ILocalizationService>(service);
        var canvas = MakeCanvas();
        // Font and style are set before the key, so they are the label's own ones, to which it
        // must return later.
        var label = Make<ZUIText>("Label", canvas.Transform);
        (label.Font, label.FontStyle, label.LocalizationKey) = (own, FontStyle.Bold, "HELLO");
        Assert.Equal(("Hello", FontStyle.Bold, own), (label.Value, label.FontStyle, label.Font));

        // Neither ja nor zh keeps the bold style. Only ja has a font in the service, so zh goes
        // back to the label's own.
        service.Locale = Locale.Parse("ja");
        Assert.Equal(("こん にちは", FontStyle.Normal, kana), (label.Value, label.FontStyle, label.Font));
        service.Locale = Locale.Parse("zh");
        Assert.Equal(("你好", FontStyle.Normal, own), (label.Value, label.FontStyle, label.Font));
        // A disabled label misses the change to fr and catches up when it is enabled, with its
        // bold style back.
        label.ComponentEnabled = false;
        service.Locale = Locale.Parse("fr");
        Assert.Equal("你好", label.Value);
        label.ComponentEnabled = true;
        Assert.Equal(("Bonjour", FontStyle.Bold, own), (label.Value, label.FontStyle, label.Font));
        CoreServices.Remove<ILocalizationService>(disposing: false);
    }

    /// <summary>
    /// The page starts inactive, so its OnCreated finds the label already there. The text for ONLY
    /// in ja is just the key, so the drawn text stays, but the style still follows the language.
    /// While the page is inactive, the change to en does not reach the label; activating it brings
    /// text and style.
    /// </summary>
    [Fact]
    public void A_label_whose_screen_names_its_key_first_stays_as_drawn_and_goes_quietly()
    {
        var service = Speak("ja");
        CoreServices.Set<ILocalizationService>(service);
        var page = new SceneObject("Page", MakeCanvas().Transform, active: false);
        page.AddComponent<Page>();
        var label = Make<ZUIText>("Label", page.Transform);
        (label.Text, label.FontStyle) = ("As drawn", FontStyle.Bold);
        page.SetActive(true);
        Assert.Equal(("As drawn", FontStyle.Normal), (label.Value, label.FontStyle));
        page.SetActive(false);
        service.Locale = Locale.Parse("en");
        Assert.Equal("As drawn", label.Value);
        page.SetActive(true);
        Assert.Equal(("Only here", FontStyle.Bold), (label.Value, label.FontStyle));
        CoreServices.Remove<ILocalizationService>(disposing: false);
    }

    /// <summary>
    /// The locale in the asset is put together from its fields and must still equal the one that
    /// Parse makes. A language without a font gives null when null is passed along.
    /// </summary>
    [Fact]
    public void Settings_say_which_font_a_language_has()
    {
        Write("Fonts/Kana.font", "pen 1 1\nA 5 M0 0 L0 7\n");
        Write("Letters.asset.json", """
            { "type": "LocalizationSettings", "_fonts": [{ "Font": "Fonts/Kana", "Scale": 0.8, "Offset": [0, 2, 0], "_locales": [{ "_id": "ja", "_language": { "Alpha2": "JA" } }] }] }
            """);
        var service = Speak("en", Engine.Assets.Resources.Load<LocalizationSettings>("Letters").Fonts);
        var font = service.GetFont(Locale.Parse("ja"), null);
        Assert.Equal(("Kana", 0.8f, 2), (font.Font.Name, font.Scale, font.Offset.Y));
        Assert.Null(service.GetFont(Locale.Parse("fr"), null));
    }

    /// <summary>
    /// The formatter may add or move line feeds but must not lose or change another character, so
    /// both sides are compared without them. The texts include one of closing signs only, one
    /// already broken, and an empty one.
    /// </summary>
    [Fact]
    public void A_line_does_not_begin_with_a_sign_that_closes()
    {
        var canvas = MakeCanvas();
        var label = Make<ZUIText>("Label", canvas.Transform);
        (label.FontSize, label.RectTransform.SizeDelta) = (10, new Engine.Numbers.Vector2(52, 400));
        foreach (var text in new[] { "aaaa bbbb-----", "、、、、、、、、、、、、、、、、、、", "one\n、two", "" })
        {
            label.Text = text;
            TextLineBreakFormatter.FormatText(label);
            Assert.Equal(text.Replace("\n", ""), label.Text.Replace("\n", ""));
        }

        // In a list that is about to give it more room.
        var list = Make<Engine.Screen.Layout.VerticalLayoutGroup>("List", canvas.Transform);
        (list.ExpandsWidths, list.RectTransform.SizeDelta) = (true, new Engine.Numbers.Vector2(400, 400));
        // The label is still 52 wide, but the list will stretch it to its 400. The formatter has
        // to reckon with that width, or it would break a text that fits on one line.
        label.Transform.SetParent(list.Transform);
        label.Text = "aaaa、bbbb-----、、、";
        TextLineBreakFormatter.FormatText(label);
        Assert.Single(label.Layout.Lines);
        TextLineBreakFormatter.FormatText(null);
        Assert.Contains(Complaints, static line => line.Contains("Cannot find text to reformat.", StringComparison.Ordinal));
    }

    /// <summary>
    /// Half of a circle with radius 50 is 3.1416 * 50 = 157.08 long.
    /// </summary>
    [Fact]
    public void A_curved_label_is_as_wide_as_its_part_of_the_circle()
    {
        var label = Make<ZUICurvedText>("Label", MakeCanvas().Transform);
        label.wrapAngle = 180;
        Frames(1);
        Assert.Equal(157.08f, label.RectTransform.Size.X, 0.01f);
    }

    private static Canvas MakeCanvas() => new SceneObject("Canvas", onCanvas: true).AddComponent<Canvas>();

    /// <summary>
    /// The fonts may be given one by one, as a whole list, or not at all.
    /// </summary>
    private static LocalizationService Speak(string device, params IReadOnlyList<LocalizedFont> fonts) => new(fonts, new AndroidInterop(() => device));

    private sealed class Page : SceneComponent
    {
        protected internal override void OnCreated() => GetComponentInChildren<ZUIText>().LocalizationKey = "ONLY";
    }
}
