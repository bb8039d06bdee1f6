/*
 * Checks when a legal notice is due, what is read from its JSON, and how its parts are sized on
 * the screen. The constructor puts texts and a localization service in place before each test, as
 * xUnit makes a new instance for each. The tests on showing go through LoadNotice, then ask
 * LegalRequirementsManager, save, and ask again. That manager is static, so what one step saves
 * decides the next answer.
 */
using System;
using System.Globalization;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Legal;
using Roded.Localization;
using Roded.Localization.Interop;
using Roded.Services;

namespace Roded.Tests.Legal;

public sealed class LegalTests : RodedTest
{
    public LegalTests()
    {
        Write("Configs/Localization.json", """{ "SupportedLocales": ["en"] }""");
        Write("Configs/Localization/en/strings.json", """{ "LEGAL_POPUP_FIRST_MESSAGE": "Hello", "OLD": "Old", "NEW": "New" }""");
        CoreServices.Set<ILocalizationService>(new LocalizationService([], new EditorInterop()));
    }

    /// <summary>
    /// Tomorrow's date is too early and today's is due. After SaveLastShown the same notice stays
    /// quiet, yet one dated yesterday is due again: another notice than the saved one counts as
    /// new, even with an earlier date.
    /// </summary>
    [Fact]
    public void A_notice_comes_on_its_day_and_once_until_there_is_a_new_one()
    {
        Load(DateTime.Today.AddDays(1));
        Assert.False(LegalRequirementsManager.ShouldShowUpdate());
        Load(DateTime.Today);
        Assert.True(LegalRequirementsManager.ShouldShowUpdate());
        LegalRequirementsManager.SaveLastShown();
        Assert.False(LegalRequirementsManager.ShouldShowUpdate());
        Load(DateTime.Today.AddDays(-1));
        Assert.True(LegalRequirementsManager.ShouldShowUpdate());

        // With two dollar signs, single braces belong to the JSON and only double ones take a
        // value. The invariant culture keeps the year and its digits the same on any machine.
        static void Load(DateTime date) => LoadNotice($$"""{ "Enabled": true, "UseNewPopup": true, "Update": { "NoticeDate": "{{date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)}}" } }""");
    }

    /// <summary>
    /// No date is given here, so the message key alone tells notices apart. The last one leaves out
    /// Enabled, and that keeps it back, for NEW itself was never saved as shown.
    /// </summary>
    [Fact]
    public void A_plain_notice_comes_again_with_another_message()
    {
        LoadNotice("""{ "Enabled": true, "MessageKey": "OLD" }""");
        Assert.True(LegalRequirementsManager.ShouldShowPopup());
        LegalRequirementsManager.SaveLastShown();
        Assert.False(LegalRequirementsManager.ShouldShowPopup());
        LoadNotice("""{ "Enabled": true, "MessageKey": "NEW" }""");
        Assert.True(LegalRequirementsManager.ShouldShowPopup());
        LoadNotice("""{ "MessageKey": "NEW" }""");
        Assert.False(LegalRequirementsManager.ShouldShowPopup());
    }

    /// <summary>
    /// The bare 3 is no object and is left out, so three entries give two links. UseAgeGate is true
    /// for a link that does not mention it.
    /// </summary>
    [Fact]
    public void Links_and_the_sign_are_read_as_far_as_they_can_be()
    {
        var notice = DataAsset.Create<LegalPopupConfiguration>();
        notice.LoadFromJsonString("""{ "Links": [3, { "Text": "TERMS", "LinkTag": "Eula", "URL": { "DEFAULT": "https://a.example/" } }, { "LinkTag": 1 }], "ESRB": { "Show": false } }""");
        Assert.Equal(("TERMS", LinkTag.Eula, "https://a.example/", true), (notice.Links[0].TextKey, notice.Links[0].Tag, notice.Links[0].UrlMap.Url, notice.Links[0].UseAgeGate));
        Assert.Equal((2, LinkTag.PrivacyPolicy, true), (notice.Links.Count, notice.Links[1].Tag, notice.EsrbLogo.Show));
    }

    /// <summary>
    /// The window is 600 by 900. Half gets 0.5 * 900 = 450, Full the whole 900, and the 15 of Tall
    /// is its 10 times 900/600. The window is higher than wide, so Words takes the Portrait entry
    /// and not the Landscape one before it, though both are for en.
    /// </summary>
    [Fact]
    public void The_parts_of_the_notice_follow_the_size_of_what_they_stand_in()
    {
        Window.Resize(600, 900);
        Write("Notice.template.json", """
            {
                "rect": {}, "components": ["Canvas"],
                "children": [
                    { "name": "Half", "rect": { "SizeDelta": [50, 10] }, "components": [{ "type": "RelativeHeightScaler", "_containerRect": ".", "_percentOfContainer": 0.5 }] },
                    { "name": "Full", "rect": { "SizeDelta": [50, 10] }, "components": ["UIScaleToParent"] },
                    { "name": "Tall", "rect": { "SizeDelta": [50, 10] }, "components": ["AspectRatioHeightScaler"] },
                    { "name": "Words", "rect": { "SizeDelta": [300, 40] }, "components": [{ "type": "TextGraphic", "Text": "Hello" }, { "type": "AdjustTextBasedOnLocale", "_textToAdjust": "Words", "_overrideData": [
                        { "FontSize": 9, "LocaleId": "en", "Orientation": "Landscape" }, { "FontSize": 17, "MinTextSize": 8, "MaxTextSize": 21, "LocaleId": "en", "Orientation": "Portrait" }] }] }
                ]
            }
            """);
        var notice = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Notice")).Transform;
        // Any change of their own size lets them look again.
        foreach (var name in new[] { "Half", "Full" })
        {
            ((RectTransform)notice.Find(name)).SizeDelta = new Vector2(60, 10);
        }
        Frames(2);
        Assert.Equal((450, 900, 15), (Height("Half"), Height("Full"), Height("Tall")));
        var words = notice.Find("Words").SceneObject.GetComponent<TextGraphic>();
        Assert.Equal((17, 8, 21), (words.FontSize, words.MinSize, words.MaxSize));

        float Height(string name) => ((RectTransform)notice.Find(name)).SizeDelta.Y;
    }

    /// <summary>
    /// Initialize comes first, because the JSON is read into the Configuration that is there after
    /// it.
    /// </summary>
    private static void LoadNotice(string json)
    {
        LegalRequirementsManager.Initialize();
        LegalRequirementsManager.Configuration.LoadFromJsonString(json);
    }
}
