/*
 * Sends vehicles through a small network of paths and checks route search, automatic braking and
 * switching by button. The constructor makes one navigation manager for the test, and `LayNetwork`
 * adds paths, places and a train to it. A search leaves its route with the manager and the train;
 * `Drive` then moves the train and writes down the paths it enters, so that the route is judged by
 * where the train really goes. The zone test uses no network: it sets a player down at trigger
 * boxes and lets frames pass.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.Navigation;
using Roded.Gameplay.Tracks.Navigation.AutoPilot;
using static ZARQ.Tests.Racing.Ways;

namespace ZARQ.Tests.Racing;

/// <summary>Vehicles find their way to a place, and stop there.</summary>
public sealed class TrackNavigationTests : GameTest
{
    private readonly NavigationManager _navigation;

    /// <summary>
    /// xUnit makes a new instance for each test case, so no route or place is carried over.
    /// One-frame mode lets a search finish within its call, and without automatic filling the list
    /// holds just what `Place` adds.
    /// </summary>
    public TrackNavigationTests()
    {
        _navigation = Make<NavigationManager>("Navigation");
        (_navigation.IsOneFrameMode, _navigation.AutoFillPointOfInterestList) = (true, false);
    }

    // A way round and a short one lead to the goal, and one leads nowhere.
    private VehicleBase LayNetwork()
    {
        // The short way to the goal measures 20 m, the one over "round" and "back" about 63 m. The
        // last names in a call are the paths it links to, so a new path has to be named by its
        // neighbours too.
        var from = Lay("from", new Vector3(0, 0, -10), Vector3.Zero, "round", "nowhere", "short");
        Lay("round", Vector3.Zero, new Vector3(-30, 0, 10), "from", "nowhere", "short", "back");
        Place("Pond", Lay("back", new Vector3(-30, 0, 10), new Vector3(0, 0, 20), "round", "short", "goal"));
        Lay("nowhere", Vector3.Zero, new Vector3(20, 0, 5), "from", "round", "short");
        Lay("short", Vector3.Zero, new Vector3(0, 0, 20), "from", "round", "nowhere", "back", "goal");
        Place("Hill", Lay("goal", new Vector3(0, 0, 20), new Vector3(0, 0, 30), "short", "back"));
        // No path links to this one, so its place is known but cannot be reached.
        Place("Moon", Lay("moon", new Vector3(0, 90, 0), new Vector3(0, 90, 9)));
        var train = Make<VehicleBase>("Train");
        train.InitPosition(from, new Vector3(0, 0, -10));
        return train;
    }

    private void Place(string name, TrackPath path)
    {
        var place = Make<PointOfInterest>(name);
        place.Path = path;
        _navigation.PointOfInterest.Add(place);
    }

    /// <summary>
    /// The listener is added after the train has been put on "from", so the list begins with the
    /// first path it changes to. Losing the path at the end of the line adds "end". The limit of
    /// 400 steps, or 200 m, stops a train that runs in circles; the longest way expected here takes
    /// about 83 m.
    /// </summary>
    private static string Drive(VehicleBase train)
    {
        var way = new List<string>();
        train.OnCurrentTrackUpdated += () => way.Add(IfAlive(train.CurrentTrackPath)?.ID ?? "end");
        for (var i = 0; i < 400 && train.CurrentTrackPath is not null; i++)
        {
            train.MoveBy(0.5f);
        }
        return string.Join(' ', way);
    }

    /// <summary>
    /// Naming the goal itself as the place to pass gives the plain shortest way. "Pond" lies on
    /// "back", which forces the longer one.
    /// </summary>
    [Theory]
    [InlineData("Hill", "Hill", "short goal end")]
    [InlineData("Hill", "Pond", "round back goal end")]
    public void A_vehicle_takes_the_shortest_way_to_a_place_or_that_through_another(string place, string through, string way)
    {
        var train = LayNetwork();
        _navigation.SearchBestPath(place, through, train);
        Assert.True(_navigation.HasFoundBestRoute);
        Assert.Empty(_navigation.ActiveProbes);
        Assert.Equal(way, Drive(train));
    }

    /// <summary>
    /// "Moon" is a place without a link, "Atlantis" is no registered place at all. Both must end
    /// alike.
    /// </summary>
    [Theory]
    [InlineData("Moon")]
    [InlineData("Atlantis")]
    public void Without_a_way_the_search_ends_and_the_vehicle_keeps_the_one_it_has(string place)
    {
        var train = LayNetwork();
        // A destination is set beforehand, to prove that a failed search does not wipe it.
        train.AddDestinationPathId("nowhere");
        _navigation.SearchBestPath(place, train);
        Assert.False(_navigation.HasFoundBestRoute);
        Assert.Equal("nowhere", train.DestinationPathIds.Single());
        Assert.Empty(_navigation.ActiveProbes);
    }

    [Fact]
    public void Probes_may_take_their_time_and_say_where_a_vehicle_will_be()
    {
        var train = LayNetwork();
        // Outside one-frame mode the probes move on from frame to frame, so nothing is found right
        // after the call and the result is read 40 frames later.
        _navigation.IsOneFrameMode = false;
        _navigation.SearchBestPath("Hill", train);
        Assert.False(_navigation.HasFoundBestRoute);
        Frames(40);
        Assert.Equal("short goal", string.Join(' ', _navigation.DestinationPathIds));
        var found = Vector3.NoPoint;
        _navigation.OnPointOnTrackFound += place => found = place;
        // Back in one-frame mode the event comes during the call, so the listener has to be there
        // first. Of the 25 m, 10 are used up on "from" and 15 on "short", which ends at z = 15.
        _navigation.IsOneFrameMode = true;
        _navigation.FindPositionFromVehicle(train, 25);
        Assert.True(Vector3.Distance(new Vector3(0, 0, 15), found) < 0.5f, $"{found}");
    }

    private static PlayerDetector Gate(string name, float z)
    {
        var gate = Make<PlayerDetector>(name);
        gate.Transform.Position = new Vector3(0, 0, z);
        gate.AddComponent<BoxCollider>().IsTrigger = true;
        return gate;
    }

    /// <summary>
    /// The two cases mirror each other. With top speeds of 30 forwards and 20 backwards, as
    /// `TrackNetworkTests` has them, 15 and -10 are both half speed, and 0.35 lies midway between
    /// 0.5 and the final 0.2.
    /// </summary>
    [Theory]
    [InlineData(15, 10, 6, 0.35f)]
    [InlineData(-10, -10, -6, -0.35f)]
    public void A_zone_slows_a_player_down_from_either_side_and_stops_it_at_its_line(float speed, float gate, float line, float halfWay)
    {
        var zone = Make<AutoPilotZone>("Halt");
        (zone.SlowDetector1, zone.SlowDetector2, zone.StopDetector1, zone.StopDetector2) = (Gate("Gate1", 10), Gate("Gate2", -10), Gate("Line1", 6), Gate("Line2", -6));
        var player = Make<Player>("Player");
        player.AddComponent<BoxCollider>();
        player.Transform.Position = new Vector3(0, 0, 100);
        Frames(2);
        player.CurrentVelocity = speed;
        var arrivals = 0;
        zone.OnPlayerArrived += _ => arrivals++;
        // A gate that has not been activated must ignore the player. He then goes far away again,
        // so that the next visit is a fresh entry into the trigger.
        GoTo(gate);
        Assert.Equal(AutoPilotGateName.None, zone.EnterFromGate);
        GoTo(100);
        zone.ActivateSlowGate();
        GoTo(gate);
        // With the two frames inside `GoTo` this makes 25, about the middle of the braking; 60
        // more let the ratio settle.
        Frames(23);
        Assert.True(player.IsAutoPilotOn);
        Assert.Equal(halfWay, player.TargetVelocityRatio, 0.03f);
        Frames(60);
        Assert.Equal(0.2f, System.Math.Abs(player.TargetVelocityRatio), 0.03f);
        // The stop line on the far side does not count as an arrival; the one on the side of entry
        // does.
        GoTo(-line);
        Assert.Equal(0, arrivals);
        GoTo(line);
        Assert.Equal((1, 0, 0, false), (arrivals, player.CurrentVelocity, player.TargetVelocityRatio, player.IsAutoPilotOn));
        // After the stop, touching the slow gate again must not set the player moving.
        GoTo(gate);
        Assert.Equal(0, player.TargetVelocityRatio);

        // The player is set down at the spot instead of driven there, and two frames give the
        // triggers time to notice.
        void GoTo(float z)
        {
            player.Transform.Position = new Vector3(0, 0, z);
            Frames(2);
        }
    }

    [Fact]
    public void A_button_opens_and_closes_a_way()
    {
        var train = LayNetwork();
        var way = TrackController.Instance.GetTrackPath("round");
        // The handler sits on an inactive object until its links are filled in, so it already
        // finds them when it wakes.
        var (button, handler) = (Make<TrackHandlerButton>("Button"), new SceneObject("Points", active: false).AddComponent<TrackPieceConfigurationHandler>());
        handler.Links = [new() { Button = button, Path = way }, new() { Button = button, Path = TrackController.Instance.GetTrackPath("short") }];
        handler.SceneObject.SetActive(true);
        Assert.True(button.OnTouchBegan(default));
        // One press closes "round" and leaves "short" open though both hang on the same button;
        // the second press opens "round" again.
        Assert.Equal((false, true), (way.IsPathActive, TrackController.Instance.GetTrackPath("short").IsPathActive));
        Assert.DoesNotContain("round", Drive(train));
        button.OnTouchBegan(default);
        Assert.True(way.IsPathActive);
    }
}
