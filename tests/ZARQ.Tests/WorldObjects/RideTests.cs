using System.Linq;
using System.Reflection;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Minigames;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What rides and herds stand on.</summary>
public sealed class RideTests : WorldObjectTest
{
    /// <summary>Wherever a pup looks, it drives north.</summary>
    [Theory]
    [InlineData(1, 0, 0.6667f, 0.3333f)]
    [InlineData(-1, 0, -0.6667f, 0.3333f)]
    [InlineData(0.3f, 0.95f, 0.3f, 0.7f)]
    [InlineData(0, -1, 0, 1)]
    public void A_herd_runs_north_and_only_so_far_aside(float x, float z, float aside, float ahead)
        => Assert.True(Vector3.Distance(new Vector3(aside, 0, ahead), SteerGroup.Clamp(new Vector3(x, 0, z), 0.6667f)) < 0.001f);

    [Fact]
    public void Whoever_sits_on_a_roundabout_is_spun_for_two_seconds()
    {
        var thing = Place("""{ "states": [{ "name": "Waits" }, { "name": "Spins", "type": "MerryGoRoundCharacterSpinState" }, { "name": "Done" }] }""");
        thing.ForceEndCurrentState();
        Turn(1.9f);
        Assert.Equal("Spins", thing.Context.CurrentMachineState.StateId);
        Turn(0.2f);
        Assert.Equal("Done", thing.Context.CurrentMachineState.StateId);
    }

    [Fact]
    public void A_slope_stops_warning_however_often_it_is_told()
    {
        var thing = Place("""{ "components": ["IceSlopeWrongWayController"], "states": [{ "name": "WARNS" }, { "name": "DISABLED", "do": "Teller" }] }""");
        thing.GetController<IceSlopeWrongWayController>().DisableWrongWayVO();
        thing.GetController<IceSlopeWrongWayController>().DisableWrongWayVO();
        Assert.Equal("DISABLED", thing.Context.CurrentMachineState.StateId);
        // It has begun once.
        Assert.Single(Told);
    }

    [Fact]
    public void What_is_picked_up_sounds_higher_each_time_until_nothing_more_comes()
    {
        Write("Way.asset.json", """{ "type": "DynamicPathMinigameSettings", "m_SFXCollectible": ["Low", "Middle", "High"] }""");
        var settings = Resources.Load<DynamicPathMinigameSettings>("Way");
        Assert.Equal(["Low", "Middle", "High", "High", "High"], Enumerable.Range(0, 5).Select(_ => settings.TakeCollectibleSFX()));
        settings.BeginCollectibleSFX();
        Assert.Equal("Low", settings.TakeCollectibleSFX());
    }

    [Fact]
    public void Who_rides_along_on_a_slide_collects_what_lies_in_its_own_lane_and_ends_on_the_heap()
    {
        Write("Row.template.json", """{ "components": [{ "type": "RideCompany", "Vehicle": "Sledge" }], "children": [{ "name": "Sledge" }, { "name": "Guest", "at": [2, 0, 0] }, { "name": "Heap", "at": [0, 2, 50] }] }""");
        var row = Instantiate(Resources.Load<SceneObject>("Row")).Transform;
        var (company, sledge, guest, heap) = (row.GetComponent<RideCompany>(), row.Find("Sledge"), row.Find("Guest"), row.Find("Heap"));
        var (mine, other) = (LayTreat(2), LayTreat(-2));
        company.Join(guest);
        for (var i = 0; i < 100; i++)
        {
            sledge.LocalPosition += Vector3.Forward * 0.2f;
            Live(0.05f);
        }
        Assert.Equal(("Taken", "Lies"), (mine.Context.CurrentMachineState.StateId, other.Context.CurrentMachineState.StateId));
        company.PileUp(heap);
        Live(1);
        Assert.InRange(Vector3.Distance(guest.Position, heap.Position), 0, 2);

        WorldObject LayTreat(float x) => Place($$"""
            {
              "at": [{{x}}, 0, 10],
              "components": [{ "type": "WorldObjectCollisionHandler", "CastReceivers": ["Bump"] }, { "type": "LaneObjectController", "CounterBehaviour": "#counts" }],
              "states": [
                { "name": "Lies", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnlyForCurrentCharacter": false, "EndStateOnTrigger": true }] },
                { "name": "Taken" }, { "name": "Counts", "do": [{ "type": "CollectibleToTreatCounterBehaviour", "as": "counts" }] }
              ],
              "children": [{ "name": "Bump", "layer": "CollisionDetection", "components": [{ "type": "BoxCollider", "IsTrigger": true }, "WorldObjectCastReceiver"] }]
            }
            """);
    }

