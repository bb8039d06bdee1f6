using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Eggs drift past whoever fishes them.</summary>
public sealed class EggSpawnerTests : WorldObjectTest
{
    private const string Pond = """
        {
          "components": [{
            "type": "EggSpawnerController", "SpawnAnchor": "From", "DestinationAnchor": "To", "SpawnTime": 2, "EggSpeed": 1, "StateBasedSpawning": true, "SpawningState": "Plays", "StopSpawningState": "Ends",
            "EggSettings": [{ "Odd": 0, "Egg": "res:White" }, { "Odd": 3, "Egg": "res:Blue" }, { "Odd": 0, "Egg": "res:Gold" }]
          }],
          "states": [{ "name": "Waits" }, { "name": "Plays" }, { "name": "Ends" }],
          "children": [{ "name": "From" }, { "name": "To", "at": [5, 0, 0] }, { "name": "Hook" }]
        }
        """;

    public EggSpawnerTests()
    {
        foreach (var egg in new[] { "White", "Blue", "Gold" })
        {
            Write(egg + ".template.json", "{}");
        }
    }

    [Fact]
    public void Who_catches_nothing_gets_three_golden_eggs_close_together_and_then_the_usual_ones()
    {
        var pond = Place(Pond);
        Assert.Empty(Eggs(pond));
        pond.ForceEndCurrentState();
        pond.GetController<EggSpawnerController>().EnableCatchUpMechanic();
        // The first comes when the usual one would, the others 0.7 s after it.
        Pass(2.1f + 0.7f + 0.7f);
        Assert.Equal(["Blue", "Gold", "Gold", "Gold"], Eggs(pond));
        Pass(2.1f);
        Assert.Equal("Blue", Eggs(pond)[^1]);

        pond.ForceEndCurrentState();
        Frames(1);
        Assert.Empty(Eggs(pond));
        Pass(5);
        Assert.Empty(Eggs(pond));
    }

    [Fact]
    public void An_egg_on_the_hook_stays_there_and_the_others_go_at_the_end_of_their_way()
    {
        var pond = Place(Pond);
        pond.ForceEndCurrentState();
        var caught = From(pond).Children[0];
        caught.SetParent(pond.Transform.Find("Hook"), keepWorldPose: false);
        Pass(6.9f);
        Assert.Equal(Vector3.Zero, caught.LocalPosition);
        // Those of 2, 4 and 6 s: the first has just arrived.
        Assert.Equal(3, Eggs(pond).Length);
        Pass(0.3f);
        Frames(1);
        Assert.Equal(2, Eggs(pond).Length);
        Assert.False(caught.IsMissing);
    }

    private static Transform From(WorldObject pond) => pond.Transform.Find("From");

    private static string[] Eggs(WorldObject pond) => [.. From(pond).Children.Where(static egg => !egg.IsMissing).Select(static egg => egg.SceneObject.Name.Replace("(Clone)", "", System.StringComparison.Ordinal))];

    private void Pass(float seconds)
    {
        for (var passed = 0f; passed < seconds - 0.001f; passed += 0.05f)
        {
            Turn(0.05f);
        }
    }
}
