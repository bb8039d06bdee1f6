using System.Linq;
using Engine.Device;
using Engine.Numbers;

namespace Engine.Tests.Device;

public class InputTests : EngineTest
{
    [Fact]
    public void A_tap_quicker_than_a_frame_begins_in_one_frame_and_ends_in_the_next()
    {
        Click(100, 50);
        Click(100, 50);

        Assert.Equal("0 Began", Frame());
        Assert.Equal("0 Ended", Frame());
        Assert.Equal("0 Began", Frame());
        Assert.Equal("0 Ended", Frame());
        Assert.Equal("", Frame());
    }

    [Fact]
    public void The_mouse_is_a_finger_while_its_button_is_down()
    {
        Input.MoveMouse(new Vector2(10, 10));
        Assert.Equal("", Frame());
        Input.SetMouseButton(true);
        Assert.Equal("0 Began", Frame());
        Assert.Equal("0 Stationary", Frame());
        Input.MoveMouse(new Vector2(20, 10));
        Input.MoveMouse(new Vector2(30, 15));
        Assert.Equal("0 Moved", Frame());
        Assert.Equal(new Vector2(20, 5), Input.Touches[0].Delta);
        Assert.Equal(1 / 60f, Input.Touches[0].DeltaTime, 4);
        Input.MoveMouse(new Vector2(31, 15));
        Input.SetMouseButton(false);
        Assert.Equal("0 Ended", Frame());
        Assert.Equal(new Vector2(31, 15), Input.Touches[0].Position);
        Assert.Equal("", Frame());
    }

    [Fact]
    public void With_Control_held_the_mouse_is_two_fingers_on_either_side_of_the_middle()
    {
        Input.MoveMouse(new Vector2(600, 300));
        Input.SetMouseButton(true);
        Frame();
        Input.SetKey(Key.Control, true);
        Assert.Equal("0 Stationary, 1 Began", Frame());
        Assert.Equal(new Vector2(680, 420), Input.Touches[1].Position);
        Input.MoveMouse(new Vector2(500, 300));
        Assert.Equal("0 Moved, 1 Moved", Frame());
        Assert.Equal(new Vector2(100, 0), Input.Touches[1].Delta);
        Input.SetKey(Key.Control, false);
        Assert.Equal("0 Stationary, 1 Ended", Frame());
        Input.SetMouseButton(false);
        Assert.Equal("0 Ended", Frame());
    }

    [Fact]
    public void Fingers_have_the_lowest_free_number()
    {
        Put(70, TouchPhase.Began);
        Put(71, TouchPhase.Began);
        Assert.Equal("0 Began, 1 Began", Frame());
        Put(70, TouchPhase.Canceled);
        Assert.Equal("0 Canceled, 1 Stationary", Frame());
        Put(72, TouchPhase.Began);
        Assert.Equal("1 Stationary, 0 Began", Frame());
    }

    [Fact]
    public void A_finger_whose_end_got_lost_is_cancelled_before_it_begins_anew()
    {
        Put(70, TouchPhase.Began);
        Frame();
        Put(70, TouchPhase.Began);
        Assert.Equal("0 Canceled", Frame());
        Assert.Equal("0 Began", Frame());
        Put(70, TouchPhase.Ended);
        Put(70, TouchPhase.Ended);
        Assert.Equal("0 Ended", Frame());
        Assert.Equal("", Frame());
    }

    [Fact]
    public void A_key_pressed_and_let_go_within_a_frame_is_down_for_one()
    {
        Input.SetKey(Key.Escape, true);
        Input.SetKey(Key.Escape, false);
        Input.Type("é");
        Input.TurnWheel(1);
        Input.TurnWheel(0.5f);
        Frame();
        Assert.True(Input.WasPressed(Key.Escape) && Input.IsDown(Key.Escape) && !Input.WasReleased(Key.Escape));
        Assert.Equal(("é", 1.5f), (Input.TypedText, Input.Wheel));
        Frame();
        Assert.True(Input.WasReleased(Key.Escape) && !Input.IsDown(Key.Escape) && !Input.WasPressed(Key.Escape));
        Assert.Equal(("", 0), (Input.TypedText, Input.Wheel));
    }

    private static string Frame()
    {
        Frames(1);
        return string.Join(", ", Input.Touches.Select(touch => $"{touch.Finger} {touch.Phase}"));
    }

    private static void Click(float x, float y)
    {
        Input.MoveMouse(new Vector2(x, y));
        Input.SetMouseButton(true);
        Input.SetMouseButton(false);
    }

    private static void Put(long source, TouchPhase phase) => Input.AddFinger(source, phase, new Vector2(5, 5));
}
