/*
 * Examines a single path: its identity, the conversion between ratios and places, its directions,
 * and the objects tied to it. Nearly all tests start from `MakePath`, a straight line of 10 m
 * along X at z = 4, so expected values can be worked out by hand: a ratio times ten is the X.
 * Points are kept relative to the path's object, while questions about places are asked and
 * answered in world space.
 */
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using Roded.Gameplay.Tracks;

namespace ZARQ.Tests.Racing;

/// <summary>One edge of a network of tracks.</summary>
public sealed class TrackPathTests : GameTest
{
    // To the east, ten metres from its object, with a point every half metre.
    private static TrackPath MakePath(string id = "", params string[] connecting)
    {
        // The object stays inactive while it is filled, so the path wakes with its name and points
        // in place. It is updated last, after the move, so that what it calculates fits its final
        // position.
        var place = new SceneObject("Track", active: false);
        var path = place.AddComponent<TrackPath>();
        (path.ID, path.ConnectingPaths, path.CurveDefinition, path.PointDistance) = (id, [.. connecting], CurveDefinition.Distance, 0.5f);
        path.Points = [Vector3.Zero, new Vector3(3, 0, 0), new Vector3(7, 0, 0), new Vector3(10, 0, 0)];
        place.Transform.Position = new Vector3(0, 0, 4);
        place.SetActive(true);
        path.OnPathUpdated();
        return path;
    }

    [Fact]
    public void Two_paths_never_have_one_id()
    {
        // The second asks for a name already taken and the third for none; both are given one of
        // their own, while the first keeps "a".
        var (first, second, third) = (MakePath("a"), MakePath("a"), MakePath());
        Assert.Equal("a", first.ID);
        Assert.Equal(3, new[] { first.ID, second.ID, third.ID }.Distinct().Count());
        Assert.Equal(second, TrackController.Instance.GetTrackPath(second.ID));
        Destroy(second.SceneObject);
        // A destroyed path is looked up after a frame has passed, and its name must then be free
        // of it.
        Frames(1);
        Assert.Null(TrackController.Instance.GetTrackPath(second.ID));
    }

    /// <summary>
    /// Ratios outside 0 to 1 are held at the ends: -1 leads to X = 0 and 2 to X = 10, and the way
    /// back gives 0 and 1.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.25f, 2.5f)]
    [InlineData(2, 10)]
    public void A_ratio_leads_to_a_place_and_back(float ratio, float x)
    {
        var path = MakePath();
        var place = path.GetPointOnPath(ratio);
        Assert.True(Vector3.Distance(new Vector3(x, 0, 4), place) < 0.1f);
        // The place is moved 1 m aside, which must not change the ratio, since the nearest point
        // lies square to the line.
        Assert.Equal(x / 10, path.GetNearestPoint(place + new Vector3(0, 0, 1)), 0.01f);
        Assert.Equal(x / 10, path.GetNearestPointOnBezier(place), 0.015f);
        Assert.True(path.IsPointCloseToPath(place));
        // Two metres aside is too far by default, but near enough once 3 is allowed.
        Assert.False(path.IsPointCloseToPath(place + new Vector3(0, 0, 2)));
        Assert.True(path.IsPointCloseToPath(place + new Vector3(0, 0, 2), 3));
    }

    [Fact]
    public void It_leans_more_and_more_from_one_normal_to_the_next()
    {
        var path = MakePath();
        // Just the last normal changes, so the lean grows from 0 degrees at the start over 45 in
        // the middle to 90 at the end.
        path.Normals[^1].Normal = new Vector3(90, 0, 0);
        Assert.Equal(Vector3.Up, path.GetUp(0));
        Assert.Equal(45, Vector3.Angle(Vector3.Up, path.GetUp(0.5f)), 0.5f);
        Assert.Equal(90, Vector3.Angle(Vector3.Up, path.GetUp(1)), 0.5f);
        Assert.Equal(new Vector3(1, 0, 0), path.GetLocalForward(0));
        Assert.Equal(new Vector3(0, 0, -1), path.GetRight(0));
    }

    /// <summary>
    /// The look is slightly oblique and the place 0.2 m off the line, yet the answer is the pure
    /// direction of the path, forwards or backwards, whichever is closer to the look. At the ends
    /// the look goes inwards.
    /// </summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(5, -1)]
    [InlineData(0, 1)]
    [InlineData(10, -1)]
    public void Whoever_looks_along_it_is_led_that_way(float x, float looks)
        => Assert.Equal(new Vector3(looks, 0, 0), MakePath().GetForwardVectorOnPath(new Vector3(x, 0, 4.2f), new Vector3(looks, 0, 0.2f), 1));

    [Fact]
    public void All_that_can_be_reached_is_found_once_though_it_goes_round()
    {
        // The links form a ring, and "gone" names no path. The search has to stop at paths it has
        // met, skip the missing name and count its own start.
        var (a, b, c) = (MakePath("a", "b", "gone"), MakePath("b", "c", "a"), MakePath("c", "a"));
        Assert.Equal([a, b, c], a.GetAllReachableTrackPaths());
    }

    [Fact]
    public void Its_ends_come_to_their_anchors_and_it_leaves_them_against_their_look()
    {
        var anchor = Make<TrackAnchor>("Anchor");
        anchor.Transform.Position = new Vector3(0, 0, 2);
        var path = MakePath();
        path.StartAnchor = anchor;
        path.AssignAnchorsToPath();
        // The anchor at world z = 2 is -2 as seen from the path's object at z = 4. The second
        // point lies another metre towards -Z because the anchor looks to +Z.
        Assert.Equal((new Vector3(0, 0, -2), new Vector3(0, 0, -3)), (path.Points[0], path.Points[1]));
        Assert.Equal([path], anchor.Paths);
    }

    [Fact]
    public void Something_goes_along_it_looks_ahead_and_stays_at_its_end()
    {
        var mover = Make<BezierPathObject>("Mover");
        (mover.Path, mover.Velocity, mover.LookAtDistance) = (MakePath(), 4, 1);
        // Ten frames of 0.1 s at speed 4 lead to X = 4. Thirty more would make 16 m, so the mover
        // has to stop at the end, X = 10.
        Frames(10, 0.1f);
        Assert.Equal(4, mover.Transform.Position.X, 0.2f);
        Assert.True(mover.Transform.Forward.X > 0.99f);
        Frames(30, 0.1f);
        Assert.Equal(new Vector3(10, 0, 4), mover.Transform.Position);
    }

    [Fact]
    public void A_tool_shows_all_that_nobody_has_hidden()
    {
        var (shown, normal) = (new TrackPathEditorProperties(), new NormalData());
        // An unknown normal counts as visible even before `Initialize`. Afterwards an entry of
        // false hides something, and a missing entry, as for group 0, leaves it shown.
        Assert.True(shown.IsNormalVisible(normal));
        shown.Initialize();
        (shown.BezierControlGroupsVisiblity[1], shown.NormalsVisibility[normal]) = (false, false);
        Assert.Equal((true, false, false), (shown.IsBezierControlGroupVisible(0), shown.IsBezierControlGroupVisible(1), shown.IsNormalVisible(normal)));
    }
}
