using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace Play;

/// <summary>Where treats lie.</summary>
[Collection(TownInside.Collection)]
public sealed class TreatPlacesTests : TownInside
{
    // A truck collects from that far, and a bit further.
    private const float Reach = 2;

    // One place for each area.
    private static readonly Vector3[] s_town =
    [
        new(0, 0, -3), new(60, 0, -3), new(120, 0, -4), new(61, 0, 58), new(5, 0, -58), new(60, 0, -63), new(118, 0, -62), new(60, 0, -118),
        new(2, 0, -124), new(118, 0, -124), new(60, 0, 111),
    ];

    private static readonly Vector3[] s_valley = [new(2000, 0, -4), new(2000, 0, 50), new(1944, 0, 0), new(2060, 0, 0)];

    private static readonly Vector3[] s_brumbo = [new(3000, 0, 3)];

    private readonly HashSet<string> _seen = [];

    /// <summary>A thing that is put up near one must leave a way to it.</summary>
    [Fact]
    public void A_pup_can_get_every_treat_of_all_worlds()
    {
        Start();
        Assert.Empty(FindLost(s_town));
        Assert.True(_seen.Count > 106, $"only {_seen.Count} treats were there");
        Assert.True(TravelTo(Location.Saurvale_Hub));
        Assert.Empty(FindLost(s_valley));
        Assert.True(_seen.Count > 154, $"only {_seen.Count} treats were there");
        Assert.True(TravelTo(Location.Brumbo_Hub));
        Assert.Empty(FindLost(s_brumbo));
        Assert.True(_seen.Count > 167, $"only {_seen.Count} treats were there");
    }

    [Fact]
    public void A_treat_that_made_way_for_a_gift_and_lies_there_keeps_no_meter_in_the_picture()
    {
        Start();
        Run(1);
        var rewards = Locator.Get<CharacterProgressionService>();
        rewards.GivenTreats.Add(FindAll<TreatController>().First(static treat => treat.IsThere));
        Run(5);
        Assert.False(rewards.UIHandler!.IsShowing);
    }

    private List<string> FindLost(Vector3[] places)
    {
        var lost = new List<string>();
        var corners = new List<Vector3>();
        foreach (var place in places)
        {
            PathWorld.Nearest(place, 8, out var ground);
            Pup.GetCharacterController<NavigationController>().Agent.Warp(ground);
            Run(8);
            foreach (var treat in Scenes.FindComponents<TreatController>().Where(treat => (treat.Transform.Position - place).Length < 45 && _seen.Add(treat.SceneObject.Name)))
            {
                var at = treat.Transform.Position;
                if (!PathWorld.Nearest(at, 4, out var near) || ((near - at) with { Y = 0 }).Length > Reach || PathWorld.Find(ground, near, corners) != PathResult.Complete)
                {
                    lost.Add($"{treat.SceneObject.Name} at {at}, from {near}");
                }
            }
        }
        return lost;
    }
}
