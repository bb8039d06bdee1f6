using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Characters;
using ZARQ.WorldObjects;

namespace Play;

/// <summary>Where treats lie.</summary>
[Collection(TownInside.Collection)]
public sealed class TreatPlacesTests : TownInside
{
    // A truck collects from that far, and a bit further.
    private const float Reach = 2;

    // One for each area.
    private static readonly Vector3[] s_places =
    [
        new(0, 0, -3), new(60, 0, -3), new(120, 0, -4), new(61, 0, 58), new(5, 0, -58), new(60, 0, -63), new(118, 0, -62), new(60, 0, -118),
    ];

    /// <summary>A thing that is put up near one must leave a way to it.</summary>
    [Fact]
    public void A_pup_can_get_every_treat_of_the_town()
    {
        Start();
        var seen = new HashSet<string>();
        var lost = new List<string>();
        var corners = new List<Vector3>();
        foreach (var place in s_places)
        {
            PathWorld.Nearest(place, 8, out var ground);
            Pup.GetCharacterController<NavigationController>().Agent.Warp(ground);
            Run(8);
            foreach (var treat in Scenes.FindComponents<TreatController>().Where(treat => (treat.Transform.Position - place).Length < 45 && seen.Add(treat.SceneObject.Name)))
            {
                var at = treat.Transform.Position;
                if (!PathWorld.Nearest(at, 4, out var near) || ((near - at) with { Y = 0 }).Length > Reach || PathWorld.Find(ground, near, corners) != PathResult.Complete)
                {
                    lost.Add($"{treat.SceneObject.Name} at {at}, from {near}");
                }
            }
        }
        Assert.Empty(lost);
        Assert.True(seen.Count > 70, $"only {seen.Count} treats were there");
    }
}
