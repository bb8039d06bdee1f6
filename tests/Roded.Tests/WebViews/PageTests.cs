using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Screen.Controls;
using Roded.Platforms;
using Roded.Platforms.Android;
using Roded.Services;
using Roded.WebViews;

namespace Roded.Tests.WebViews;

/// <summary>Pages outside the game.</summary>
public sealed class PageTests : RodedTest
{
    private readonly List<string> _opened = [];
    private readonly Func<Uri, bool> _opener = Links.Opener;

    public PageTests() => Links.Opener = uri =>
    {
        _opened.Add(uri.AbsoluteUri);
        return true;
    };

    public override void Dispose()
    {
        Links.Opener = _opener;
        base.Dispose();
    }

    [Theory]
    [InlineData("""{ "Whitelist": ["hounds.example"], "Blacklist": ["www.hounds.example"] }""", "https://hounds.example/ https://www.hounds.example/help")]
    [InlineData("""{ "Blacklist": ["hounds.example"] }""", "https://cathounds.example/ https://hounds.example.evil.example/")]
    public void Only_pages_that_the_lists_allow_leave_the_game(string lists, string expected)
    {
        Write("Configs/NativeWebView.json", lists);
        CoreServices.Set<IPlatformService>(new AndroidPlatformService());
        foreach (var address in new[]
        {
            "https://hounds.example/", "https://www.hounds.example/help", "https://cathounds.example/", "https://hounds.example.evil.example/",
            "file:///etc/passwd", "mailto:a@hounds.example", "javascript:alert(1)", "hounds.example", "", "https://hounds.example@evil.example:x/",
        })
        {
            ExternalPages.Open(address);
        }
        Assert.Equal(expected, string.Join(' ', _opened));
        Assert.All(Complaints, static complaint => Assert.EndsWith("is no page that may be opened from the game.", complaint, StringComparison.Ordinal));
    }

    [Fact]
    public void The_game_has_its_fingers_back_when_a_page_closes()
    {
        var system = Make<EventSystem>();
        var off = Make<EventSystem>("Off");
        off.ComponentEnabled = false;
        var heard = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            NativeWebViewManager.Instance.OpenNativeWebView("https://hounds.example/", NativeWebViewOption.OnClose(() => heard.Add("closed")), NativeWebViewOption.OnPageLoad(() => heard.Add("there")), null);
            Assert.Equal((false, false), (system.ComponentEnabled, Input.IsMultiTouchEnabled));
            NativeWebViewManager.Instance.HandleWebViewCallback("PageLoad");
            NativeWebViewManager.Instance.HandleWebViewCallback("close");
            Frames(2);
            Assert.Equal((true, false, true), (system.ComponentEnabled, off.ComponentEnabled, Input.IsMultiTouchEnabled));
        }
        Assert.Equal(["there", "closed", "there", "closed"], heard);
        Assert.Equal(2, _opened.Count);
    }

    [Fact]
    public void A_mail_is_one_address_whatever_it_says()
    {
        EmailManager.SendEmail("a@b.example", "Fish & chips?", "One\nTwo", false, "", "", "", false);
        Assert.Equal("mailto:a@b.example?subject=Fish%20%26%20chips%3F&body=One%0ATwo", _opened.Single());
    }
}
