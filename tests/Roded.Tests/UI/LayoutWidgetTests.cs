using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Layout;
using Roded.UI;
using Roded.UI.Utilities;

namespace Roded.Tests.UI;

public class LayoutWidgetTests : KitTest
{
    [Fact]
    public void A_section_opens_as_high_as_its_content()
    {
        var toggle = PutControl<ZUIToggleButton>("Heading", -300);
        var thing = new SceneObject("Insides", Canvas.Transform, active: false);
        thing.AddComponent<CanvasElementEvents>();
        var insides = thing.AddComponent<ZUIExpandableLayoutElement>();
        insides.PreferredHeight = 0;
        var content = Put<LayoutElement>("Content", insides.Transform, 100, 100);
        content.PreferredHeight = 420;
        Fill(insides, "_matchContentHeight", true);
        Fill(insides, "_toggleObjects", new System.Collections.Generic.List<SceneObject> { content.SceneObject });
        insides.OpenStarted += () => HeardOnes.Add("starts");
        insides.Opened += () => HeardOnes.Add("opened");
        insides.Closed += () => HeardOnes.Add("closed");
        thing.SetActive(true);
        var section = new SceneObject("Section", Canvas.Transform, active: false);
        Fill(section.AddComponent<ZUIExpandableSection>(), "_expandable", insides);
        Fill(section.GetComponent<ZUIExpandableSection>(), "_toggle", toggle);
        section.SetActive(true);

        // Each layout of a closed one closes it again.
        Frames(2);
        Assert.Equal((false, "closed"), (content.SceneObject.ActiveSelf, Heard));

        Tap(toggle.Transform);
        Frames(5);
        Assert.InRange(insides.PreferredHeight, 1, 419);
        Assert.True(content.SceneObject.ActiveSelf);
        Frames(15);
        Assert.Equal((420, true, "starts opened"), (insides.PreferredHeight, insides.IsOpen, Heard));

        content.PreferredHeight = 300;
        insides.UpdateConstraints();
        Assert.Equal(300, insides.PreferredHeight);

        toggle.Select();
        toggle.OnSubmitted();
        Frames(20);
        Assert.Equal((0, true, "closed"), (insides.PreferredHeight, insides.IsClosed, Heard));
        Assert.False(content.SceneObject.ActiveSelf);
        Assert.Equal(toggle.SceneObject, KitEvents.Selected);
    }

    [Theory]
    // How far the button's lower edge lies below the screen.
    [InlineData(50, false)]
    [InlineData(150, true)]
    public void A_list_scrolls_to_the_chosen_button_only_when_it_is_far_out(float below, bool scrolls)
    {
        var thing = new SceneObject("List", Canvas.Transform, active: false);
        ((RectTransform)thing.Transform).SizeDelta = new Vector2(400, 720);
        var list = thing.AddComponent<ZUIScrollRect>();
        var content = (RectTransform)new SceneObject("Content", thing.Transform).Transform;
        content.Pivot = new Vector2(0.5f, 1);
        content.SizeDelta = new Vector2(400, 2000);
        content.AnchoredPosition = new Vector2(0, 360);
        list.Content = content;
        var button = Put<ZUIImage>("Button", Canvas.Transform, 200, 100, 0, -360 - below + 50).SceneObject.AddComponent<ZUIButton>();
        button.Transform.SetParent(content);
        thing.AddComponent<ZUIAutoScroller>();
        thing.SetActive(true);
        Frames(1);
        Assert.Equal(1, list.VerticalPosition, 3);

        button.Select();
        Frames(40);
        Assert.Equal(scrolls, list.VerticalPosition < 0.99f);
        Assert.Equal(scrolls, ZUIAutoScroller.IsVisible(Canvas, button.RectTransform, 0));
    }

