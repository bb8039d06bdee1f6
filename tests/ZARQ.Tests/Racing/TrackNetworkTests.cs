/*
 * Covers the choice of the next path at an end or junction, and the speed and heading of what
 * travels there. Paths register under their names with the shared `TrackController`, which `Next`
 * asks either for a real step or for a preview. Vehicle tests move by distance through `MoveBy`,
 * while player tests let frames of 0.02 s pass and read the speed. The last test follows the snap
 * distance, a setting of the whole program rather than of one object.
 */
using System.Linq;
using Engine.Numbers;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;
using static ZARQ.Tests.Racing.Ways;

namespace ZARQ.Tests.Racing;

/// <summary>Which path follows another, and who goes along it how fast.</summary>
public sealed class TrackNetworkTests : GameTest
{
    /// <summary>
    /// The preview must leave a junction's turn as it was, whereas the real call uses it up. A
    /// missing path becomes "none", so results can be compared as text.
    /// </summary>
    private static string Next(TrackPath path, Vector3 from, bool isPreview = false)
        => IfAlive(isPreview ? TrackController.Instance.PreviewNextTrackPath(from, path) : TrackController.Instance.GetNextTrackPath(from, path))?.ID ?? "none";

    [Fact]
    public void The_path_at_the_nearer_end_follows_and_none_that_is_switched_off()
    {
        var middle = Lay("middle", Vector3.Zero, new Vector3(0, 0, 10), "before", "after");
        Lay("before", new Vector3(0, 0, -10), Vector3.Zero, "middle");
        var after = Lay("after", new Vector3(0, 0, 10), new Vector3(0, 0, 20), "middle");
        // The position picks the end: z = 1 is nearer to the start at 0, z = 9 nearer to the end
        // at 10.
        Assert.Equal(("before", "after"), (Next(middle, new Vector3(0, 0, 1)), Next(middle, new Vector3(0, 0, 9))));
        after.IsPathActive = false;
        // With its neighbour switched off the end leads nowhere; the path at the other end does
        // not step in.
        Assert.Equal("none", Next(middle, new Vector3(0, 0, 9)));
    }