    [Fact]
    public void What_stands_by_the_way_counts_only_for_who_is_in_the_air_and_once_until_it_is_out_of_sight()
    {
        var ride = Place("""{ "states": [{ "name": "Rides", "do": ["JumpingRide"] }] }""").GetBehaviour<JumpingRide>();
        var target = Place("""{ "states": [{ "name": "Hangs", "do": ["RodeoJumpDetectionBehaviour"] }] }""").GetBehaviour<RodeoJumpDetectionBehaviour>();
        target.RodeoMinigameBehaviour = ride;
        Assert.Equal(0, Touch());
        ride.IsUp = true;
        Assert.Equal((1, 1), (Touch(), Touch()));
        target.OnHidden();
        ride.IsUp = false;
        Assert.Equal(1, Touch());
        ride.IsUp = true;
        Assert.Equal(2, Touch());

        int Touch()
        {
            target.OnCollisionReceived([]);
            return ride.Points;
        }
    }

    [Fact]
    public void An_animal_that_stops_to_wave_goes_on_only_when_nobody_is_coming()
    {
        var thing = Place("""
            {
              "states": [{
                "name": "Idle",
                "do": [{
                  "type": "RodeoWalkingBehaviour", "BezierPath": "Way", "CustomTransformToMove": "Animal", "distanceBasedMovement": true, "BezierSpeed": 1, "BezierInitialSpeed": 1, "SpeedAcceleration": 20,
                  "AnimIdleTimerDuration": 1, "IdleAnims": [{ "m_AnimTrigger": "Waves", "m_AnimDuration": 1 }]
                }]
              }],
              "children": [{ "name": "Animal" }, { "name": "Way", "components": [{ "type": "BezierPath", "Points": [[0, 0, 0], [10, 0, 0], [20, 0, 0], [30, 0, 0]] }] }]
            }
            """);
        var (animal, place) = (thing.GetBehaviour<RodeoWalkingBehaviour>(), thing.Transform.Find("Animal"));
        Assert.True(Walks(0.8f));
        Live(0.4f);
        Assert.False(Walks(0.6f));
        Live(0.4f);
        Assert.True(Walks(0.4f));
        Live(0.8f);
        // In the middle of a wave.
        animal.TryStopMovement();
        Assert.False(Walks(2));
        animal.TryStartMovement();
        Assert.True(Walks(0.4f));

        bool Walks(float seconds)
        {
            var before = place.Position;
            Live(seconds);
            return Vector3.Distance(before, place.Position) > 0.1f;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_caught_enough_is_celebrated_and_who_gets_off_sooner_is_just_free(bool isLeft)
    {
        var thing = Place("""
            {
              "states": [
                { "name": "Rides", "do": [{ "type": "JumpingRide", "as": "ride", "ScoreTarget": 2 }] },
                { "name": "Celebrates", "do": [{ "type": "Feast", "RodeoMinigameBehaviour": "ride" }] },
                { "name": "GetsOff", "do": [{ "type": "RodeoExitBehaviour", "RodeoMinigameBehaviour": "ride" }] },
                { "name": "Idle" }
              ]
            }
            """);
        var ride = thing.GetBehaviour<JumpingRide>();
        ride.OnJumpSuccess();
        if (isLeft)
        {
            ride.Leave();
        }
        else
        {
            ride.OnJumpSuccess();
            Turn();
            Assert.Equal("Celebrates", thing.Context.CurrentMachineState.StateId);
            thing.GetBehaviour<Feast>().OnPayoffComplete();
        }
        Turn();
        Assert.Equal("Idle", thing.Context.CurrentMachineState.StateId);
        // For the next one.
        Assert.Equal((0, false), (ride.Points, ride.DidCancelRodeo));
    }

    [Theory]
    [InlineData(false, "Feasts")]
    [InlineData(true, "GetsOff")]
    public void What_is_caught_lies_in_the_basket_half_a_second_later_until_the_next_ride(bool isLeft, string then)
    {
        var thing = Place("""
            {
              "states": [
                { "name": "Rides", "do": [{ "type": "CornRide", "as": "ride", "ScoreTarget": 3, "CollectedCorn": ["One", "Two", "Three"], "PayoffState": "Feasts", "CancelState": "GetsOff", "PayoffBehaviour": "feast" }] },
                { "name": "Feasts", "do": [{ "type": "CowRodeoPayoffBehaviour", "as": "feast", "RodeoMinigameBehaviour": "ride", "CowPayoffAnchor": "Barrel", "PupPayoffAnchor": "Barrel", "CornEndPayoffAnchor": "Barrel", "CornVFXAnchor": "Barrel" }] },
                { "name": "GetsOff" }
              ],
              "children": [{ "name": "One", "components": ["ShootableObject"] }, { "name": "Two", "components": ["ShootableObject"] }, { "name": "Three", "components": ["ShootableObject"] }, { "name": "Barrel", "at": [9, 0, 0] }]
            }
            """);
        var ride = thing.GetBehaviour<CornRide>();
        Assert.Equal("", Basket());
        ride.OnJumpSuccess();
        Turn(0.4f);
        Assert.Equal("", Basket());
        Turn(0.2f);
        Assert.Equal("One", Basket());
        if (isLeft)
        {
            ride.Leave();
        }
        else
        {
            ride.OnJumpSuccess();
            Turn(0.6f);
            Assert.Equal("One Two", Basket());
            ride.OnJumpSuccess();
        }
        Turn();
        Assert.Equal(then, thing.Context.CurrentMachineState.StateId);
        ride.ResetMinigame();
        Assert.Equal("", Basket());

        string Basket() => string.Join(' ', ride.CollectedCorn.Where(static corn => corn.SceneObject.ActiveSelf).Select(static corn => corn.SceneObject.Name));
    }

    [Theory]
    [InlineData(false, "Wins")]
    [InlineData(true, "GivesUp")]
    public void A_run_over_ramps_ends_in_one_of_two_ways(bool isLeft, string then)
    {
        var thing = Place("""
            {
              "states": [
                { "name": "Runs", "do": [{ "type": "StuntRescueRodeoMinigameBehaviour", "ScoreTarget": 1, "WinState": "Wins", "CancelState": "GivesUp" }] },
                { "name": "GivesUp" }, { "name": "Wins" }
              ]
            }
            """);
        var run = thing.GetBehaviour<StuntRescueRodeoMinigameBehaviour>();
        if (isLeft)
        {
            typeof(RodeoMinigameBehaviour).GetMethod("OnMinigameCancel", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(run, null);
        }
        else
        {
            run.OnJumpSuccess();
        }
        Turn();
        Assert.Equal(then, thing.Context.CurrentMachineState.StateId);
    }
}

/// <summary>The same with a basket.</summary>
public sealed class CornRide : CowRodeoMinigameBehaviour
{
    public void Leave() => OnMinigameCancel();
}

/// <summary>A ride on which a test says when the pup is in the air.</summary>
public sealed class JumpingRide : RodeoMinigameBehaviour
{
    public bool IsUp { set => IsJumpApex = value; }

    public int Points => CurrentScore;

    public void Leave() => OnMinigameCancel();
}

/// <summary>Lasts until the test ends it.</summary>
public sealed class Feast : RodeoPayoffBehaviour
{
    protected override void StartPayoff()
    {
    }
}