    [Fact]
    public void Keys_find_their_way_in_a_small_list_under_a_mouse_that_lies_still()
    {
        var thing = new SceneObject("List", Canvas.Transform, active: false);
        ((RectTransform)thing.Transform).SizeDelta = new Vector2(400, 200);
        var list = thing.AddComponent<ZUIScrollRect>();
        list.Content = (RectTransform)new SceneObject("Content", thing.Transform).Transform;
        (list.Content.Pivot, list.Content.SizeDelta) = (new Vector2(0.5f, 1), new Vector2(400, 600));
        ZUIButton Add(float y)
        {
            var button = Put<ZUIImage>("Button", Canvas.Transform, 200, 90, 0, y).SceneObject.AddComponent<ZUIButton>();
            button.Transform.SetParent(list.Content);
            return button;
        }
        list.Content.AnchoredPosition = new Vector2(0, 100);
        ZUIButton near = Add(50), far = Add(-250), last = Add(-455);
        Fill(thing.AddComponent<ZUIAutoScroller>(), "_edgePadding", 0f);
        thing.SetActive(true);
        Frames(1);

        Input.MoveMouse(near.Transform.Position);
        Frames(1);
        Assert.Equal(1, list.VerticalPosition, 3);
        far.Select();
        Frames(40);
        Assert.InRange(list.VerticalPosition, 0.5f, 0.6f);
        Assert.Equal(far.SceneObject, KitEvents.Selected);

        last.Select();
        Frames(40);
        Assert.Equal(0, list.VerticalPosition, 3);
    }

    [Fact]
    public void A_slider_tells_of_its_drags_and_values_and_keeps_its_pictures()
    {
        var slider = PutControl<ZUISlider>();
        slider.DragStarted += _ => HeardOnes.Add("drag");
        slider.DragEnded += _ => HeardOnes.Add("end");
        slider.ValueUpdated += value => HeardOnes.Add($"{value:0.0}");
        Touch(TouchPhase.Began, slider.Transform, -100);
        Touch(TouchPhase.Moved, slider.Transform);
        Touch(TouchPhase.Ended, slider.Transform);
        Assert.Equal("drag 0.5 end", Heard);

        var filling = Put<ZUIImage>("Filling", slider.Transform, 10, 10);
        filling.SetTexture(new Texture(4, 2));
        Assert.Equal(new Rect(0, 0, 4, 2), filling.Sprite.Area);
        var sprite = filling.Sprite;
        Fill(slider, "_fill", filling);
        slider.SetFillImage(null);
        Assert.Same(sprite, filling.Sprite);
    }

    [Fact]
    public void Two_columns_share_the_width_until_one_is_empty()
    {
        var thing = new SceneObject("Row", Canvas.Transform, active: false);
        var row = (RectTransform)thing.Transform;
        row.SizeDelta = new Vector2(420, 100);
        var group = thing.AddComponent<SplitLayoutGroup>();
        (group.Spacing, group.SetsWidths, group.SetsHeights) = (20, false, false);
        RectTransform left = Put<Image>("Left", row, 10, 10).RectTransform, right = Put<Image>("Right", row, 10, 10).RectTransform;
        Fill(group, "_parentRectTransform", row);
        Fill(group, "_leftTransform", left);
        Fill(group, "_rightTransform", right);
        Fill(group, "_leftChildren", new System.Collections.Generic.List<RectTransform> { left });
        Fill(group, "_rightChildren", new System.Collections.Generic.List<RectTransform> { right });
        Fill(group, "_defaultInverseRatio", 0.5f);
        thing.SetActive(true);
        Frames(1);
        Assert.Equal((new Vector2(300, 150), new Vector2(100, 150)), (left.Size, right.Size));

        left.SceneObject.SetActive(false);
        Frames(1);
        Assert.Equal((0, 420), (left.Size.X, right.Size.X));
    }

    [Theory]
    [InlineData(true, true, false, false)]
    [InlineData(false, true, true, false)]
    [InlineData(true, false, false, true)]
    [InlineData(false, false, true, true)]
    public void A_finished_layout_is_left_alone(bool includeSelf, bool includeChildren, bool selfGoesOn, bool childGoesOn)
    {
        var thing = new SceneObject("Rows", Canvas.Transform, active: false);
        var rows = thing.AddComponent<VerticalLayoutGroup>();
        var row = Put<Image>("Row", thing.Transform, 10, 10).SceneObject.AddComponent<HorizontalLayoutGroup>();
        var finalizer = thing.AddComponent<LayoutFinalizer>();
        Fill(finalizer, "_includeSelf", includeSelf);
        Fill(finalizer, "_includeChildren", includeChildren);
        thing.SetActive(true);
        Frames(1);
        Assert.Equal((selfGoesOn, childGoesOn), (rows.ComponentEnabled, row.ComponentEnabled));
    }
}