    [Fact]
    public void At_a_junction_paths_take_turns_and_a_mere_look_takes_none()
    {
        var from = Lay("from", new Vector3(0, 0, -10), Vector3.Zero, "left");
        var left = Lay("left", Vector3.Zero, new Vector3(-5, 0, 10), "from", "beyond");
        var right = Lay("right", Vector3.Zero, new Vector3(5, 0, 10), "from", "further");
        Lay("beyond", new Vector3(-5, 0, 10), new Vector3(-5, 0, 20), "left");
        Lay("further", new Vector3(5, 0, 10), new Vector3(5, 0, 20), "right");
        var junction = Make<TrackAnchor>("Junction");
        junction.CyclePaths = true;
        // The cycle is built from the junction's paths, so `With` has to fill them first; it does,
        // as arguments are evaluated before the call.
        typeof(TrackAnchor).GetMethod("InitializePathCycle", System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.Invoke(With(junction, left, right), null);
        // The junction replaces the start anchor in both places where the path keeps it. "from"
        // names just "left", so "right" is reached through the junction's cycle.
        left.StartAnchor = junction;
        left.Anchors[0] = junction;
        // The first look is a preview and yields "left" without using the turn, so the three real
        // steps after it give left, right, left.
        Assert.Equal("left left right left", string.Join(' ', Enumerable.Range(0, 4).Select(i => Next(from, Vector3.Zero, isPreview: i == 0))));
        junction.SetForceTrackPath(right);
        Assert.Equal("right", Next(from, Vector3.Zero));

        static TrackAnchor With(TrackAnchor anchor, params TrackPath[] paths)
        {
            anchor.Paths = [.. paths];
            return anchor;
        }
    }

    [Fact]
    public void A_route_is_followed_though_the_vehicle_looks_ahead_all_the_time()
    {
        var from = Lay("from", new Vector3(0, 0, -10), Vector3.Zero, "left", "right");
        Lay("left", Vector3.Zero, new Vector3(-5, 0, 10), "from");
        var right = Lay("right", Vector3.Zero, new Vector3(5, 0, 10), "from", "further");
        Lay("further", new Vector3(5, 0, 10), new Vector3(5, 0, 30), "right");
        var vehicle = Make<VehicleBase>("Train");
        vehicle.Transform.Position = new Vector3(0, 0, -10);
        // Looking 3 m ahead, the vehicle asks for the path beyond the junction several times
        // before it gets there. Those looks must not use up its route.
        vehicle.LookAtDistance = 3;
        vehicle.InitPosition(from, vehicle.Transform.Position);
        vehicle.SetDestinationPathIds(["right", "further"]);
        for (var i = 0; i < 60; i++)
        {
            vehicle.MoveBy(0.3f);
        }
        // Sixty steps of 0.3 m make 18 m: 10 on "from" and 8 on "right", which is about 11.2 m
        // long. The route has dropped "right" on the way and still holds "further".
        Assert.Equal(right, vehicle.CurrentTrackPath);
        Assert.Equal(18, vehicle.TraveledDistance, 0.01f);
        Assert.Equal(["further"], vehicle.DestinationPathIds);
    }

    [Fact]
    public void A_vehicle_looks_where_it_goes_until_the_end_though_its_last_points_lie_nearly_in_one_place()
    {
        var path = Lay("path", new Vector3(70, -298.04f, 85.61f), new Vector3(70, -300.96f, 109.43f));
        // The last point but one is put 4 mm beyond the last, so the final bit of the path points
        // backwards. A heading taken from those two points alone would turn the sledge round.
        path.PathPoints[^2] = path.PathPoints[^1] + new Vector3(0, 0, 0.004f);
        var vehicle = Make<ZARQVehicleBase>("Sledge");
        vehicle.Transform.SetPose(path.GetPointOnPath(0), Quaternion.Identity);
        vehicle.InitPosition(path, vehicle.Transform.Position);
        // `MoveBy` returns false at the end, which closes the loop. The path climbs little for its
        // length, so its forward Z is about 0.99 and the limit of 0.9 leaves room.
        while (vehicle.MoveBy(0.03f))
        {
            Assert.True(vehicle.Transform.Forward.Z > 0.9f, $"after {vehicle.CurrentDistance} m of {path.Length} it looks to {vehicle.Transform.Forward}");
        }
    }

    /// <summary>
    /// Half a second at full lever gives 12.5, a gain of 25 per second. Three seconds are enough to
    /// reach the limits, 30 forwards and 20 backwards; without a drive type the lever does nothing.
    /// </summary>
    [Theory]
    [InlineData(PlayerDriveType.Handle, 1, 0.5f, 12.5f)]
    [InlineData(PlayerDriveType.Handle, 1, 3, 30)]
    [InlineData(PlayerDriveType.Handle, -1, 3, -20)]
    [InlineData(PlayerDriveType.None, 1, 1, 0)]
    public void A_lever_brings_it_to_its_speed(PlayerDriveType type, float lever, float seconds, float speed)
    {
        var player = Make<Player>("Player");
        player.Vehicle = Make<VehicleBase>("Train");
        (player.CurrentPlayerDriveType, player.TargetVelocityRatio) = (type, lever);
        // Fifty frames of 0.02 s make a second, so 0.5 s takes 25 frames.
        Frames((int)(seconds * 50), 0.02f);
        Assert.Equal(speed, player.CurrentVelocity, 0.6f);
        Assert.Equal(speed < 0, player.Vehicle.IsGoingBackwards);
    }

    [Fact]
    public void Taps_pull_and_half_a_second_after_the_last_it_slows_down()
    {
        var player = Make<Player>("Player");
        player.Vehicle = Make<VehicleBase>("Train");
        player.Init();
        player.CurrentPlayerDriveType = PlayerDriveType.Tap;
        Frames(1, 0.02f);
        player.OnTap();
        player.OnTap();
        var fastest = player.CurrentVelocity;
        // Twenty frames are 0.4 s, still within the half second of grace, so the speed must be
        // exactly the same. The next thirty bring it to 1 s, by which time at least 2 must be
        // lost.
        Frames(20, 0.02f);
        Assert.Equal(fastest, player.CurrentVelocity);
        Frames(30, 0.02f);
        Assert.InRange(player.CurrentVelocity, 0, fastest - 2);
    }

    [Fact]
    public void The_game_joins_only_what_touches()
    {
        // The default has to be read first: initialising lowers the distance to 0.01 and disposing
        // does not bring it back.
        Assert.Equal(1, TrackConfig.GetTrackPieceSnapDistance());
        ZARQTrackConfig.Initialize();
        Assert.Equal(0.01f, TrackConfig.GetTrackPieceSnapDistance());
        ZARQTrackConfig.Dispose();
        Assert.Equal(0.01f, TrackConfig.GetTrackPieceSnapDistance());
    }
}
