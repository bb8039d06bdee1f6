/*
 * Drives the touch components of the interface with made-up fingers and checks what they tell and
 * where they come to stand. MakeThing hands back an object that is still inactive, so a test fills
 * its fields first and wakes it with SetActive(true). Finger, TapAt and Drag let a frame pass
 * after a touch, so the asserts see it handled. Notifications are gathered by Ear, events in a
 * string or a flag.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.Tests.UI.Space;

public class SpaceControlTests : SpaceTest
{
    /// <summary>
    /// Keeps the arguments in the order they came, so that a whole history is compared with one
    /// list.
    /// </summary>
    private sealed class Ear : SceneComponent, IObserver
    {
        public readonly List<object> Heard = [];

        public void OnNotify(ISubject subject, object argument) => Heard.Add(argument);
    }

    [Fact]
    public void A_button_gives_way_while_it_is_pressed()
    {
        var button = MakeThing<UIButton>("Button", default, new Vector3(100, 100, 1));
        button.Transform.LocalScale = new Vector3(2, 2, 2);
        var effect = button.AddComponent<UIButtonScaleAndOffsetEffect>();
        Fill(effect, "_useScaleByFactor", true);
        // 2 x 0.9 = 1.8 while pressed; the lift has to bring back the 2 it started from, not 1.
        Fill(effect, "_scaleByFactor", 0.9f);
        Fill(effect, "_offset", new Vector3(0, -5));
        button.SceneObject.SetActive(true);
        var ear = Make<Ear>();
        button.RegisterObserver(ear);
        Frames(1);
        Finger(TouchPhase.Began, 0, 0);
        Assert.Equal((new Vector3(1.8f, 1.8f, 1.8f), -5f), (button.Transform.LocalScale, button.Transform.LocalPosition.Y));
        Finger(TouchPhase.Ended, 0, 0);
        Assert.Equal((new Vector3(2, 2, 2), 0f), (button.Transform.LocalScale, button.Transform.LocalPosition.Y));
        Assert.Equal([ButtonComponentState.ButtonDown, ButtonComponentState.ButtonFire], ear.Heard);
        Assert.True(button.IsFired(button, ear.Heard[1]));
        // The static form lets null stand for the button, which must answer false instead of
        // throwing.
        Assert.Equal((true, false, false), (UIButtonExtensions.IsFired(button, button, ear.Heard[1]), UIButtonExtensions.IsUp(button, button, ear.Heard[1]), UIButtonExtensions.IsFired(null, button, ear.Heard[1])));
        Assert.Equal(ButtonComponentState.ButtonIdle, button.ButtonComponentState);
    }

    /// <summary>
    /// The box reaches from -100 to 100, so 150 is outside. The letters read in pairs: "Lr" as left
    /// goes down, "lR" as the finger crosses over, "lr" once it is gone. A side that was not down
    /// is told of a cancel too.
    /// </summary>
    [Fact]
    public void A_finger_slides_from_one_direction_to_the_other()
    {
        var both = MakeThing<UIDirectionalButton>("Both", default, new Vector3(200, 100, 1));
        (both.ButtonLeft, both.ButtonRight) = (Make<UIButton>("Left"), Make<UIButton>("Right"));
        var heard = "";
        both.ButtonLeft.ButtonDownResponse += () => heard += "L";
        both.ButtonLeft.ButtonCancelResponse += () => heard += "l";
        both.ButtonRight.ButtonDownResponse += () => heard += "R";
        both.ButtonRight.ButtonCancelResponse += () => heard += "r";
        both.SceneObject.SetActive(true);
        Frames(1);
        Finger(TouchPhase.Began, -50, 0);
        Finger(TouchPhase.Moved, 50, 0);
        Assert.Equal(UIButtonDirection.Right, both.CurrentDirection);
        Finger(TouchPhase.Moved, 150, 0);
        Finger(TouchPhase.Ended, 150, 0);
        Assert.Equal("LrlRlr", heard);
    }

    [Fact]
    public void Of_several_switches_one_is_on()
    {
        var group = new SceneObject("Group", active: false).AddComponent<ToggleButtonGroup>();
        for (var i = 0; i < 3; i++)
        {
            var toggle = MakeThing<UIToggleButton>("Switch" + i, new Vector3(i * 100, 0), new Vector3(90, 90, 1));
            (toggle.UIButtonID, toggle.ButtonOn) = (i + 1, i == 0);
            toggle.SceneObject.SetActive(true);
            group.ToggleButtons.Add(toggle);
        }
        group.SceneObject.SetActive(true);
        var ear = Make<Ear>();
        group.RegisterObserver(ear);
        Frames(1);
        TapAt(100, 0);
        TapAt(100, 0);
        // Switch2 covers 155 to 245, so this finger goes down on it but lifts outside, which must
        // not turn it on.
        Drag(new Vector2(200, 0), new Vector2(300, 0));
        Assert.Equal([false, true, false], group.ToggleButtons.Select(static toggle => toggle.ButtonOn));
        // What is told is the UIButtonID, i + 1. The second tap changes nothing and is told all
        // the same.
        Assert.Equal([2, 2], ear.Heard);
    }

    [Fact]
    public void A_knob_jumps_under_the_finger_and_tells_its_value()
    {
        var slider = MakeThing<UISlider>("Slider", new Vector3(100, 50), new Vector3(240, 60, 1));
        (slider.MinValue, slider.MaxValue) = (10, 20);
        Transform Mark(string name, float x)
        {
            var mark = new SceneObject(name, slider.Transform).Transform;
            mark.LocalPosition = new Vector3(x, 7, -1);
            return mark;
        }
        (slider.MinBound, slider.MaxBound, slider.Slider) = (Mark("Min", -100), Mark("Max", 100), Mark("Knob", 0));
        slider.SceneObject.SetActive(true);
        var ear = Make<Ear>();
        slider.RegisterObserver(ear);
        Frames(1);
        slider.CurrentValue = 15;
        // The bounds lie at 0 and 200 in the world, so 150 gives 10 + 0.75 x 10 = 17.5. 500 is
        // past the end and held at 20, and the lift adds no notice.
        Drag(new Vector2(150, 50), new Vector2(500, 80), steps: 1);
        slider.Ratio = -3;
        Assert.Equal([15f, 17.5f, 20f, 10f], ear.Heard);
        // The ratio of -3 is held at 0, which is the bound at -100. The knob keeps its Z, but its
        // Y goes from 7 to 0.
        Assert.Equal(new Vector3(-100, 0, -1), slider.Slider.LocalPosition);
    }

    [Fact]
    public void A_panel_that_turns_round_on_its_way_tells_of_both()
    {
        var panel = new SceneObject("Panel", active: false).AddComponent<UIPanel>();
        (panel.HiddenPositionDiff, panel.ShouldHideOnStart, panel.AnimationDuration) = (new Vector3(0, 200), true, 0.2f);
        var heard = "";
        panel.PanelAnimationComplete = isHidden => heard += isHidden ? "hidden " : "shown ";
        panel.SceneObject.SetActive(true);
        Frames(1);
        Assert.Equal((200f, ""), (panel.Position.Y, heard));
        panel.Show(false, false, false);
        Frames(7);
        Assert.InRange(panel.Position.Y, 1, 199);
        // Turning round ends the unfinished show at once, before another frame, and the callback
        // already gets true for it. The second "hidden " comes when the way back is done.
        panel.Hide(false, false, false);
        Assert.Equal("hidden ", heard);
        Frames(20);
        Assert.Equal((200f, "hidden hidden "), (panel.Position.Y, heard));
        panel.Toggle(true);
        Frames(20);
        Assert.Equal((0f, "hidden hidden shown "), (panel.Position.Y, heard));
    }

    /// <summary>
    /// The finger travels twice the push. 8 in all is too little to scroll, so the button fires;
    /// with 60 the button is cancelled and the content moves by 60, not 120. Pulled down, it
    /// returns to 0.
    /// </summary>
    [Theory]
    [InlineData(4, true, 0, 0, true)]
    [InlineData(60, true, 60, 60, false)]
    // A finger that is still on its way flings it.
    [InlineData(60, false, 120, 200, false)]
    [InlineData(-60, false, 0, 0, false)]
    public void What_is_longer_than_its_window_is_pushed_through_it(float push, bool rests, float least, float most, bool fires)
    {
        var view = MakeThing<ScrollableView>("View", default, new Vector3(200, 200, 1));
        view.ScrollingObject = new SceneObject("Content", view.Transform);
        view.ScrollingObject.AddComponent<BoxCollider>().Size = new Vector3(200, 800, 1);
        // With the tops level the content's middle is at 100 - 400 = -300, which puts this button
        // at 0, right under the finger.
        var button = MakeThing<UIButton>("Button", new Vector3(0, 300, -5), new Vector3(100, 100, 1), view.ScrollingObject.Transform);
        view.ButtonsToCancelOnMove.Add(button);
        var hasFired = false;
        button.ButtonFiredResponse += () => hasFired = true;
        button.SceneObject.SetActive(true);
        view.SceneObject.SetActive(true);
        Frames(1);
        // Its top is at the window's.
        Assert.Equal(-300, view.ScrollingObject.Transform.Position.Y);
        Drag(Vector2.Zero, new Vector2(0, push), steps: 1, lifts: false);
        Finger(TouchPhase.Moved, 0, push * 2);
        // Resting frames take the speed out of the content before the lift.
        Frames(rests ? 20 : 0);
        Finger(TouchPhase.Ended, 0, push * 2);
        Frames(60);
        Assert.Equal(fires, hasFired);
        Assert.InRange(view.ScrollingObject.Transform.Position.Y + 300, least - 0.01f, most + 0.01f);
    }
}
