/*
 * Checks how a GenericDisplay follows the window: the area it leaves for content, the steps of
 * density, the news of a changed aspect ratio and the choice of a profile. Most tests resize the
 * static Window, let frames pass with Frames and then read the display or a list that a callback
 * or TestProfile has filled. The number of frames matters, because the display reacts to a change
 * only while frames run. The last two tests start from settings, one read from JSON and one
 * carried through a HardwareService.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Roded.Hardware;
using Roded.Hardware.Devices;

namespace Roded.Tests.Hardware;

/// <summary>The window of these tests begins as a screen of 1280 x 720.</summary>
public sealed class DisplayTests : RodedTest
{
    /// <summary>
    /// 2400 x 1080 is 2.22 wide, above 2, so the width shrinks to 1080 * 2 = 2160 and the 240 left
    /// over are split into 120 a side. 1024 x 768 is 1.33, below 1.5, so the height shrinks to 1024
    /// / 1.5 = 682.67, with 42.67 above and below.
    /// </summary>
    [Theory]
    [InlineData(2400, 1080, 0, 2, "(120, 0, 2160 x 1080)")]
    [InlineData(1024, 768, 1.5f, 3, "(0, 42.67, 1024 x 682.67)")]
    [InlineData(1920, 1080, -1, 3, "(0, 0, 1920 x 1080)")]
    public void Content_keeps_to_the_aspects_that_the_game_supports(int width, int height, float min, float max, string area)
    {
        Window.Resize(width, height);
        using var display = new GenericDisplay(Display.Main) { MinAspectRatio = min, MaxAspectRatio = max };
        Assert.Equal(area, display.ContentArea.ToString());
        Assert.Equal(area, display.ContentSafeArea.ToString());
        // A negative minimum is kept as 0, so the row with -1 reads back 0.
        Assert.Equal(MathF.Max(min, 0), display.MinAspectRatio);
    }

    /// <summary>
    /// The scale doesn't rise evenly with the density: 163 gives 1 but 200 gives 0.
    /// </summary>
    [Theory]
    [InlineData(163, 1)]
    [InlineData(200, 0)]
    [InlineData(326, 2)]
    [InlineData(400, 3)]
    public void Dense_screens_have_steps(float dpi, float scale) => Assert.Equal(scale, GenericDisplay.GetDensityScale(dpi));

    [Fact]
    public void Another_shape_is_told_once_when_it_has_settled()
    {
        Window.Resize(1920, 1080);
        using var display = new GenericDisplay(Display.Main);
        var told = new List<float>();
        display.AspectRatioChanged += changed => told.Add(changed.AspectRatio);
        Frames(2);
        display.Resolution = new Vector2Int(1280, 1080);
        Frames(1);
        // One frame after the change is too early. The new ratio of 1280 / 1080 is told within the
        // next three frames, and only once.
        Assert.Empty(told);
        Frames(3);
        Assert.Equal([1280f / 1080], told);
        // A display that is disposed hears no more of the window, so the list keeps its single
        // entry.
        display.Dispose();
        Window.Resize(1920, 1080);
        Frames(3);
        Assert.Single(told);
    }

    [Fact]
    public void Profiles_follow_the_part_of_the_screen_that_the_game_has()
    {
        var applied = new List<string>();
        using var display = new GenericDisplay(Display.Main) { SplitScreenAspectProfile = new TestProfile("split", 0, 9, applied) };
        display.AddProfile(new TestProfile("narrow", 0, 1.5f, applied));
        display.AddProfile(new TestProfile("wide", 1.5f, 3, applied));
        display.AddProfile(new TestProfile("also wide", 1.5f, 3, applied));
        // The window begins at 1280 / 720 = 1.78, which fits both wide profiles. The one added
        // first wins.
        Frames(2);
        Assert.Equal(["wide"], applied);
        // 640 / 720 is 0.89, which "narrow" and "split" would both accept, yet nothing is applied.
        // At 640 x 360 the ratio is 1.78 again, and now "split" goes before "wide".
        Window.Resize(640, 720);
        Frames(2);
        Assert.Single(applied);
        Window.Resize(640, 360);
        Frames(2);
        Assert.Equal(["wide", "split"], applied);
    }

    [Fact]
    public void A_profile_allows_the_turns_that_it_lists()
    {
        Write("Hardware.asset.json", """
            { "type": "HardwareSettings", "_screenAspectProfiles": [{ "_autoRotateOrientations": ["LandscapeRight"], "_maxAspectRatio": 2 }, { "_autoRotateOrientations": [] }] }
            """);
        var profiles = Engine.Assets.Resources.Load<HardwareSettings>("Hardware").ScreenAspectProfiles;
        profiles[0].Apply();
        Assert.True(ScreenControl.MayTurnTo(ScreenOrientation.LandscapeRight));
        Assert.False(ScreenControl.MayTurnTo(ScreenOrientation.Portrait));
        Assert.Equal(ScreenOrientation.AutoRotation, ScreenControl.WantedOrientation);
        // Applying a profile replaces the turns that were allowed before, so the empty list takes
        // LandscapeRight away again.
        profiles[1].Apply();
        Assert.False(ScreenControl.MayTurnTo(ScreenOrientation.LandscapeRight));
        Assert.Equal((true, false, true), (profiles[0].IsApplicable(2), profiles[0].IsApplicable(2.01f), profiles[1].IsApplicable(3)));
    }

    [Fact]
    public void A_screen_that_is_plugged_in_leaves_the_limits_as_they_were()
    {
        var service = new HardwareService(new PermissionsService());
        var settings = DataAsset.Create<HardwareSettings>();
        settings.MaxAspectRatio = 2;
        HardwareInitializer.ConfigureDisplay(service.GetDevice<IDisplay>(), settings);
        var before = service.GetDevice<IDisplay>();
        // The change makes the service put a new display in place of the old one, so a reference
        // kept from before is out of date. The limit of 2 must pass to the new object, as nobody
        // configures it again.
        Display.RaiseChanged();
        Assert.NotSame(before, service.GetDevice<IDisplay>());
        Assert.Equal(2, service.GetDevice<IDisplay>().MaxAspectRatio);
    }

    private sealed class TestProfile(string name, float min, float max, List<string> applied) : IScreenAspectProfile
    {
        public void Apply() => applied.Add(name);

        /// <summary>
        /// Both ends count, so an aspect of exactly 1.5 fits "narrow" as well as "wide".
        /// </summary>
        public bool IsApplicable(float aspect) => aspect >= min && aspect <= max;
    }
}
