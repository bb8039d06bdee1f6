using System.Linq;
using Engine.Numbers;
using Engine.Physics;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Up a gorge that has no end, against stones.</summary>
public sealed class ObstacleRaceTests : WorldObjectTest
{
    private const string Gorge = """
        {
          "states": [{ "name": "Waits" }, { "name": "Climbs", "do": [{
            "type": "ObstacleRaceGameplayBehaviour", "as": "climbs", "BoulderHitArea": "Reach", "PathManager": "Way", "BoulderManager": "Stones", "SavingWorldObject": ".", "CharacterAnchor": "Seat", "ActivityAnchor": "Seat", "MovementAnchor": "Way", "SuccessTrowPath": "Stones/Rolls"
          }] }],
          "children": [
            { "name": "Reach", "components": ["BoxCollider"] }, { "name": "Seat" },
            { "name": "Way", "components": [{ "type": "ObstacleRacePathManager", "Path": "res:Piece", "InitialPath": "Way/First", "PathAnchor": "Way" }], "children": [{ "name": "First", "use": "Piece" }] },
            { "name": "Stones", "components": [{ "type": "ObstacleRaceBoulderManager", "GameplayManager": "climbs", "SpawnerAnchor": "Stones", "Boulder": "res:Stone", "PatternPaths": ["Stones/Rolls", "Stones/Rolls"] }], "children": [{ "name": "Rolls", "components": [{ "type": "BezierPath", "points": [[0, 0, 0], [0, 0, -3], [0, 0, -6], [0, 0, -9]] }] }] }
          ]
        }
        """;

    public ObstacleRaceTests()
    {
        Write("Piece.template.json", """{ "components": [{ "type": "ObstacleRacePath", "EndPath": "End" }], "children": [{ "name": "End", "at": [0, 0, 10] }] }""");
        Write("Plain.material.json", """{ "shader": "Clay" }""");
        Write("Stone.template.json", """{ "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Plain"] }, { "type": "ObstacleRaceBoulder", "Renderer": ".", "ParticleAnchor": "." }] }""");
    }

    [Fact]
    public void After_five_misses_in_a_row_more_is_in_reach_until_the_way_ends()
    {
        var gorge = Place(Gorge);
        var reach = gorge.Transform.Find("Reach").SceneObject.GetComponent<BoxCollider>();
        var usual = reach.Size;
        gorge.ForceEndCurrentState();
        var race = gorge.GetBehaviour<ObstacleRaceGameplayBehaviour>();
        var stone = gorge.GetComponentInChildren<ObstacleRaceBoulder>();
        for (var miss = 1; miss <= 11; miss++)
        {
            race.OnBoulderEnter(stone);
            race.OnBoulderExit(stone);
            Assert.Equal(miss < 5 ? usual : usual * 2, reach.Size);
        }
        // One that was thrown hits nobody.
        var other = Instantiate(stone);
        other.SetBoulder(gorge.GetComponentInChildren<ObstacleRaceBoulderManager>(), gorge.GetComponentInChildren<Roded.Curves.BezierPath>(), 1, 1, eBoulderPattern.STRAIGHT);
        other.SetNewPattern(gorge.GetComponentInChildren<Roded.Curves.BezierPath>());
        race.OnBoulderEnter(stone);
        race.OnBoulderExit(other);
        Assert.True(race.IsBoulderInReach);
        race.EndActivity();
        Assert.Equal(usual, reach.Size);
        Frames(1);
        Assert.DoesNotContain(gorge.GetComponentsInChildren<ObstacleRaceBoulder>(), static one => !one.IsMissing);
    }

    [Fact]
    public void The_gorge_grows_ahead_and_from_the_fifth_piece_on_the_oldest_goes()
    {
        var way = Place(Gorge).GetComponentInChildren<ObstacleRacePathManager>();
        for (var piece = 1; piece <= 5; piece++)
        {
            way.CreatePath();
            Assert.Equal(new Vector3(0, 0, 10 + piece * 10), way.GetEndPosition());
        }
        var pieces = way.GetComponentsInChildren<ObstacleRacePath>().Where(static one => one.SceneObject.Name != "First").ToArray();
        way.DestroyPath(pieces[2]);
        way.CreatePath();
        Frames(1);
        Assert.Equal([true, false, false, false, false], pieces.Select(static one => one.IsMissing));
        way.DestroyAllPaths();
        Frames(1);
        Assert.All(pieces, static one => Assert.True(one.IsMissing));
    }
}
