using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Tests.Screen;
using Roded.Types;
using Roded.Videos.UI;

namespace Roded.Tests.Videos;

public sealed class VideoPlayerControlsTests() : ScreenTest(typeof(TypeSafeEnum).Assembly)
{
    /// <summary>The results of touches, one a second, with these controls.</summary>
    [Theory]
    [InlineData("", "- -")]
    [InlineData("full", "skip skip")]
    [InlineData("skip", "shown -")]
    [InlineData("full skip", "shown skip")]
    [InlineData("full pause", "shown skip")]
    [InlineData("full skip late", "shown shown")]
    [InlineData("full skip untouched", "skip skip")]
    [InlineData("skip untouched", "- -")]
    public void A_touch_brings_the_buttons_and_the_next_one_skips_the_film(string enabled, string expected)
    {
        var controls = MakeControls();
        controls.IsFullscreenButtonEnabled = enabled.Contains("full", StringComparison.Ordinal);
        controls.IsSkipButtonEnabled = enabled.Contains("skip", StringComparison.Ordinal);
        controls.IsPauseButtonEnabled = enabled.Contains("pause", StringComparison.Ordinal);
        controls.AutoHideDelay = enabled.Contains("late", StringComparison.Ordinal) ? 0.5f : 3;
        controls.ComeWithTouch = !enabled.Contains("untouched", StringComparison.Ordinal);
        var told = new List<string>();
        controls.SkipAction += () => told.Add("skip");
        for (var i = 0; i < 2; i++)
        {
            var before = (told.Count, controls.AreControlsVisible);
            Tap(controls.Transform.GetChild(0));
            if (told.Count == before.Count)
            {
                told.Add(!before.Item2 && controls.AreControlsVisible ? "shown" : "-");
            }
            Frames(60);
        }
        Assert.Equal(expected, string.Join(' ', told));
    }

    private VideoPlayerControls MakeControls()
    {
        Write("Controls.template.json", """
            {
              "rect": { "SizeDelta": [400, 200] },
              "components": [{ "type": "VideoPlayerControls", "_fullscreenButton": "All" }],
              "children": [{ "name": "All", "rect": { "SizeDelta": [400, 200] }, "components": ["ZUIImage", "ZUIButton", { "type": "VideoPlayerButton", "_button": "All" }] }]
            }
            """);
        return Instantiate(Engine.Assets.Resources.Load<SceneObject>("Controls"), Canvas.Transform).GetComponent<VideoPlayerControls>();
    }
}
