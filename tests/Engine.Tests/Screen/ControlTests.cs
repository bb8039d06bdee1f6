using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Numbers;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Letters;

namespace Engine.Tests.Screen;

public class ControlTests : ScreenTest
{
    [Fact]
    public void One_toggle_of_a_group_is_on()
    {
        var group = Put<ToggleGroup>("Group", Canvas.Transform, 1, 1);
        var toggles = Enumerable.Range(0, 3).Select(i => Put<Image>($"{i}", Canvas.Transform, 50, 50, i * 60).SceneObject.AddComponent<Toggle>()).ToArray();
        var heard = new List<string>();
        foreach (var toggle in toggles)
        {
            toggle.Group = group;
            toggle.ValueChanged += isOn => heard.Add($"{toggle.SceneObject.Name} {isOn}");
        }
        Tap(toggles[0].Transform);
        Tap(toggles[2].Transform);
        Tap(toggles[2].Transform);
        Assert.Equal(["0 True", "2 True", "0 False"], heard);
        Assert.Same(toggles[2], group.Chosen);

        group.AllowsNone = true;
        Tap(toggles[2].Transform);
        Assert.Null(group.Chosen);

        // A toggle that was destroyed can't be chosen any more.
        toggles[1].SetQuietly(true);
        Destroy(toggles[1].SceneObject);
        Frames(1);
        Assert.Null(group.Chosen);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_takes_its_limits_in_any_order()
    {
        var slider = Put<Slider>("Slider", Canvas.Transform, 200, 40);
        slider.SceneObject.AddComponent<Image>();
        var way = Put<Image>("Way", slider.Transform, 200, 40);
        slider.Handle = Put<Image>("Handle", way.Transform, 20, 40).RectTransform;
        slider.ComponentEnabled = false;
        (slider.Value, slider.Max, slider.Min) = (70, 100, 50);
        slider.ComponentEnabled = true;
        var heard = new List<float>();
        slider.ValueChanged += heard.Add;
        Assert.Equal(70, slider.Value);

        Touch(TouchPhase.Began, way.Transform, dx: 50);
        Touch(TouchPhase.Moved, way.Transform, dx: 75);
        Touch(TouchPhase.Moved, way.Transform, dx: 500);
        Touch(TouchPhase.Ended, way.Transform, dx: 500);
        Assert.Equal([87.5f, 93.75f, 100], heard);
        Assert.Equal(new Vector2(1, 0.5f), slider.Handle.AnchorMin);

        // Held beside its middle, the handle doesn't jump there.
        slider.Value = 75;
        heard.Clear();
        Touch(TouchPhase.Began, way.Transform, dx: 8);
        Touch(TouchPhase.Moved, way.Transform, dx: 28);
        Touch(TouchPhase.Ended, way.Transform, dx: 28);
        Assert.Equal([80], heard);

        slider.Value = float.NaN;
        Assert.Equal(50, slider.Value);
    }

    [Fact]
    public void A_list_springs_back_at_its_end_and_says_where_it_is()
    {
        var list = Put<ScrollView>("List", Canvas.Transform, 200, 100);
        list.SceneObject.AddComponent<Image>();
        list.Content = Put<Image>("Content", list.Transform, 200, 300).RectTransform;
        list.VerticalPosition = 1;
        Assert.Equal((1, -100), (list.VerticalPosition, list.Content.AnchoredPosition.Y));
        list.VerticalPosition = 0.25f;
        Assert.Equal(0.25f, list.VerticalPosition, 0.001f);

        Touch(TouchPhase.Began, list.Transform);
        Touch(TouchPhase.Moved, list.Transform, dy: 20);
        Touch(TouchPhase.Moved, list.Transform, dy: 60);
        Assert.Equal(90, list.Content.AnchoredPosition.Y, 0.01f);
        Touch(TouchPhase.Moved, list.Transform, dy: 300);
        Assert.InRange(list.Content.AnchoredPosition.Y, 110, 200);
        Touch(TouchPhase.Ended, list.Transform, dy: 300);
        Frames(120);
        Assert.Equal(0, list.VerticalPosition, 0.001f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_flung_list_glides_on_the_way_that_it_was_flung_and_comes_to_rest(int way)
    {
        var list = Put<ScrollView>("List", Canvas.Transform, 200, 100);
        list.SceneObject.AddComponent<Image>();
        list.Content = Put<Image>("Content", list.Transform, 200, 9000).RectTransform;
        Touch(TouchPhase.Began, list.Transform);
        for (var i = 1; i <= 10; i++)
        {
            Touch(TouchPhase.Moved, list.Transform, dy: i * 10 * way);
        }
        Touch(TouchPhase.Ended, list.Transform, dy: 100 * way);
        var (released, before) = (list.Content.AnchoredPosition.Y, list.Content.AnchoredPosition.Y);
        for (var i = 0; i < 20; i++)
        {
            Frames(1);
            Assert.True((list.Content.AnchoredPosition.Y - before) * way > 0, $"from {before} to {list.Content.AnchoredPosition.Y}");
            before = list.Content.AnchoredPosition.Y;
        }
        Frames(300);
        Assert.InRange((list.Content.AnchoredPosition.Y - released) * way, 50, 1000);
        before = list.Content.AnchoredPosition.Y;
        Frames(10);
        Assert.Equal(before, list.Content.AnchoredPosition.Y);
    }

    [Fact]
    public void A_wheel_that_is_turned_towards_one_shows_what_is_further_down()
    {
        var list = Put<ScrollView>("List", Canvas.Transform, 200, 100);
        list.SceneObject.AddComponent<Image>();
        list.Content = Put<Image>("Content", list.Transform, 200, 900).RectTransform;
        Input.MoveMouse((Vector2)list.Transform.Position);
        Frames(2);
        foreach (var (notches, isFurtherDown) in new[] { (-1, true), (-1, true), (1, false) })
        {
            var before = list.VerticalPosition;
            Input.TurnWheel(notches);
            Frames(2);
            Assert.Equal(isFurtherDown, list.VerticalPosition < before);
        }
    }

    [Fact]
    public void A_bar_is_there_only_while_there_is_more_than_fits()
    {
        var list = Put<ScrollView>("List", Canvas.Transform, 200, 100);
        (list.Content, list.VerticalBar) = (Put<Image>("Content", list.Transform, 200, 100).RectTransform, Put<ScrollBar>("Bar", Canvas.Transform, 10, 100));
        foreach (var height in new[] { 100, 300, 60 })
        {
            list.Content.SizeDelta = new(200, height);
            Frames(1);
            Assert.Equal(height > 100, list.VerticalBar.SceneObject.ActiveSelf);
        }
    }

    [Theory]
    [InlineData(InputKind.Standard, "Pel\u0007ko <b>", "Pelko <b>", "Pelko <b")]
    [InlineData(InputKind.Digits, "1a2 ٣4", "124", "12")]
    [InlineData(InputKind.Standard, "far too long to fit", "far too lo", "far too l")]
    [InlineData(InputKind.Standard, "🐶", "🐶", "")]
    [InlineData(InputKind.Standard, "five 🐶🐶🐶", "five 🐶🐶", "five 🐶")]
    public void Text_is_written_where_the_caret_is(InputKind kind, string typed, string written, string afterBackspace)
    {
        var field = Put<Image>("Field", Canvas.Transform, 300, 50).SceneObject.AddComponent<InputField>();
        field.TextGraphic = Put<TextGraphic>("Text", field.Transform, 280, 40);
        (field.Kind, field.CharacterLimit) = (kind, 10);
        var ended = "";
        field.EditEnded += text => ended = text;

        Input.Type(typed);
        Frames(1);
        Assert.Equal("", field.Text);
        Tap(field.Transform);
        Input.Type(typed);
        Frames(1);
        Assert.Equal((written, written), (field.Text, field.TextGraphic.Text));
        Press(Key.Backspace);
        Assert.Equal(afterBackspace, field.Text);
        Press(Key.Home);
        Press(Key.Backspace);
        Press(Key.Enter);
        Assert.Equal((afterBackspace, false), (ended, field.IsEditing));
    }

    [Fact]
    public void A_switched_off_group_disables_what_is_in_it()
    {
        var group = Put<CanvasGroup>("Group", Canvas.Transform, 300, 300);
        var picture = Put<Image>("Button", group.Transform, 100, 50);
        var button = picture.SceneObject.AddComponent<Button>();
        button.TargetGraphic = picture;
        var clicks = 0;
        button.Clicked += () => clicks++;

        Clock.Scale = 0;
        group.IsInteractable = false;
        Tap(button.Transform);
        Frames(10);
        Assert.Equal((0, ControlState.Disabled, button.Colors.DisabledColor), (clicks, button.State, picture.Tint));
        group.IsInteractable = true;
        Tap(button.Transform);
        Assert.Equal(1, clicks);
    }
}
