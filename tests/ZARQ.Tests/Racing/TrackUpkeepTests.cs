/*
 * Tests the helpers used when tracks are built or a position on them is sought: renewing links,
 * choosing the leftmost way, putting vehicles on their path, lowering a path to the ground, and
 * judging a place beside a road. Paths are laid straight between two points, so distances can be
 * read off the coordinates. The first test depends on the game's own snap distance and sets it
 * before any path is laid; the last uses a lane of a generated course instead of a bare path.
 */
using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Gameplay.Tracks;
using Roded.Types;
using ZARQ.Racing;
using ZARQ.Worlds;
using static ZARQ.Tests.Racing.Ways;

namespace ZARQ.Tests.Racing;

/// <summary>What those ask who build tracks, or find their way about on them.</summary>
public sealed class TrackUpkeepTests : GameTest
{
    /// <summary>
    /// The anchors are handed over by hand, start before end, since they tell the piece where its
    /// path can touch others.
    /// </summary>
    private static TrackPiece PieceOf(TrackPath path)
    {
        var piece = path.AddComponent<TrackPiece>();
        piece.AnchorPoints = [path.StartAnchor, path.EndAnchor];
        return piece;
    }

    [Fact]
    public void A_piece_forgets_the_ways_to_those_that_were_moved_or_are_gone()
    {
        // At the default snap distance of 1 a shift of 0.5 m would still count as touching; at
        // 0.01 it parts the two paths.
        ZARQTrackConfig.Initialize();
        var middle = Lay("middle", Vector3.Zero, new Vector3(0, 0, 10), "middle", "gone", "before", "after");
        var before = Lay("before", new Vector3(0, 0, -10), Vector3.Zero, "middle");
        var after = Lay("after", new Vector3(0, 0, 10), new Vector3(0, 0, 20), "middle");
        // The path is moved after it was linked, so the links on both sides are out of date.
        after.Transform.Position += new Vector3(0.5f, 0, 0);
        PieceOf(middle).RegenerateLinks();
        Assert.Equal(["before"], middle.ConnectingPaths);
        Assert.Equal(["middle"], before.ConnectingPaths);
        // The link is removed from the neighbour too, not just from the piece that was asked.
        // "before" still touches, so both of its links stay.
        Assert.Empty(after.ConnectingPaths);
    }

    [Fact]
    public void One_who_keeps_left_takes_the_leftmost_way_that_leads_further()
    {
        var from = Lay("from", new Vector3(0, 0, -10), Vector3.Zero, "right", "dead", "left");
        Lay("right", Vector3.Zero, new Vector3(5, 0, 10), "from", "beyond");
        // This way lies furthest to the left but links back to "from" alone. It must be passed
        // over for "left", which goes on to "beyond".
        Lay("dead", Vector3.Zero, new Vector3(-9, 0, 10), "from");
        Lay("left", Vector3.Zero, new Vector3(-5, 0, 10), "from", "beyond");
        Lay("beyond", new Vector3(-5, 0, 10), new Vector3(5, 0, 10), "left", "right");
        Assert.Equal("left", TrackController.Instance.GetNextLeftTrackPath(Vector3.Zero, from, Vector3.Left)?.ID);
    }

    [Fact]
    public void Vehicles_stand_on_their_paths_from_the_beginning()
    {
        var path = Lay("path", Vector3.Zero, new Vector3(0, 0, 10));
        var manager = Make<PlayerManager>("Players");
        var player = Make<Player>("Player");
        player.Vehicle = Make<VehicleBase>("Train");
        player.Vehicle.CurrentTrackPath = path;
        // The vehicle starts 3 m beside its path and 1 m above it. One frame has to bring it to
        // the nearest point, which keeps z = 4.
        player.Vehicle.Transform.Position = new Vector3(3, 1, 4);
        manager.Players.Add(player);
        Frames(1);
        Assert.True(Vector3.Distance(new Vector3(0, 0, 4), player.Vehicle.Transform.Position) < 0.1f);
        Assert.Same(player, PlayerManager.Instance!.FirstPlayer);
    }

    [Fact]
    public void A_path_is_laid_on_the_ground_below_it_where_it_may_be()
    {
        var ground = Make<BoxCollider>("Ground");
        // The box is 1 m high around y = -1, so its top lies at -0.5, the height the path is to
        // reach. Its layer marks it as terrain.
        ground.SceneObject.Layer = Layers.NumberOf(LayerConstants.LayerNames.TERRAIN);
        (ground.Center, ground.Size) = (new Vector3(0, -1, 5), new Vector3(20, 1, 20));
        var path = Lay("path", Vector3.Zero, new Vector3(0, 0, 10));
        Frames(1);
        // The range gives the part that may be moved, as ratios: 0.7 lies within it and goes down
        // to -0.5, while 0.3 lies outside and stays at 0.
        TrackPathHelper.RunMeshPointAdjustment(path, [new MinMaxFloat(0.5f, 1)]);
        Assert.Equal(0, path.GetPointOnPath(0.3f).Y, 0.01f);
        Assert.Equal(-0.5f, path.GetPointOnPath(0.7f).Y, 0.01f);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The road runs from z = 0 to 20. Five metres past its end is off it, yet five metres before
    /// its start still counts as on it. Standing on the road crosswise, at 90 degrees, is not
    /// looking along it.
    /// </summary>
    [Theory]
    [InlineData(2, 8, 0, true, true)]
    [InlineData(0, 25, 0, false, true)]
    [InlineData(0, -5, 0, true, true)]
    [InlineData(0, 8, 90, true, false)]
    public void Somebody_beside_a_road_knows_whether_he_is_on_it_and_looks_along_it(float x, float z, float looks, bool isOnIt, bool looksAlong)
    {
        var course = Lay(Vector3.Zero, Quaternion.Identity, [new TrackStretch { Does = "ahead", A = 20 }]);
        var (lane, place, forward) = (course.PathGenerator.RightPath, new Vector3(x, 0, z), Quaternion.FromEuler(0, looks, 0) * Vector3.Forward);
        Assert.Equal(isOnIt, TrackPathHelper.IsPointWithinTrackSurface(lane, place));
        Assert.Equal(looksAlong, TrackPathHelper.IsTrackPathDirectionalCompatible(lane, place, forward));
        // This question takes a vector a quarter turn further round than the look, and must then
        // give the same answer as the one before.
        Assert.Equal(looksAlong, TrackPathHelper.IsTrackPathDirectionCompatibleWithVehicleDirection(lane, place, Quaternion.FromEuler(0, looks + 90, 0) * Vector3.Forward));
        // The search is confined to the first half of the lane, so even the place at z = 25 gets a
        // ratio of about 0.5 at most. The point found lies on the middle line, x = 0, from which
        // the width reaches 1.925 m to either side.
        lane.GetClosestPathData(new MinMaxFloat(0, 0.5f), place, out var ratio, out var point, out var own);
        Assert.InRange(ratio, 0, 0.55f);
        Assert.Equal((lane, 0f), (own, MathF.Round(point.X, 3)));
        Assert.Equal(new MinMaxFloat(-1.925f, 1.925f), course.PathGenerator.GetTrackWidth(ratio, lane));
    }
}
