/*
 * Runs the Android services on a desktop by putting managed types in the place of Java classes,
 * and checks what goes out to the system and what comes back. Plugin.Replace maps a Java class
 * name to a type, so it has to be called before the service under test looks the class up.
 * Dialogs, version numbers, store links, money, pen and touch are each driven through their public
 * entry points. Links that would open a browser are caught by a replaced opener.
 */
using System;
using System.Collections.Generic;
using System.Collections.Specialized;
using Engine;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;
using Engine.Screen.Letters;
using Roded.Platforms;
using Roded.Platforms.Android;
using Roded.Platforms.Plugins;
using Roded.Tests.Hardware;

namespace Roded.Tests.Platforms;

public sealed class AndroidPlatformTests : RodedTest
{
    /// <summary>
    /// The opener is static, so the one found at the start is kept here and put back in Dispose;
    /// otherwise later tests would write into this test's list.
    /// </summary>
    private readonly Func<Uri, bool> _opener = Links.Opener;

    public override void Dispose()
    {
        Links.Opener = _opener;
        base.Dispose();
    }

    [Fact]
    public void A_dialog_shows_its_buttons_by_number_and_hears_which_was_pressed()
    {
        Plugin.Replace("com.roded.platforms.android.AndroidDialog", typeof(TestDialog));
        TestDialog.Calls.Clear();
        var pressed = new List<string>();
        var dialog = new AndroidPlatformService().CreateNativeDialog();
        // The buttons come out of order and index 0 comes twice. The later one wins, so "Yes"
        // takes the place of "Old". A button without text keeps its place and its callback.
        foreach (var (index, text) in new[] { (2, "Later"), (0, "Old"), (0, "Yes"), (1, null) })
        {
            dialog.AddButton(new NativeDialogButton(index, text, () => pressed.Add(text ?? "nothing")));
        }
        dialog.Show();
        Assert.Equal(["setMessage ", "setTitle ", "setButtons Yes:Later :", "run"], TestDialog.Calls);
        // Indexes 3 and 4 have no button, and pressing them must do nothing.
        for (var index = 0; index < 5; index++)
        {
            TestDialog.Proxy.OnButtonPressed(index);
        }
        Assert.Equal(["Yes", "nothing", "Later"], pressed);
    }

    [Fact]
    public void On_a_desktop_the_dialog_is_a_window_of_the_game()
    {
        // The window is built from this template, which has three button objects. Two buttons are
        // added to the dialog, so C must not be found once it is shown.
        Write("Initialization/NativeDialog.template.json", """
            {
              "rect": {},
              "components": ["Canvas", { "type": "NativeDialogWindow", "_panel": "", "_title": "Title", "_message": "Message", "_buttonRow": "", "_buttons": ["A", "B", "C"] }],
              "children": [
                { "name": "Title", "rect": {}, "components": ["TextGraphic"] }, { "name": "Message", "rect": {}, "components": ["TextGraphic"] },
                { "name": "A", "rect": {}, "components": ["Button", "TextGraphic"] }, { "name": "B", "rect": {}, "components": ["Button", "TextGraphic"] },
                { "name": "C", "rect": {}, "components": ["Button", "TextGraphic"] }
              ]
            }
            """);
        var pressed = new List<string>();
        var dialog = new AndroidNativeDialog { Title = "Leave?" };
        // The colon belongs to the text and has to reach the label unchanged.
        dialog.AddButton(new NativeDialogButton(0, "Yes: now", () => pressed.Add("yes")));
        dialog.AddButton(new NativeDialogButton(1, "No", () => pressed.Add("no")));
        dialog.Show();
        Frames(1);
        Assert.Equal("Leave?", Scenes.FindObject("Title").GetComponent<TextGraphic>().Text);
        Assert.Equal("Yes: now", Scenes.FindObject("A").GetComponent<TextGraphic>().Text);
        Assert.Null(Scenes.FindObject("C"));
        // Pressing a button runs its callback and closes the window, which is gone after the next
        // frame.
        Scenes.FindObject("B").GetComponent<Button>().OnSubmitted();
        Frames(1);
        Assert.Equal(["no"], pressed);
        Assert.Null(Scenes.FindObject("Title"));

        // One without buttons is the end of the game.
        new AndroidNativeDialog { Title = "No room", IsCancellable = false }.Show();
        Frames(1);
        Assert.False(App.QuitRequested);
        // Showing the dialog does not end the game by itself; the key does, even though the dialog
        // cannot be cancelled.
        Input.SetKey(Key.Escape, true);
        Frames(1);
        Assert.True(App.QuitRequested);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("8.1.0", "8.1.0")]
    [InlineData("14", null)]
    public void A_release_of_one_number_is_no_version(string release, string version)
    {
        TestVersion.RELEASE = release;
        Plugin.Replace("android.os.Build$VERSION", typeof(TestVersion));
        // System.Version needs at least two numbers, so "14" cannot be parsed and the result is
        // null, not an exception.
        Assert.Equal(version, new AndroidPlatformService().Version?.ToString());
    }

