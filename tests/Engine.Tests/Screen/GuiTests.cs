using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Screen.Controls;
using Engine.Screen.Pages;

namespace Engine.Tests.Screen;

public class GuiTests : ScreenTest
{
    [Fact]
    public void A_button_is_pressed_by_a_finger_that_ends_on_it()
    {
        var page = Make<Page>();
        Frames(3);
        // The window begins 100 from the left and top; its button is on the first line.
        Drag(new Vector2(150, 720 - 120), new Vector2(170, 720 - 120));
        Assert.Equal(1, page.Clicks);
        Drag(new Vector2(150, 720 - 120), new Vector2(150, 720 - 350));
        Assert.Equal(1, page.Clicks);
    }

    [Fact]
    public void A_list_keeps_to_its_end_until_somebody_scrolls()
    {
        var page = Make<Page>();
        Frames(3);
        var before = page.Scroll;
        Input.MoveMouse(new Vector2(300, 720 - 300));
        Input.TurnWheel(1);
        Frames(2);
        Assert.Equal((float.PositiveInfinity, true), (before.Y, page.Scroll.Y is > 100 and < 2000));

        page.SceneObject.SetActive(false);
        Frames(1);
        Assert.DoesNotContain(Picture.FlatSources, static source => source.Order > 1000);
    }

    [Fact]
    public void A_finger_on_a_page_belongs_to_nothing_behind_it()
    {
        var page = Make<Page>();
        Frames(1);
        Assert.Equal((true, false), (EventSystem.HasControlAt(new Vector2(150, 720 - 120)), EventSystem.HasControlAt(new Vector2(50, 720 - 120))));
        page.SceneObject.SetActive(false);
        Frames(1);
        Assert.False(EventSystem.HasControlAt(new Vector2(150, 720 - 120)));
    }

    private static void Drag(Vector2 from, Vector2 to)
    {
        Input.AddFinger(7, TouchPhase.Began, from);
        Frames(1);
        Input.AddFinger(7, TouchPhase.Moved, to);
        Frames(2);
        Input.AddFinger(7, TouchPhase.Ended, to);
        Frames(2);
    }

    private sealed class Page : DeveloperPage
    {
        public Vector2 Scroll { get; private set; } = new(0, float.PositiveInfinity);

        public int Clicks { get; private set; }

        protected internal override void OnGui() => Gui.Window(3, new Rect(100, 100, 400, 300), "", Draw);

        private void Draw(int id)
        {
            Clicks += Gui.Button("Click") ? 1 : 0;
            Scroll = Gui.BeginScroll(Scroll);
            for (var i = 0; i < 50; i++)
            {
                Gui.Label($"{i}");
            }
            Gui.EndScroll();
        }
    }
}
