using Engine.Objects;
using ZARQ.Tests.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>A round on the field of biscuits doesn't go on for who can't get anywhere.</summary>
public sealed class ArenaCutOffTests : MeadowTest
{
    private const string Field = """
        {
          "at": [1, 0, 2],
          "components": [{ "type": "ArenaCollectorTileController", "PreCrackedTiles": 0, "PreSunkTiles": 0, "Modules": ["Goals"], "StartingTile": "Tile", "SkipToStateOnPlayerStuck": "#Ends", "SetupStateID": "Begins", "StartGamePlayStateID": "Plays", "EndGamePlayStateID": "Ends" }],
          "states": [{ "name": "Waits" }, { "name": "Begins" }, { "name": "Plays" }, { "name": "Ends" }],
          "children": [
            { "name": "Tile", "components": ["ArenaCollectorTile"] },
            { "name": "Goals", "components": [{ "type": "ArenaCollectorModule", "ModuleNavMeshAnchors": ["Goals/Near", "Goals/Far"] }], "children": [{ "name": "Near", "at": [2, 0, 0] }, { "name": "Far", "at": [20, 0, 0] }] },
            { "name": "Hole", "components": [{ "type": "PathObstacle", "Center": [0, 0, 5], "Size": [11, 2, 1] }, { "type": "PathObstacle", "Center": [0, 0, -5], "Size": [11, 2, 1] }, { "type": "PathObstacle", "Center": [5, 0, 0], "Size": [1, 2, 11] }, { "type": "PathObstacle", "Center": [-5, 0, 0], "Size": [1, 2, 11] }] }
          ]
        }
        """;

    [Theory]
    [InlineData(2, "Plays")]
    [InlineData(9, "Ends")]
    public void The_round_ends_when_no_goal_is_within_reach(float nearest, string state)
    {
        Begin();
        Write("Field.template.json", Field.Replace("[2, 0, 0]", $"[{nearest}, 0, 0]", System.StringComparison.Ordinal));
        var field = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Field")).GetComponent<WorldObject>();
        field.Initialize();
        field.ForceEndCurrentState();
        field.ForceEndCurrentState();
        for (var frame = 0; frame < 200; frame++)
        {
            Run(1);
            field.GetController<ArenaCollectorTileController>().UpdateController(1 / 60f);
        }
        Assert.Equal(state, field.Context.CurrentWorldObjectState.StateId);
    }
}
