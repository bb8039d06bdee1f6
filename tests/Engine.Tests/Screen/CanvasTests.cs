using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;

namespace Engine.Tests.Screen;

public class CanvasTests : ScreenTest
{
    [Theory]
    [InlineData(CanvasMode.Overlay, true)]
    [InlineData(CanvasMode.Camera, true)]
    [InlineData(CanvasMode.Camera, false)]
    public void Fills_the_view_and_is_768_units_high_on_every_screen(CanvasMode mode, bool isFlat)
    {
        var camera = Make<Camera>("Camera");
        (camera.IsOrthographic, camera.OrthographicSize) = (isFlat, 5);
        camera.Transform.SetPose(new Vector3(1, 2, 3), Quaternion.FromEuler(new Vector3(10, 70, 0)));
        (Canvas.Mode, Canvas.Camera) = (mode, camera);
        Canvas.SceneObject.AddComponent<CanvasScaler>();
        var corner = Put<Image>("Corner", Canvas.Transform, 100, 100);
        (corner.RectTransform.AnchorMin, corner.RectTransform.AnchorMax, corner.RectTransform.Pivot) = (Vector2.One, Vector2.One, Vector2.One);
        Frames(1);

        Assert.Equal(768, Canvas.RectTransform.Size.Y, 0.01f);
        Assert.Equal(768 * 1280 / 720f, Canvas.RectTransform.Size.X, 0.1f);
        // One unit is 0.9375 pixels here, so the picture reaches 94 pixels down and left from the corner.
        Assert.Same(corner.SceneObject, TouchFinder.Find(new Vector2(1280 - 92, 720 - 92)));
        Assert.Null(TouchFinder.Find(new Vector2(1280 - 96, 720 - 50)));
    }

    [Fact]
    public void Draws_together_what_looks_alike_unless_something_lies_between()
    {
        Texture red = new(4, 4), blue = new(4, 4);
        void Add(Texture texture, float x) => Put<Image>("Picture", Canvas.Transform, 50, 50, x).Sprite = new Sprite { Texture = texture, Area = new Rect(0, 0, 4, 4) };
        Add(red, 0);
        Add(blue, 100);
        Add(red, 200);
        Add(blue, 210);
        Add(red, 110);
        Frames(1);

        Assert.Equal([(red, 8), (blue, 8), (red, 4)], Batches(Canvas).Select(static batch => (batch.Texture!, batch.Vertices.Count)));
    }

    [Fact]
    public void A_mask_cuts_and_a_group_fades_what_is_below_it()
    {
        var mask = Put<Mask>("Window", Canvas.Transform, 100, 100);
        var group = mask.SceneObject.AddComponent<CanvasGroup>();
        group.Alpha = 0.5f;
        Put<Image>("Picture", mask.Transform, 80, 40, x: 50);
        Put<Image>("Outside", mask.Transform, 80, 40, x: 200);
        Frames(1);
        var vertices = Batches(Canvas).SelectMany(static batch => batch.Vertices).ToArray();
        Assert.Equal((10, 50, -20, 20), (vertices.Min(X), vertices.Max(X), vertices.Min(Y), vertices.Max(Y)));
        Assert.All(vertices, static vertex => Assert.Equal(128, vertex.Color.A));

        mask.Transform.LocalScale = new Vector3(-1, 1, 1);
        Frames(1);
        vertices = Batches(Canvas).SelectMany(static batch => batch.Vertices).ToArray();
        Assert.Equal((-50, -10, -20, 20), (vertices.Min(X), vertices.Max(X), vertices.Min(Y), vertices.Max(Y)));

        mask.Radius = 50;
        Frames(1);
        vertices = Batches(Canvas).SelectMany(static batch => batch.Vertices).ToArray();
        Assert.All(vertices, static vertex => Assert.InRange(((Vector2)vertex.Position).Length, 0, 50.01f));

        group.Alpha = 0;
        Frames(1);
        Assert.Empty(Batches(Canvas));

        static float X(FlatVertex vertex) => MathF.Round(vertex.Position.X, 3);
        static float Y(FlatVertex vertex) => MathF.Round(vertex.Position.Y, 3);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 100)]
    public void A_mask_without_size_hides_everything(float width, float height)
    {
        var mask = Put<Mask>("Window", Canvas.Transform, width, height);
        Put<Image>("Picture", mask.Transform, 80, 40);
        Frames(1);
        Assert.All(Batches(Canvas).SelectMany(static batch => batch.Vertices), static vertex => Assert.Equal(0, vertex.Position.X, 0.001f));
    }

    [Fact]
    public void What_is_gone_is_not_drawn_any_more_and_a_canvas_on_another_only_once()
    {
        var inner = new SceneObject("Inner", onCanvas: true).AddComponent<Canvas>();
        var picture = Put<Image>("Picture", inner.Transform, 50, 50);
        Frames(1);
        Assert.Equal((0, 1), (Batches(Canvas).Count, Batches(inner).Count));

        inner.Transform.SetParent(Canvas.Transform);
        Frames(1);
        Assert.Equal((1, 0), (Batches(Canvas).Count, Batches(inner).Count));

        Destroy(picture.SceneObject);
        Frames(2);
        Assert.Empty(Batches(Canvas));

        inner.Transform.SetParent(null);
        Frames(1);
        Assert.Empty(Batches(inner));
    }

    private static IReadOnlyList<FlatBatch> Batches(IFlatSource source) => source.Batches;
}
