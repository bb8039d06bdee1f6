using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Components;
using Roded.UI.Scrollers;

namespace Roded.Tests.UI.Space;

public class ScrollListTests : ListTest
{
    [Theory]
    [InlineData(false, false, "5 6 7 8 9 10 11 12")]
    [InlineData(false, true, "5 6 7 8 9 10 11 0")]
    [InlineData(true, true, "5 6 7 8 9 10 11 0")]
    public void Few_containers_show_a_long_list_in_its_order(bool isVertical, bool isLoopable, string expected)
    {
        var list = MakeList<ScrollItemController>(isLoopable ? 12 : 40, list => (list.IsVertical, list.IsLoopable) = (isVertical, isLoopable));
        Assert.Equal("0 1 2 3 4 5 6 7", Shown(list));
        // Faster than an entry a frame.
        for (var i = 0; i < 2; i++)
        {
            Drag(isVertical ? new Vector2(0, -200) : new Vector2(200, 0), isVertical ? new Vector2(0, 150) : new Vector2(-150, 0), steps: 2);
        }
        Assert.Equal(expected, Shown(list));
        Assert.Equal(Containers, list.ItemContainers.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_list_ends_with_its_first_and_its_last_entry_at_its_edge(bool isVertical)
    {
        var list = MakeList<ScrollItemController>(10, list => list.IsVertical = isVertical);
        var on = isVertical ? new Vector2(0, 250) : new Vector2(-250, 0);
        Drag(-on, on);
        Drag(-on, on);
        Drag(-on, on);
        Assert.Equal(isVertical ? -230 : 230, PlaceOf(list, 9), 0.01f);
        // Beyond its end the finger pushes nothing, but back it does at once.
        Drag(-on, on, lifts: false);
        Finger(TouchPhase.Moved, on.X * 0.8f, on.Y * 0.8f);
        Assert.Equal(isVertical ? -280 : 280, PlaceOf(list, 9), 0.01f);
        Finger(TouchPhase.Ended, on.X * 0.8f, on.Y * 0.8f);
        list.ScrollTo(5000, 0, true, false);
        Frames(60);
        Assert.Equal(isVertical ? 230 : -230, PlaceOf(list, 0), 0.01f);
        Assert.False(list.IsScrolling);
    }

    [Theory]
    [InlineData(9, 0, false)]
    [InlineData(30, 10, true)]
    [InlineData(30, 25, false)]
    [InlineData(0, 50, false)]
    [InlineData(100, 0, true)]
    public void Only_a_finger_along_the_list_pushes_it(float along, float across, bool moves)
    {
        var list = MakeList<ScrollItemController>(20);
        var before = PlaceOf(list, 0);
        Drag(Vector2.Zero, new Vector2(-along, across), steps: 1, lifts: false);
        Assert.Equal(moves ? before - along : before, PlaceOf(list, 0), 0.01f);
    }

    [Fact]
    public void A_list_without_end_can_show_all_it_has_once_and_comes_back()
    {
        var list = MakeList<ScrollItemController>(12, list => (list.IsLoopable, list.ScrollBehaviourType, list.Decceleration) = (true, ScrollItemBehaviour.Momentum, 5000));
        var start = PlaceOf(list, 3);
        list.Scroll360Momentum();
        var seen = new HashSet<int>();
        for (var i = 0; i < 300 && list.IsScrolling; i++)
        {
            Frames(1);
            seen.UnionWith(list.ScrollItemReferenceIndex);
        }
        Assert.False(list.IsScrolling);
        Assert.Equal(12, seen.Count);
        // Less than an entry from where it was.
        Assert.Equal(start, PlaceOf(list, 3), 100f);
    }

    [Fact]
    public void A_flung_list_flies_on_and_a_tap_that_stops_it_counts_once_it_rests()
    {
        var list = MakeList<ScrollItemController>(200, list => (list.ScrollBehaviourType, list.Decceleration) = (ScrollItemBehaviour.Momentum, 5000));
        Finger(TouchPhase.Began, 200, 0);
        Finger(TouchPhase.Moved, 160, 0);
        Finger(TouchPhase.Moved, 120, 0);
        Finger(TouchPhase.Ended, 120, 0);
        // 40 pixels in a frame or two: at least 1200 a second.
        Assert.True(list.IsScrollingMomentum);
        var before = PlaceOf(list, 3);
        Frames(5);
        Assert.True(PlaceOf(list, 3) < before - 60);
        Frames(40);
        Assert.False(list.IsScrolling);
        Assert.Equal("end", Told.Heard);
        TapAt(PlaceOf(list, 4), 0);
        Assert.Equal("tap4", Told.Heard);
    }

    // Ten entries in a ring: from one to another, which way is shorter; forwards is to the left.
    [Theory]
    [InlineData(2, 7, -1)]
    [InlineData(2, 8, 1)]
    [InlineData(8, 2, -1)]
    [InlineData(7, 3, 1)]
    public void A_ring_takes_the_shorter_way(int from, int to, int expected)
    {
        var list = MakeList<ScrollItemController>(10, static list => (list.IsLoopable, list.FirstItemAtBegin) = (true, false));
        list.SnapToItem(from);
        Assert.Equal(from, list.GetSelectedComponentIndex());
        list.ScrollTo(1200, to, scrollToClosest: true, ignoreCurrentIndex: false);
        Assert.Equal(expected, list.CurrentScrollBehaviour.ScrollDirection);
        Frames(60);
        Assert.Equal(to, list.GetSelectedComponentIndex());
        Assert.Equal("start end", Told.Heard);
    }

    [Fact]
    public void A_list_that_snaps_rests_with_an_entry_in_its_middle()
    {
        var list = MakeList<ScrollItemController>(20, static list => list.SnapItems = true);
        Drag(new Vector2(100, 0), new Vector2(-70, 0));
        Assert.Equal(0, PlaceOf(list, list.GetSelectedComponentIndex()), 0.01f);
        Assert.Equal("snap3 end", Told.Heard);
    }

    [Theory]
    // A fling either way, a slow push too short and one long enough; from the first entry, the last one and between.
    [InlineData(0, 60, 1, 0)]
    [InlineData(0, -60, 1, 1)]
    [InlineData(4, -20, 8, 4)]
    [InlineData(4, -75, 20, 5)]
    [InlineData(4, 75, 20, 3)]
    [InlineData(9, -75, 20, 9)]
    [InlineData(9, 60, 1, 8)]
    public void One_push_moves_on_by_one_entry(int from, float push, int steps, int expected)
    {
        var list = MakeList<ScrollItemController>(10, static list => (list.ScrollBehaviourType, list.AreLimitItemsCentered, list.FirstItemAtBegin, list.SnapItems) = (ScrollItemBehaviour.Oneslide, true, false, true));
        list.ScrollTo(3000, from, true, false);
        Frames(60);
        Assert.Equal(from, list.GetSelectedComponentIndex());
        Drag(Vector2.Zero, new Vector2(push, 0), steps);
        Frames(60);
        Assert.Equal(expected, list.GetSelectedComponentIndex());
        Assert.Equal(0, PlaceOf(list, expected), 0.01f);
    }

    [Theory]
    [InlineData(25, 20, false, "17 18 19 20 21 22 23 24")]
    [InlineData(12, 8, true, "8 9 10 11 0 1 2 3")]
    [InlineData(4, 2, false, "0 1 2 3")]
    public void A_list_can_begin_anywhere(int entries, int start, bool isLoopable, string expected)
    {
        var list = MakeList<ScrollItemController>(entries, list => (list.IsLoopable, list.EvenlySpaceNonScrollable) = (isLoopable, false));
        list.SnapToItem("Entry" + start);
        Assert.Equal(expected, Shown(list));
    }

    [Fact]
    public void Few_entries_spread_evenly_and_let_fingers_through()
    {
        var list = MakeList<ScrollItemController>(3);
        Assert.Equal([-175f, 0f, 175f], Enumerable.Range(0, 3).Select(i => PlaceOf(list, i)));
        Drag(new Vector2(50, 0), new Vector2(-150, 0));
        Assert.Equal(0, PlaceOf(list, 1), 0.01f);
    }

    [Fact]
    public void When_the_window_becomes_narrower_what_no_longer_fits_can_be_pulled_in()
    {
        var list = MakeList<ScrollItemController>(4);
        list.EndClippingPoint.Position = new Vector3(0, 0);
        Frames(1);
        Assert.Equal(-230, PlaceOf(list, 0), 0.01f);
        Drag(new Vector2(0, 0), new Vector2(-250, 0));
        Assert.Equal(-70, PlaceOf(list, 3), 0.01f);
        // With more room than before they spread over all of it.
        list.EndClippingPoint.Position = new Vector3(600, 0);
        Frames(1);
        Assert.Equal([-150f, 50f, 250f, 450f], Enumerable.Range(0, 4).Select(i => PlaceOf(list, i)));
    }

    [Theory]
    [InlineData(0, "button tap2")]
    [InlineData(-40, "end")]
    public void Buttons_in_entries_work_until_the_finger_pushes_the_list(float push, string expected)
    {
        var list = MakeList<ScrollItemController>(20, static list => list.DetectButtonsInItemContainer = true, static (entry, _) =>
        {
            var button = new SceneObject("Button", entry.ToBeDisplayed.Transform);
            button.AddComponent<BoxCollider>().Size = new Vector3(80, 80, 1);
            button.AddComponent<UIButton>();
        });
        Drag(new Vector2(PlaceOf(list, 2), 0), new Vector2(PlaceOf(list, 2) + push, 0), steps: 4);
        Assert.Equal(expected, Told.Heard);
    }

    [Fact]
    public void The_entries_of_a_list_can_change_and_one_of_them_is_marked()
    {
        var data = new SceneObject("Data", active: false).AddComponent<ScrollData>();
        foreach (var name in new[] { "b", "a", "c" })
        {
            var entry = new SceneObject(name, data.Transform).AddComponent<ScrollDataItem>();
            (entry.ItemID, entry.ToBeDisplayed) = (name, new SceneObject("Shown", entry.Transform));
        }
        data.SceneObject.SetActive(true);
        string Order() => string.Concat(data.ComponentList.Select(static entry => entry.ItemID));
        Assert.Equal("abc", Order());
        Assert.All(data.ComponentList, static entry => Assert.False(entry.ToBeDisplayed.ActiveSelf));
        var c = data.GetScrollDataItemItemByItemID("c");
        data.InsertAfter(c, null);
        Assert.Equal("cab", Order());
        data.InsertBefore(c, data.ComponentList[2]);
        Assert.Equal("ab", Order());
        data.InsertBefore(c, data.ComponentList[1]);
        Assert.Equal("acb", Order());
        data.SetComponentVisible(c, true);
        data.HighlightItem("c");
        Assert.True(c.ItemIsHighlighted);
        data.HighlightItem("a");
        Assert.False(c.ItemIsHighlighted);
        data.SetComponentVisible(data.ComponentList[0], true);
        Assert.True(data.ComponentList[0].ItemIsHighlighted);
    }
}
