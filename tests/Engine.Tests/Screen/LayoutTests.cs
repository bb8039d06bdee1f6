using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;
using Engine.Screen.Letters;

namespace Engine.Tests.Screen;

public class LayoutTests : ScreenTest
{
    [Theory]
    // How wide the group is, what its three children want (least, preferred, share of the rest), and where they stand.
    [InlineData(400, "0/50/-1 0/60/-1 0/70/-1", "Left", "10-60 65-125 130-200")]
    [InlineData(400, "0/50/-1 0/60/-1 0/70/-1", "Right", "200-250 255-315 320-390")]
    [InlineData(400, "0/50/-1 0/60/1 0/70/-1", "Left", "10-60 65-315 320-390")]
    [InlineData(400, "0/50/1 0/60/-1 0/70/3", "Left", "10-107.5 112.5-172.5 177.5-390")]
    [InlineData(120, "10/50/-1 20/60/-1 30/70/-1", "Left", "10-30 35-65 70-110")]
    [InlineData(60, "10/50/-1 20/60/-1 30/70/-1", "Left", "10-20 25-45 50-80")]
    public void Shares_out_the_room(float width, string wants, string alignment, string places)
    {
        var group = Put<HorizontalLayoutGroup>("Row", Canvas.Transform, width, 100);
        (group.Padding, group.Spacing, group.Alignment) = (new Vector4(10, 0, 10, 0), 5, System.Enum.Parse<TextAlignment>(alignment));
        foreach (var (min, preferred, flexible) in wants.Split(' ').Select(static want => want.Split('/').Select(float.Parse).ToArray()).Select(static w => (w[0], w[1], w[2])))
        {
            var child = Put<LayoutElement>("Child", group.Transform, 1, 1);
            (child.MinWidth, child.PreferredWidth, child.FlexibleWidth) = (min, preferred, flexible);
        }
        Frames(1);

        Assert.Equal(places, string.Join(' ', group.Transform.Children.Select(child => Span((RectTransform)child, group.RectTransform))));
    }

    [Fact]
    public void A_grid_fills_its_rows_and_says_how_high_it_is()
    {
        var grid = Put<GridLayoutGroup>("Grid", Canvas.Transform, 340, 10);
        (grid.CellSize, grid.Spacing) = (new Vector2(100, 50), new Vector2(10, 20));
        grid.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = FitMode.PreferredSize;
        var cells = Enumerable.Range(0, 4).Select(_ => Put<Image>("Cell", grid.Transform, 1, 1).RectTransform).ToArray();
        Frames(1);

        Assert.Equal(new Vector2(340, 120), grid.RectTransform.Size);
        Assert.Equal([new(50, -25), new(160, -25), new(270, -25), new(50, -95)], cells.Select(static cell => cell.AnchoredPosition));
    }

    [Fact]
    public void A_list_grows_with_its_texts_and_closes_up_when_one_is_hidden()
    {
        var list = Put<VerticalLayoutGroup>("List", Canvas.Transform, 300, 1);
        list.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = FitMode.PreferredSize;
        TextGraphic first = Put<TextGraphic>("First", list.Transform, 1, 1), second = Put<TextGraphic>("Second", list.Transform, 1, 1);
        (first.Text, second.Text) = ("Short", "Also short");
        Canvas.ForceLayout();
        var line = list.RectTransform.Size.Y / 2;

        first.Text = "So long that it needs more than one line of its own";
        Canvas.ForceLayout();
        Assert.True(first.Layout.Lines.Count > 1);
        Assert.Equal(line * (first.Layout.Lines.Count + 1), list.RectTransform.Size.Y, 2f);

        first.SceneObject.SetActive(false);
        Frames(1);
        Assert.Equal(line, list.RectTransform.Size.Y, 1f);
    }

    [Fact]
    public void Tells_about_new_sizes_and_lets_two_that_never_agree_have_only_a_few_turns()
    {
        var calm = Put<Follower>("Calm", Canvas.Transform, 100, 10);
        calm.Height = static width => width / 2;
        var restless = Put<Follower>("Restless", Canvas.Transform, 100, 10);
        restless.Height = width => restless.Heard + 1;
        Frames(1);
        Assert.Equal(new Vector2(100, 50), calm.RectTransform.Size);
        Assert.InRange(restless.Heard, 2, 20);

        var before = calm.Heard;
        Frames(3);
        Assert.Equal(before, calm.Heard);
        calm.RectTransform.Size = new Vector2(60, 50);
        Frames(1);
        Assert.Equal(30, calm.RectTransform.Size.Y);
    }

    [Fact]
    public void Whoever_asked_hears_once_of_each_step()
    {
        var listener = Put<Listener>("Listener", Canvas.Transform, 10, 10);
        CanvasUpdates.Register(listener);
        Frames(3);
        Assert.Equal("Layout, laid out, Graphics, drawn", listener.Heard);
    }

    private static string Span(RectTransform child, RectTransform group)
    {
        var left = child.LocalPosition.X + child.Rect.X - group.Rect.X;
        return System.FormattableString.Invariant($"{left:0.#}-{left + child.Size.X:0.#}");
    }

    private sealed class Follower : CanvasComponent
    {
        [NotAuthored]
        public System.Func<float, float> Height = static _ => 0;

        public int Heard { get; private set; }

        protected internal override void OnResized()
        {
            Heard++;
            RectTransform.Size = new Vector2(RectTransform.Size.X, Height(RectTransform.Size.X));
        }
    }

    private sealed class Listener : CanvasComponent, ICanvasElement
    {
        public string Heard { get; private set; } = "";

        public void OnRebuild(CanvasStage stage) => Heard += Heard.Length == 0 ? $"{stage}" : $", {stage}";

        public void OnLayoutCompleted() => Heard += ", laid out";

        public void OnGraphicsCompleted() => Heard += ", drawn";
    }
}
