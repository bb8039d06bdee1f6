using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace Engine.Tests.Screen;

public class RectTransformTests : ScreenTest
{
    private readonly RectTransform _parent;

    // 400 x 200, with its middle at (640, 360).
    public RectTransformTests() => _parent = Put<Image>("Parent", Canvas.Transform, 400, 200).RectTransform;

    [Theory]
    // Anchors, pivot, position and size; then the left, bottom, right and top edges in the parent, from its bottom left.
    [InlineData("0.5 0.5 0.5 0.5", "0.5 0.5", "0 0", "100 50", "150 75 250 125")]
    [InlineData("0 0 0 0", "0 0", "10 20", "100 50", "10 20 110 70")]
    [InlineData("1 1 1 1", "1 1", "-10 -20", "100 50", "290 130 390 180")]
    [InlineData("0 0 1 1", "0.5 0.5", "0 0", "0 0", "0 0 400 200")]
    [InlineData("0 0 1 1", "0.5 0.5", "5 0", "-20 -10", "15 5 395 195")]
    [InlineData("0.25 0 0.75 0", "0.5 0", "0 7", "0 30", "100 7 300 37")]
    public void Stands_where_its_anchors_hold_it(string anchors, string pivot, string position, string size, string edges)
    {
        var place = Put<Image>("Child", _parent, 1, 1).RectTransform;
        float[] a = Numbers(anchors), e = Numbers(edges);
        (place.AnchorMin, place.AnchorMax) = (new Vector2(a[0], a[1]), new Vector2(a[2], a[3]));
        (place.Pivot, place.AnchoredPosition, place.SizeDelta) = (Vector(pivot), Vector(position), Vector(size));

        Assert.Equal(Rect.FromCorners(new Vector2(e[0], e[1]), new Vector2(e[2], e[3])), EdgesOf(place));

        // A larger parent moves its anchors, at once.
        _parent.Size *= 2;
        var grown = EdgesOf(place);
        Assert.Equal(400 * (a[2] - a[0]), grown.Width - (e[2] - e[0]), 0.01f);
        Assert.Equal(200 * (a[3] - a[1]), grown.Height - (e[3] - e[1]), 0.01f);
        Assert.Equal(Vector(position), place.AnchoredPosition);
    }

    [Fact]
    public void Keeps_its_new_distance_after_it_was_moved_in_the_world()
    {
        var place = Put<Image>("Child", _parent, 100, 50).RectTransform;
        (place.AnchorMin, place.AnchorMax) = (Vector2.One, Vector2.One);
        place.Position = new Vector3(700, 400);

        Assert.Equal(new Vector2(-140, -60), place.AnchoredPosition);
        _parent.Size += new Vector2(20, 10);
        Assert.Equal(new Vector3(710, 405), place.Position);
    }

    [Fact]
    public void Keeps_place_and_size_under_another_parent_or_its_distance_from_the_anchors()
    {
        var other = Put<Image>("Other", Canvas.Transform, 1000, 100, x: 50).RectTransform;
        var place = Put<Image>("Child", _parent, -40, 30).RectTransform;
        (place.AnchorMin, place.AnchorMax) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f));

        place.SetParent(other);
        Assert.Equal((new Vector3(640, 360), new Vector2(360, 30)), (place.Position, place.Size));

        place.SetParent(_parent, keepWorldPose: false);
        Assert.Equal((new Vector3(590, 360), new Vector2(-240, 30)), (place.Position, place.Size));
    }

    [Fact]
    public void Copies_stand_alike_in_another_parent()
    {
        var place = Put<Image>("Child", _parent, 100, 50, 7, 9).RectTransform;
        (place.AnchorMin, place.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        var copy = Instantiate(place, Canvas.Transform);

        Assert.Equal((new Vector2(7, 9), new Vector2(100, 50), new Vector3(7, 9)), (copy.AnchoredPosition, copy.Size, copy.Position));
    }

    private Rect EdgesOf(RectTransform place)
    {
        Vector2 min = _parent.ToLocal(place.ToWorld(place.Rect.Min)), max = _parent.ToLocal(place.ToWorld(place.Rect.Max));
        return Rect.FromCorners(min - _parent.Rect.Min, max - _parent.Rect.Min);
    }

    private static float[] Numbers(string text) => System.Array.ConvertAll(text.Split(' '), static word => float.Parse(word, System.Globalization.CultureInfo.InvariantCulture));

    private static Vector2 Vector(string text) => Numbers(text) is var v ? new Vector2(v[0], v[1]) : default;
}
