using Engine.Device;
using Engine.Numbers;
using Engine.Screen;
using Engine.Screen.Controls;
using Roded.UI;
using Roded.UI.Styles;

namespace Roded.Tests.UI;

public class ButtonTests : KitTest
{
    [Theory]
    // The drag threshold, how far the finger slides, and what is heard at the press and at its end.
    [InlineData(10, 0, "pressed", "released")]
    [InlineData(10, 9, "pressed", "released")]
    // Then the click does it.
    [InlineData(10, 10, "pressed", "released")]
    [InlineData(0, 0, "pressed", "released")]
    // Out of the button.
    [InlineData(10, 150, "pressed", "")]
    public void Each_press_that_ends_on_the_button_releases_once(int threshold, float slide, string atPress, string atEnd)
    {
        KitEvents.DragThreshold = threshold;
        var button = PutControl<ZUIButton>();
        Listen(button);
        for (var i = 0; i < 2; i++)
        {
            Touch(TouchPhase.Began, button.Transform);
            Assert.Equal(atPress, Heard);
            if (slide > 0)
            {
                Touch(TouchPhase.Moved, button.Transform, slide);
            }
            Touch(TouchPhase.Ended, button.Transform, slide);
            Assert.Equal(atEnd, Heard);
        }
    }

    [Fact]
    public void One_that_hides_itself_hears_the_next_press_too()
    {
        var button = PutControl<ZUIButton>();
        Listen(button);
        button.Released += _ => button.SceneObject.SetActive(false);
        foreach (var slide in new[] { 0, 20 })
        {
            button.SceneObject.SetActive(true);
            Touch(TouchPhase.Began, button.Transform);
            Touch(TouchPhase.Moved, button.Transform, slide);
            Touch(TouchPhase.Ended, button.Transform, slide);
            Assert.Equal("pressed released", Heard);
        }
    }

    [Fact]
    public void A_mouse_that_rests_on_a_button_can_press_it_again_and_again()
    {
        var button = PutControl<ZUIButton>();
        Listen(button);
        Input.MoveMouse(button.Transform.Position);
        for (var i = 0; i < 3; i++)
        {
            Input.SetMouseButton(true);
            Frames(1);
            Input.SetMouseButton(false);
            Frames(1);
            Assert.Equal("pressed released", Heard);
        }
    }

    [Fact]
    public void A_mouse_that_passes_by_frees_the_keys_unless_somebody_writes()
    {
        var button = PutControl<ZUIButton>();
        var line = PutControl<InputField>("Line", 300);
        foreach (Selectable chosen in new Selectable[] { button, line })
        {
            chosen.Select();
            Input.MoveMouse(button.Transform.Position);
            Frames(1);
            Input.MoveMouse(new Vector2(1, 1));
            Frames(1);
            Assert.Equal(chosen == line, KitEvents.Selected == chosen.SceneObject);
        }
    }

    [Fact]
    public void A_plain_event_system_and_the_keyboard_release_too()
    {
        var button = PutControl<ZUIButton>();
        Listen(button);
        button.Select();
        Press(Key.Enter);
        Assert.Equal("released", Heard);

        KitEvents.ComponentEnabled = false;
        Events.ComponentEnabled = true;
        Tap(button.Transform);
        Assert.Equal("pressed released", Heard);
    }

    [Fact]
    public void One_that_is_switched_off_says_nothing()
    {
        var button = PutControl<ZUIButton>();
        Listen(button);
        button.Interactable = false;
        Tap(button.Transform);
        button.Interactable = true;
        button.SceneObject.AddComponent<CanvasGroup>().IsInteractable = false;
        Tap(button.Transform);
        Assert.Equal("", Heard);
    }

    [Fact]
    public void Background_and_label_take_the_colours_of_the_state()
    {
        var button = PutControl<ZUIButton>();
        var picture = button.GetComponent<Image>();
        var label = Put<ZUIText>("Label", button.Transform, 100, 50);
        Fill(button, "_text", label);
        button.TargetGraphic = picture;
        button.DefaultStyleMask = ZUIStyleMask.Background;
        button.BackgroundColors = ColorBlock.Default with { FadeDuration = 0, NormalColor = Color.Blue, PressedColor = Color.Red };
        button.ForegroundColors = ColorBlock.Default with { NormalColor = Color.Yellow, PressedColor = Color.Green };
        Assert.Equal((Color.Blue, Color.Yellow), (picture.Tint, label.Tint));

        Touch(TouchPhase.Began, button.Transform);
        Assert.Equal((Color.Red, Color.Green), (picture.Tint, label.Tint));
        Touch(TouchPhase.Ended, button.Transform);
        Assert.Equal((Color.Blue, Color.Yellow), (picture.Tint, label.Tint));

        // Its platform was asked once and for all.
        button.PlatformSpecificStyleMasks.Add(PlatformUtility.GetTargetPlatform(), ZUIStyleMask.Text);
        Assert.Equal(ZUIStyleMask.Background, button.ActiveStyleMask);
    }

    [Fact]
    public void The_button_over_advertisements_wants_a_real_press()
    {
        var button = PutControl<ZUIButtonAds>();
        Listen(button);
        var made = new PointerEvent { Position = button.Transform.Position };
        button.OnPointerEntered(made);
        button.OnPointerDown(made);
        button.OnPointerUp(made);
        button.OnPointerClicked(made);
        Assert.Equal("", Heard);

        Tap(button.Transform);
        Assert.Equal("pressed released", Heard);
    }
}
