/*
 * Checks toggles under touch and key: the order of their events, their colours, the slide of a
 * switch and the notices of a group. Controls are put on the canvas and tapped through their
 * transforms. Where something fades or slides, the test either sets the duration to zero or lets
 * frames pass before it looks.
 */
using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.UI;

namespace Roded.Tests.UI;

public class ToggleTests : KitTest
{
    [Fact]
    public void A_touch_is_told_before_the_value_changes_and_a_key_after()
    {
        var toggle = PutControl<ZUIToggle>();
        toggle.Pressed += _ => HeardOnes.Add($"pressed:{toggle.IsOn}");
        toggle.Released += _ => HeardOnes.Add($"released:{toggle.IsOn}");
        toggle.ValueChanged += isOn => HeardOnes.Add($"value:{isOn}");
        Tap(toggle.Transform);
        Assert.Equal("pressed:False released:False value:True", Heard);
        toggle.Select();
        Press(Key.Enter);
        // A key gives no press, and its release comes after the change, so it already reads the
        // new value. The text holds only what came after the first check.
        Assert.Equal("value:False released:False", Heard);
    }

    [Fact]
    public void A_toggle_button_that_is_on_stays_in_the_colours_of_a_press()
    {
        var toggle = PutControl<ZUIToggleButton>();
        var picture = toggle.TargetGraphic = toggle.GetComponent<Image>();
        // Both sets of colours need a fade of zero, as the tint is read straight after the tap:
        // _backgroundColors while on, Colors while off.
        Fill(toggle, "_backgroundColors", ColorBlock.Default with { FadeDuration = 0, PressedColor = Color.Red });
        toggle.Colors = toggle.Colors with { FadeDuration = 0 };
        Tap(toggle.Transform);
        Assert.Equal(Color.Red, picture.Tint);
        Tap(toggle.Transform);
        Assert.Equal(Color.White, picture.Tint);
    }

    [Fact]
    public void A_switch_slides_from_side_to_side()
    {
        var toggle = PutControl<ZUIToggleSwitch>();
        RectTransform off = Put<ZUIImage>("Off", toggle.Transform, 1, 1, x: -50).RectTransform, on = Put<ZUIImage>("On", toggle.Transform, 1, 1, x: 50).RectTransform;
        var knob = Put<ZUIImage>("Knob", toggle.Transform, 40, 40).RectTransform;
        Fill(toggle, "_offPositionAnchor", off);
        Fill(toggle, "_onPositionAnchor", on);
        Fill(toggle, "_stateIndicator", knob);
        Fill(toggle, "_animationDuration", 0.2f);
        Frames(1);

        Tap(toggle.Transform);
        // Five frames catch the knob between the anchors at -50 and 50; ten more are enough to
        // finish the 0.2 seconds.
        Frames(5);
        Assert.InRange(knob.LocalPosition.X, -49, 49);
        Frames(10);
        Assert.Equal(50, knob.LocalPosition.X, 3);

        // The second touch begins at the far end, not where the first slide had come.
        Tap(toggle.Transform);
        Tap(toggle.Transform);
        Frames(13);
        Assert.Equal(50, knob.LocalPosition.X, 3);

        toggle.SceneObject.SetActive(false);
        toggle.IsOn = false;
        // A change made while inactive has no slide to run, so the knob must be at the off side on
        // waking, before a frame has passed.
        toggle.SceneObject.SetActive(true);
        Assert.Equal(-50, knob.LocalPosition.X, 3);
    }

    [Fact]
    public void A_group_tells_once_which_one_is_on()
    {
        var group = Make<ZUIToggleGroup>("Group", Canvas.Transform);
        ZUIToggle first = PutControl<ZUIToggle>("First", -200), second = PutControl<ZUIToggle>("Second", 200);
        // The repeated toggle must not be told of twice, and null must be passed over.
        foreach (var toggle in new[] { first, second, second, null })
        {
            group.AddToggle(toggle);
        }
        var told = new List<Toggle>();
        group.ActiveToggleChanged += told.Add;
        Tap(first.Transform);
        Tap(second.Transform);
        Tap(first.Transform);
        group.AllowsNone = true;
        Tap(first.Transform);
        // Going from first to second turns one off and the other on but gives a single notice.
        // With AllowsNone a tap on the active one turns it off, told as null.
        Assert.Equal([first, second, first, null], told);

        group.RemoveToggle(second);
        Tap(second.Transform);
        Assert.Equal(4, told.Count);
    }
}
