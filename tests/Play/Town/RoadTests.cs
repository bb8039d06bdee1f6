using System;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace Play;

/// <summary>Every road leads where one sees it go, and the place it leads to is there in time.</summary>
[Collection(Collection)]
public sealed class RoadTests : TownInside
{
    // In metres, from the middle of an area: a finger on its horizon lands further away.
    private const float FarthestSeen = 500;

    private bool _isDriving;

    [Fact]
    public void The_southern_road_leads_from_the_street_past_the_farm_to_the_station()
    {
        Start();
        Place(28.5f, -64);
        DriveAlong(Location.ResidentialStreet, (28, -90), (28.3f, -121), (0, -124.2f), (-22, -124), (-12, -110), (0, -136));
        DriveAlong(Location.TrainStation, (30, -124.5f), (60, -123), (92, -124), (109, -122), (109.4f, -112), (130, -110.6f), (140, -124), (118, -138));
        DriveAlong(Location.MrQuillansCafe, (92.2f, -122), (92, -94), (92.4f, -64));
    }

    [Fact]
    public void The_northern_road_leads_through_the_ford_into_the_snow_and_back()
    {
        Start();
        Place(66, 50);
        DriveAlong(Location.TolbosMountain, (53, 68), (44, 77), (39.8f, 88), (45, 97), (60, 112), (85, 112), (64, 128), (40, 118));
        DriveAlong(Location.Bridge, (44, 97), (39.8f, 88), (39.8f, 80), (47.6f, 76));
    }

    [Fact]
    public void In_the_valley_footprints_lead_to_all_four_places()
    {
        Start();
        Assert.True(TravelTo(Location.Saurvale_Hub));
        Run(3);
        DriveAlong(Location.Saurvale_Volcano, (2000, 0), (2000, 34), (2000, 56), (1984, 46), (2016, 46));
        DriveAlong(Location.Saurvale_Waterfall, (2000, 30), (2000, 0), (2028, 0), (2042, 0), (2060, 4), (2076, 6), (2062, -16));
        DriveAlong(Location.Saurvale_Swamp, (2042, 0), (2000, 0), (1966, 0), (1938, 4), (1926, -1), (1946, -9));
        DriveAlong(Location.Saurvale_Hub, (1972, 0), (1986, 10), (1999, -18));
    }

    [Fact]
    public void In_Brumbo_a_road_leads_through_the_gate_into_the_stadium_and_back()
    {
        Start();
        Assert.True(TravelTo(Location.Brumbo_Hub));
        Run(3);
        DriveAlong(Location.Brumbo_Stadium, (3000, 3), (3000, 31), (3000, 38), (2970, 40), (3030, 40));
        DriveAlong(Location.Brumbo_Hub, (3000, 36), (3000, 16), (3022, 3), (2980, 3), (2980, -18), (3020, -18));
    }

    [Fact]
    public void A_finger_reaches_the_ground_everywhere_in_each_world()
    {
        Start();
        var ground = Locator.Get<TouchNavigationService>().SceneObject.GetComponent<BoxCollider>()!.Bounds;
        Assert.All(Locator.Get<SandboxAreaService>().AreaBoundsList, area => Assert.True(
            MathF.Abs(area.Transform.Position.X - ground.Center.X) < ground.Extents.X - FarthestSeen && MathF.Abs(area.Transform.Position.Z - ground.Center.Z) < ground.Extents.Z - FarthestSeen, $"{area.LocationID}"));
    }

    private void DriveAlong(Location to, params (float X, float Z)[] road)
    {
        _isDriving = true;
        foreach (var (x, z) in road)
        {
            var place = new Vector3(x, 0, z);
            for (var seconds = 0; seconds < 12 && Vector3.Distance(place, Pup.Transform.Position with { Y = 0 }) > 2; seconds++)
            {
                TakeTreatsAway();
                Drive(place, 1);
            }
            Assert.True(Vector3.Distance(place, Pup.Transform.Position with { Y = 0 }) < 2.5f, $"On the way to {x}, {z} it stays at {Pup.Transform.Position}.");
        }
        _isDriving = false;
        Assert.Equal(to, Locator.Get<SandboxAreaService>().CurrentLocation);
    }

    // A full meter would call it away to a gift.
    private static void TakeTreatsAway() => Scenes.FindComponents<TreatController>().ForEach(static treat => treat.SceneObject.SetActive(false));

    private void Place(float x, float z)
    {
        Pup.GetCharacterController<NavigationController>().Agent.Warp(new Vector3(x, 0, z));
        Run(4);
    }

    // Nobody drives into what isn't there yet.
    protected override void Look()
    {
        var areas = Locator.Get<SandboxAreaService>();
        Assert.True(!_isDriving || areas.GetSandboxAreaHandler(areas.CurrentLocation) is not null, $"{areas.CurrentLocation} isn't there yet.");
    }
}
