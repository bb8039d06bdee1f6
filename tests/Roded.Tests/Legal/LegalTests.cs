using System;
using System.Globalization;
using Engine.Objects;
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
        CoreServices.Set<ILocalizationService>(new LocalizationService([], new AndroidInterop(static () => "en")));
    }

    public override void Dispose()
    {
        CoreServices.Remove<ILocalizationService>(disposing: false);
        base.Dispose();
    }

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

        static void Load(DateTime date) => LoadNotice($$"""{ "Enabled": true, "UseNewPopup": true, "Update": { "NoticeDate": "{{date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)}}" } }""");
    }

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

    [Fact]
    public void Links_and_the_sign_are_read_as_far_as_they_can_be()
    {
        var notice = DataAsset.Create<LegalPopupConfiguration>();
        notice.LoadFromJsonString("""{ "Links": [3, { "Text": "TERMS", "LinkTag": "Eula", "URL": { "DEFAULT": "https://a.example/" } }, { "LinkTag": 1 }], "ESRB": { "Show": false } }""");
        Assert.Equal(("TERMS", LinkTag.Eula, "https://a.example/", true), (notice.Links[0].TextKey, notice.Links[0].Tag, notice.Links[0].UrlMap.Url, notice.Links[0].UseAgeGate));
        Assert.Equal((2, LinkTag.PrivacyPolicy, true), (notice.Links.Count, notice.Links[1].Tag, notice.EsrbLogo.Show));
    }

    private static void LoadNotice(string json)
    {
        LegalRequirementsManager.Initialize();
        LegalRequirementsManager.Configuration.LoadFromJsonString(json);
    }
}
