/*
 * Lays rows of road stretches and drives a vehicle along them, to show that courses meet without
 * gaps, jumps or sudden turns. Joints pairs the shapes in Ways, After lays the second course where
 * the first one ends, and Drive goes over the stitched pair in small steps, once in each
 * direction. The constructor sets up the track configuration before a course is laid. A last test
 * checks the geometry of a closed round without a vehicle.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;
using static ZARQ.Tests.Racing.Ways;

namespace ZARQ.Tests.Racing;

/// <summary>Tracks that are laid in rows, and whoever drives over their joints.</summary>
public sealed class CourseTests : GameTest
{
    private static readonly Dictionary<string, TrackStretch[]> Ways = new()
    {
        ["straight"] = [Go("ahead", 20)],
        ["hill"] = [Go("ahead", 18, 3.5f), Go("ahead", 18, -3.5f)],
        ["right"] = [Go("right", 90, 13)],
        ["hairpin"] = [Go("left", 180, 7, 2)],
        ["spiral"] = [Go("left", 720, 5, -8)],
        ["loop"] = [Go("ahead", 10), Go("loop", 7, 7), Go("ahead", 10, 0, -7)],
    };

    public CourseTests() => ZARQTrackConfig.Initialize();

    private static TrackStretch Go(string does, float a, float b = 0, float c = 0) => new() { Does = does, A = a, B = b, C = c };

    private static Course After(Course before, TrackStretch[] way)
    {
        var end = before.OriginalTrackPath.EndAnchor.Transform;
        return Lay(end.Position, end.Rotation, way);
    }

    public static TheoryData<string, string, DoublePathGenerator.ePathID> Joints()
    {
        var joints = new TheoryData<string, string, DoublePathGenerator.ePathID>();
        foreach (var (i, before) in Ways.Keys.Index())
        {
            foreach (var (j, after) in Ways.Keys.Index())
            {
                // Six shapes make 36 pairs, and the sum of the two indices spreads them evenly, 12
                // to each lane: 3 and 5 give 8 % 3 = 2. Each pair is thus driven in one lane
                // instead of three.
                joints.Add(before, after, (DoublePathGenerator.ePathID)((i + j) % 3));
            }
        }
        return joints;
    }

    [Theory]
    [MemberData(nameof(Joints))]
    public void A_vehicle_crosses_every_joint_there_and_back(string before, string after, DoublePathGenerator.ePathID lane)
    {
        var first = Lay(new Vector3(40, 3, -70), Quaternion.FromEuler(0, 65, 0), Ways[before]);
        var second = After(first, Ways[after]);
        // Drive hands the vehicle only the path it starts on, so the way over the joint has to
        // come from this stitching.
        TrackPathHelper.StitchAllTracks(new() { m_Tracks = [first, second], m_PathIds = [lane] });
        var (from, to) = (first.PathGenerator.GetTrackPath(lane), second.PathGenerator.GetTrackPath(lane));
        // Drive counts whole steps of 0.2 m, so its answer may differ from the true length by part
        // of a step.
        Assert.Equal(from.Length + to.Length, Drive(from, from.StartAnchor, to.EndAnchor), 0.5f);
        Assert.Equal(from.Length + to.Length, Drive(to, to.EndAnchor, from.StartAnchor), 0.5f);
        Assert.Empty(Complaints);
    }

    // From one end to the other without a jump, and looking where it goes. Answers how far that was.
    private static float Drive(TrackPath path, TrackAnchor from, TrackAnchor to)
    {
        const float Step = 0.2f;
        var vehicle = Make<ZARQVehicleBase>("Vehicle");
        // The anchors at both ends look out of the road, so half a turn makes the vehicle face
        // into it, whichever end it starts from.
        vehicle.Transform.SetPose(from.Transform.Position, from.Transform.Rotation * Quaternion.FromEuler(0, 180, 0));
        vehicle.InitPosition(path, vehicle.Transform.Position);
        // 2000 steps are 400 m; a vehicle still moving after that ends in the exception below
        // instead of hanging the test.
        for (var i = 0; i < 2000; i++)
        {
            var before = vehicle.Transform.Position;
            if (!vehicle.MoveBy(Step))
            {
                Assert.True(vehicle.IsTrackCompleted);
                // Giving the vehicle a path again must clear the completed mark, even when it is
                // the path it started on.
                vehicle.CurrentTrackPath = path;
                Assert.False(vehicle.IsTrackCompleted);
                Assert.True(Vector3.Distance(before, to.Transform.Position) < Step * 1.5f, $"It stopped at {before}, {Vector3.Distance(before, to.Transform.Position)} m from the end.");
                return i * Step;
            }
            var way = vehicle.Transform.Position - before;
            // With a step of 0.2 m this allows 0.08 to 0.32 m, since lanes bend and joints are not
            // met exactly at a step.
            Assert.True(way.Length is > Step * 0.4f and < Step * 1.6f, $"It jumped {way.Length} m at {before}.");
            Assert.True(Vector3.Dot(way.Normalized, vehicle.Transform.Forward) > 0.9f, $"It looks aside at {before}.");
        }
        throw new InvalidOperationException("It drove for ever.");
    }

    [Fact]
    public void Rows_that_close_a_round_end_where_they_began()
    {
        // The way out is 14 + 18 + 18 = 50 long and the way back 10 + 22 + 18 = 50, as the loop
        // adds nothing forward. The 3.5 and -3.5 cancel, as do the 7 and -7 around the loop, and
        // two half turns restore the heading.
        var course = Lay(Vector3.Zero, Quaternion.Identity, [Go("ahead", 14), Go("ahead", 18, 3.5f), Go("ahead", 18, -3.5f), Go("right", 180, 13),
            Go("ahead", 10), Go("loop", 7, 7), Go("ahead", 22, 0, -7), Go("ahead", 18), Go("right", 180, 13)]);
        var end = course.OriginalTrackPath.EndAnchor.Transform;
        Assert.True(Vector3.Distance(end.Position, Vector3.Zero) < 0.01f);
        Assert.True(Vector3.Dot(end.Forward, Vector3.Forward) > 0.9999f);
        // In the loop the road is above the vehicle's wheels, that is, below its roof.
        Assert.Contains(Enumerable.Range(0, 200), i => course.OriginalTrackPath.GetUp(i / 200f).Y < -0.99f);
        Assert.Equal(1.4f, Vector3.Distance(course.PathGenerator.LeftPath.GetPointOnPath(0.5f), course.OriginalTrackPath.GetPointOnPath(course.OriginalTrackPath.GetNearestPoint(course.PathGenerator.LeftPath.GetPointOnPath(0.5f)))), 0.02f);
        Assert.True(Vector3.Dot(course.PathGenerator.LeftPath.GetPointOnPath(0) - course.Transform.Position, Vector3.Left) > 1);
    }
}
