/*
 * Checks how settings are taken from kept preferences and from JSON. The preference test follows a
 * change through UserPreferences to its events, the audio manager and the save. The configuration
 * tests feed small JSON texts with wrong or odd values among the good ones and check what is left
 * over. The privacy policy is then read again and again while servers and agreements change, so
 * the order of those steps matters.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Audio;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Localization.Locales;
using Roded.Saving;
using Roded.Services;
using Roded.Settings;
using Roded.UserData;

namespace Roded.Tests.Settings;

public sealed class SettingsTests : RodedTest
{
    [Fact]
    public void What_an_older_version_kept_is_taken_over_and_heard()
    {
        Preferences.SetInt("isMusicOn", 0);
        var heard = new List<string>();
        // The handlers must be in place before Initialize, because the old value is taken over
        // inside that call.
        UserPreferences.PreferenceLoaded += (key, value) => heard.Add($"{key} is {value}");
        UserPreferences.PreferenceSaved += (key, value) => heard.Add($"{key} = {value}");
        UserPreferences.PreferenceDeleted += key => heard.Add($"{key} gone");
        DataAsset.Create<SettingsInitializer>().Initialize();
        // The old 0 is read as False, saved under the new key, and only then is the old key
        // deleted. What Initialize reports after these three is not checked.
        Assert.Equal(["isMusicOn is False", "MusicEnabled = False", "isMusicOn gone"], heard.Take(3));
        Assert.Equal((true, false, true), (AudioManager.Instance.IsMusicMuted, AudioManager.Instance.IsSFXMuted, AudioManager.Instance.IsVOEnabled));
        Assert.False(Preferences.Has("isMusicOn"));

        UserPreferences.MusicEnabled = true;
        Assert.Equal((false, true), (AudioManager.Instance.IsMusicMuted, SaveManager.Instance.Load("MusicEnabled", false)));
        UserPreferences.Save("Many", new List<int>());
        // The type has no way to be saved, which is reported as a complaint and not thrown. List`1
        // is the runtime's own name for a generic list with one type argument.
        Assert.EndsWith("Unable to save object of type \"List`1\".", Complaints.Last(), System.StringComparison.Ordinal);
    }

    [Fact]
    public void A_configuration_leaves_out_sections_and_names_the_sign_it_wants()
    {
        var settings = DataAsset.Create<SettingsConfiguration>();
        // "perhaps" is no truth value, so ShouldUseAgeGate stays true. ESRB given as an object
        // with a capital "Show" leaves the logo shown as well.
        settings.LoadFromJsonString("""{ "DisabledSections": ["CREDITS"], "ESRB": { "Show": false }, "ShouldUseAgeGate": "perhaps" }""");
        Assert.Equal((false, true, true, true, true), (settings.IsSectionEnabled("CREDITS"), settings.IsSectionEnabled("LANGUAGE"), settings.IsSectionEnabled(""), settings.ESRBLogo.Show, settings.ShouldUseAgeGate));
        // Here ESRB is a string that holds JSON of its own, with names in lower case, and it is
        // read. Loading again also drops the earlier DisabledSections, so CREDITS is back.
        settings.LoadFromJsonString("""{ "ESRB": "{ \"show\": false, \"canTap\": true }" }""");
        Assert.Equal((true, false, true), (settings.IsSectionEnabled("CREDITS"), settings.ESRBLogo.Show, settings.ESRBLogo.CanTap));
        SettingsConfiguration.CustomDisabledSectionIds.Add("LANGUAGE");
        Assert.False(settings.IsSectionEnabled("LANGUAGE"));
    }

    [Fact]
    public void Credits_are_written_below_their_headings()
    {
        var text = new StringBuilder();
        CreditsConfiguration.Parse(text, [new() { Name = "Art", Entries = ["Ann", "Bo"] }, new() { Name = "Sound", Children = [new() { Name = "Music", Entries = ["Cy"] }] }]);
        // A blank line ends each block. Sound has no entries, so its blank line comes right after
        // the heading, and the last one closes Sound after its child Music.
        Assert.Equal("Art\nAnn\nBo\n\nSound\n\nMusic\nCy\n\n\n", text.ToString());
    }

    [Fact]
    public void Only_questions_for_this_platform_are_answered_and_once()
    {
        var help = DataAsset.Create<HelpConfiguration>();
        // Only the first entry survives: the second repeats Q1 and is reported, "android" does not
        // match in lower case, Q3 has an empty answer, and 7 is not an object.
        help.LoadFromJsonString("""
            { "HowToPlay": [
                { "Question": "Q1", "Answer": "A1", "Platforms": ["IOS", "ANDROID"] }, { "Question": "Q1", "Answer": "A2", "Platforms": ["ANDROID"] },
                { "Question": "Q2", "Answer": "A2", "Platforms": ["android"] }, { "Question": "Q3", "Answer": "", "Platforms": ["ANDROID"] }, 7
            ] }
            """);
        Assert.Equal([new("Q1", "A1")], help.HowToPlay);
        Assert.Contains(Complaints, static complaint => complaint.Contains("Attempted to add the same Q1 twice.", System.StringComparison.Ordinal));
    }

    [Fact]
    public void Texts_and_languages_have_their_own_names()
    {
        Write("Configs/Localization.json", """{ "SupportedLocales": ["en-US", "en-GB", "fr-FR"] }""");
        Write("Configs/Localization/en-US/strings.json", """{ "LANGUAGE_EN_US": "English (US)", "LANGUAGE_EN_GB": "English (UK)", "LANGUAGE_NAME_FR": "Français" }""");
        CoreServices.Set<ILocalizationService>(new LocalizationService([], new AndroidInterop(static () => "en-US")));
        Locale[] locales = [Locale.Parse("en-US"), Locale.Parse("en-GB"), Locale.Parse("fr-FR")];
        // The null at the end must be passed over. English is counted twice and French once, so
        // the English names are looked up with their region and the French one by language alone.
        var counts = LanguageSection.GetLanguageOccurrences([.. locales, null]);
        Assert.Equal(["English (US)", "English (UK)", "Français"], locales.Select(locale => LanguageData.GetEndonym(locale, counts[locale.Language] > 1)));
        Assert.Null(LanguageData.GetEndonym(Locale.Parse("pt-PT"), isQualified: true));

        var policy = DataAsset.Create<PrivacyPolicyConfiguration>();
        // The 7 is skipped, {saves} becomes the user folder, and the number under "fr-FR" does no
        // harm.
        policy.LoadFromJsonString("""{ "en": { "Content": ["One", 7, "Two is in {saves}"] }, "fr-FR": 3 }""");
        Assert.Equal($"One\n\nTwo is in {App.Options.UserFolder}\n", policy.Text);

        // Some hold only with a server for something, or without.
        policy.LoadFromJsonString("""
            { "en": { "Content": [
                { "For": "Nothing", "Text": "a" }, { "For": "Anything", "Text": "b" }, { "For": "Settings", "Text": "c" }, { "For": "Events", "And": "Settings", "Text": "d" },
                { "Without": "Everything", "Text": "e" }, { "Without": "Worlds", "Text": "f" }
            ] } }
            """);
        SaveManager.PrewarmInstance();
        // No server is set and nothing is allowed yet, so only the text for Nothing and both
        // Without texts hold.
        Assert.Equal("a,e,f", Lines());
        Sharing.SetServer(SharedData.Settings, "https://houndsquad.example/");
        // One server is enough to drop e, while a stays until something is allowed.
        Assert.Equal("a,c,f", Lines());
        Allow(SharedData.Events);
        // The first agreement swaps a for b. Text d needs both Events and Settings, so it appears
        // only now.
        Assert.Equal("b,c,d,f", Lines());
        // An agreement is shown even while its server is away.
        Sharing.SetServer(SharedData.Events, "");
        Sharing.SetServer(SharedData.Worlds, "https://houndsquad.example/");
        // A server for Worlds removes f, the text for being without one.
        Assert.Equal("b,c,d", Lines());

        // Dropping empty entries removes the blank lines between paragraphs, so each text is one
        // letter in the list.
        string Lines() => string.Join(',', policy.Text.Split('\n', System.StringSplitOptions.RemoveEmptyEntries));
    }
}
