using Roded.Saving;
using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Biscuits in warm jam: they break under whoever runs over them, and what lies on them goes down too.</summary>
public sealed class ArenaCollectorTests : WorldObjectTest
{
    private const string Key = "ACTriceratopsModuleSaveIndex";

    private const string Moves = """
        {
          "type": "AnimatorController", "Triggers": ["Default", "Cracked", "SnapCracked", "Sink", "Sunk"],
          "Layers": [{ "FromAny": [{ "To": "Sinks", "When": "Sink" }, { "To": "Rests", "When": "Default" }], "States": [{ "Name": "Rests" }, {
            "Name": "Sinks", "Clip": "Sinks", "Behaviours": [{ "type": "AnimationStateBehaviour", "m_StateID": "Sinks", "m_ProgressionCallbackDatas": [{ "m_CallBackID": "OnSunk", "m_ThresholdRatio": 0.5 }] }]
          }] }]
        }
        """;

    private const string Tile = """
        {
          "components": [
            { "type": "Animator", "Controller": "Moves" }, { "type": "AnimationController", "Animator": "." }, { "type": "PathObstacle", "ComponentEnabled": false }, "MeshRenderer",
            { "type": "ArenaCollectorTile", "NavMeshObstacle": ".", "ZoneDetectionReceiver": "Zone", "AnimationController": ".", "TileCollectibleAnchor": "Spot", "TileRenderer": "." }
          ],
          "children": [{ "name": "Zone", "components": ["ZoneDetectionReceiver"] }, { "name": "Spot" }]
        }
        """;

    private const string Field = """
        {
          "rows": { "tiles": { "x": [0, 2, 4, 6, 8] } },
          "components": [
            { "type": "ArenaCollectorTileController", "PreCrackedTiles": 0, "PreSunkTiles": 0, "Modules": ["One", "Two"], "Tiles": [{ "each tiles": "Tile${row}" }], "StartingTile": "Tile1", "SkipToStateOnPlayerStuck": "#Ends", "SetupStateID": "Begins", "StartGamePlayStateID": "Plays", "EndGamePlayStateID": "Ends" },
            {
              "type": "ArenaCollectorCollectiblesController", "StartCollectiblesCount": 3, "MaxConcurrentSpawn": 3, "SpawnInterval": 1000, "CollectibleOdds": [{ "m_ProbabilityClass": "res:Sweet", "m_Probability": 1 }],
              "SetupStateID": "Begins", "StartGamePlayStateID": "Plays", "EndGamePlayStateID": "Ends"
            }
          ],
          "states": [{ "name": "Waits" }, { "name": "Begins" }, { "name": "Plays" }, { "name": "Ends", "then": "Waits" }],
          "children": [
            { "each tiles": { "name": "Tile${row}", "use": "Tile", "at": ["$x", 0, 0] } },
            { "name": "One", "components": [{ "type": "ArenaCollectorModule", "ModuleGO": "One/Things", "ImmuneTiles": ["Tile5"] }], "children": [{ "name": "Things", "active": false }] },
            { "name": "Two", "components": [{ "type": "ArenaCollectorModule", "ModuleGO": "Two/Things" }], "children": [{ "name": "Things", "active": false }] }
          ]
        }
        """;

    private readonly ZoneDetectionCasterController _feet = Make<ZoneDetectionCasterController>("Feet");

    public ArenaCollectorTests()
    {
        Write("Sinks.clip.json", """{ "length": 0.2, "bones": { "Spot": { "move": [[0, 0], [0.2, 0, -1, 0]] } } }""");
        Write("Moves.asset.json", Moves);
        Write("Tile.template.json", Tile);
        Write("Sweet.template.json", """{ "states": [{ "name": "Lies" }] }""");
        SaveManager.Instance.Save(Key, 0, allowICloud: true);
    }

    [Fact]
    public void A_biscuit_cracks_at_the_first_step_and_goes_down_at_the_second_with_what_lies_on_it()
    {
        var field = Begin();
        var tiles = field.GetController<ArenaCollectorTileController>().Tiles;
        Step(tiles[1]);
        Assert.Equal((true, false), (tiles[1].IsCracked, tiles[1].IsLost));
        // Somebody was taken off it.
        tiles[1].GetComponentInChildren<ZoneDetectionReceiver>().OnZoneEntered(_feet);
        tiles[1].GetComponentInChildren<ZoneDetectionReceiver>().OnZoneCancelled(_feet);
        Assert.False(tiles[1].IsLost);
        Step(tiles[1]);
        Assert.Equal((true, false), (tiles[1].IsLost, tiles[1].HasSunk));
        Frames(30);
        Assert.True(tiles[1].HasSunk);
        Assert.Empty(tiles[1].TileCollectibleAnchor.Children);
        Step(tiles[4]);
        Step(tiles[4]);
        Assert.Equal((false, false), (tiles[4].IsCracked, tiles[4].IsLost));

        // After the round nothing breaks any more, and all is whole for the next.
        field.ForceEndCurrentState();
        Assert.False(tiles[1].HasSunk);
        Step(tiles[2]);
        Step(tiles[2]);
        Assert.False(tiles[2].IsCracked);
        Assert.All(tiles, static tile => Assert.DoesNotContain(tile.TileCollectibleAnchor.Children, static one => !one.IsMissing));
    }

    [Fact]
    public void Each_round_is_laid_out_another_way_whatever_was_saved()
    {
        foreach (var (saved, module, next) in new[] { (0, "One", 1), (1, "Two", 0), (7, "Two", 0), (-3, "Two", 0) })
        {
            SaveManager.Instance.Save(Key, saved, allowICloud: true);
            Assert.Equal(module, Begin().GetController<ArenaCollectorTileController>().SelectedModule.SceneObject.Name);
            Assert.Equal(next, SaveManager.Instance.Load(Key, -1));
        }
    }

    private void Step(ArenaCollectorTile tile)
    {
        var zone = tile.GetComponentInChildren<ZoneDetectionReceiver>();
        zone.OnZoneEntered(_feet);
        zone.OnZoneExited(_feet);
    }

    private WorldObject Begin()
    {
        var field = Place(Field);
        field.ForceEndCurrentState();
        field.ForceEndCurrentState();
        return field;
    }
}
