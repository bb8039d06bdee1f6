using System;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;
using Roded.UI;
using Roded.UI.Utilities;

namespace Roded.Tests.UI;

public sealed class ScreenUtilityTests : KitTest
{
    [Fact]
    public void A_grid_fills_the_width_with_square_cells()
    {
        Write("Grid.template.json", """
            {
                "rect": { "SizeDelta": [1000, 500] },
                "components": [
                    { "type": "GridLayoutGroup", "CellSize": [200, 200], "Spacing": [20, 20], "Constraint": "FixedColumnCount", "ConstraintCount": 4 },
                    { "type": "GridLayoutGroupScaler", "_parentRectTransform": "." }
                ]
            }
            """);
        var thing = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Grid"), Canvas.Transform);
        ((RectTransform)thing.Transform).SizeDelta = new Vector2(1000, 600);
        Frames(1);
        var grid = thing.GetComponent<GridLayoutGroup>();
        Assert.Equal((new Vector2(210, 210), new Vector2(21, 21)), (grid.CellSize, grid.Spacing));
        thing.GetComponent<GridLayoutGroupScaler>().ComponentEnabled = false;
        Assert.Equal(new Vector2(200, 200), grid.CellSize);
    }

    [Fact]
    public void Graphics_take_touches_until_they_are_gone()
    {
        Write("Fading.template.json", """{ "rect": {}, "components": ["Image", { "type": "GraphicFader", "_targetGraphics": ["."] }] }""");
        var thing = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Fading"), Canvas.Transform);
        var (fader, image) = (thing.GetComponent<GraphicFader>(), thing.GetComponent<Image>());
        fader.FadeOut();
        Frames(6);
        Assert.InRange(fader.GetAlpha(), 0.1f, 0.9f);
        Assert.True(image.IsTouchTarget);
        fader.FadeIn();
        var half = fader.GetAlpha();
        Frames(1);
        Assert.True(fader.GetAlpha() >= half);
        fader.FadeOut();
        Frames(20);
        Assert.Equal((0f, false), (fader.GetAlpha(), image.IsTouchTarget));
    }

    [Fact]
    public void Text_and_pictures_stand_line_by_line()
    {
        Write("Help/Step.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"4\" height=\"4\"><rect width=\"4\" height=\"4\"/></svg>");
        Write("Page.template.json", """
            {
                "rect": {}, "components": [{ "type": "ZUITextContent", "_imagePool": "Pools", "_textPool": "Pools" }, "VerticalLayoutGroup"],
                "children": [{ "name": "Pools", "rect": {}, "components": ["ZUIImagePool", "ZUITextPool"] }]
            }
            """);
        var page = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Page"), Canvas.Transform).GetComponent<ZUITextContent>();
        var layouts = 0;
        page.LayoutCompleted += () => layouts++;
        for (var time = 0; time < 3; time++)
        {
            page.Value = "One\n\nSee <IMG SRC='Help/Step.png\" /> here\n<img src='Gone.png'/>\nTwo";
            Frames(1);
            var lines = Enumerable.Range(1, page.Transform.ChildCount - 1).Select(page.Transform.GetChild).Select(static line => line.GetComponent<ZUIText>() is { } text ? text.Value : line.GetComponent<ZUIImage>().Sprite.Name);
            Assert.Equal(["One", "", "Step", "Two"], lines);
            Assert.True(layouts > 0);
            page.Value = "";
            Assert.Equal(1, page.Transform.ChildCount);
        }
    }

    [Fact]
    public void Elements_are_found_and_hidden_by_name()
    {
        using var service = new UIService();
        var (title, map, other) = (new Element("TITLE"), new Element("Map"), new Element("title"));
        foreach (var element in new[] { title, map, map, other })
        {
            service.Add(element);
        }
        Assert.Equal(title, service.Get("title"));
        service.HideAllExcept([title]);
        Assert.Equal((0, 1, 1), (title.Hides, map.Hides, other.Hides));
        var place = new Reservation("Corner");
        Assert.False(service.RefreshOccupiedSpace(place));
        service.Add(place);
        Assert.True(service.RefreshOccupiedSpace(new Reservation("CORNER")));
        Assert.Throws<ArgumentException>(() => service.Add(new Reservation("corner")));
        Assert.Single(service.GetScreenSpaceReservations());
    }

    private sealed class Reservation(string id) : IScreenSpaceReservation
    {
        public Rect Area => default;

        public string ID => id;
    }

    private sealed class Element(string id) : IUIElement
    {
        public event Action<IShowable> Shown;
        public event Action<IHideable> Hidden;

        public string ID => id;

        public int Hides { get; private set; }

        public void Show() => Shown?.Invoke(this);

        public void Hide()
        {
            Hides++;
            Hidden?.Invoke(this);
        }
    }
}