    [Theory]
    [InlineData("1.2.3", "10203")]
    [InlineData("none", "0")]
    public void A_build_has_a_number(string version, string revision)
    {
        // The first argument only picks the code: "none" stands for -1, which is reported as "0".
        // Other codes are given as their digits.
        TestBuild.VERSION_CODE = version == "none" ? -1 : 10203;
        Plugin.Replace(".BuildConfig", typeof(TestBuild));
        Assert.Equal(revision, new AndroidApplicationService().Revision);
    }

    [Fact]
    public void The_store_opens_at_the_app()
    {
        var opened = new List<string>();
        // Keeps the address instead of opening it, and returns true to report success.
        Links.Opener = uri =>
        {
            opened.Add(uri.AbsoluteUri);
            return true;
        };
        // The product's own id wins over the "id" given here. The other pairs keep their order, a
        // key with two values is written twice, and values are escaped as UTF-8, so "ü" becomes
        // %C3%BC. The caller's collection must stay as it was.
        var parameters = new NameValueCollection { { "id", "other" }, { "a", "x y" }, { "b", "&" }, { "b", "ü" } };
        new GoogleDistributionService("store.test").OpenProductPage("com.test", parameters);
        new AmazonDistributionService("shop.test").OpenProductPage("com.test", null);
        Assert.Equal(["https://store.test/store/apps/details?id=com.test&a=x%20y&b=%26&b=%C3%BC", "https://shop.test/gp/mas/dl/android?p=com.test"], opened);
        Assert.Equal("other", parameters["id"]);
    }

    /// <summary>
    /// French groups digits with a narrow no-break space and puts a no-break space before the sign.
    /// Yen have no decimals, and the minus stands before the sign. The Swedish case comes out as a
    /// bare number with two decimals.
    /// </summary>
    [Theory]
    [InlineData("en-US", 1234.5, "$1,234.50")]
    [InlineData("fr-FR", 1234.5, "1\u202f234,50\u00a0€")]
    [InlineData("ja-JP", -1200, "-¥1,200")]
    [InlineData("sv-SE", 2, "2.00")]
    public void Money_looks_as_it_does_in_the_country(string locale, double amount, string text)
        => Assert.Equal(text, Plugin.CallStatic<string>("com.roded.localization.Localization", "formatCurrency", locale, amount));

    /// <summary>
    /// Both columns are in units of pi. The azimuth is the orientation less a quarter turn, brought
    /// into the range from 0 to 2: 0.25 - 0.5 = -0.25 becomes 1.75, and 1 becomes 0.5. An
    /// orientation of exactly 0 is the exception and stays 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(-0.5, 1)]
    [InlineData(0.25, 1.75)]
    [InlineData(1, 0.5)]
    public void A_pen_points_where_the_system_says(double orientation, double azimuth)
        => Assert.Equal(azimuth * Math.PI, AndroidStylus.ToAzimuth((float)(orientation * Math.PI)), 4);

    [Fact]
    public void The_pen_of_the_window_is_the_stylus()
    {
        var stylus = new AndroidStylus();
        (Pen.Position, Pen.Pressure, Pen.Lean) = (new Vector2(3, 4), 0.5f, new Vector2(60, 0));
        // The stylus shows the new pen values after a frame, so one is run after each change.
        Frames(1);
        Assert.Equal((new Vector2(3, 4), 0.5f), (stylus.Position, stylus.Pressure));
        // The lean is 60 degrees from upright, which leaves 30 degrees, or pi / 6, above the
        // surface. The tilt below is the same lean as a share of 90 degrees: 60 / 90 = 2 / 3.
        Assert.Equal(Math.PI / 6, stylus.AltitudeAngle, 4);
        // It leans to the right, so it points to the left.
        Assert.Equal(Math.PI, stylus.AzimuthAngle, 4);
        Assert.Equal(2 / 3f, stylus.Tilt.Length, 4);
        Pen.Reset();
        Frames(1);
        Assert.Equal("AndroidStylus (AltitudeAngle=0, AzimuthAngle=0, Position=(0, 0), Pressure=0, Tilt=(0, 0))", stylus.ToString());
        // The altitude is in radians and ends at upright, pi / 2 or about 1.57, so 2 is out of
        // range.
        Assert.Throws<ArgumentOutOfRangeException>("altitude", () => AndroidStylus.ToUnitCirclePoint(2, 0));
    }

    [Fact]
    public void A_touch_that_the_system_takes_away_is_heard()
    {
        var heard = 0;
        ActivityTouchEventProxy.TouchCancelled += () => heard++;
        // The result tells whether the cancelled touch was dealt with. With palm rejection off it
        // is false and the event stays silent, hence one call in all.
        Assert.True(PlayerActivity.Current.mTouchEventProxy.OnTouchCancelled());
        ActivityTouchEventProxy.IsPalmRejectionEnabled = false;
        Assert.False(PlayerActivity.Current.mTouchEventProxy.OnTouchCancelled());
        Assert.Equal(1, heard);
    }

    /// <summary>
    /// Members are looked up by name as on the Java class, so RELEASE must keep its spelling; the
    /// same goes for VERSION_CODE below.
    /// </summary>
    private static class TestVersion
    {
        public static string RELEASE { get; set; }
    }

    private static class TestBuild
    {
        public static int VERSION_CODE { get; set; }
    }
}
