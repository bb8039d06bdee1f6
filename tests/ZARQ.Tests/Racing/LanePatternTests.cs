/*
 * Writes small assets and templates as text, loads them, and checks how tile patterns are read,
 * dealt out and overridden, and how a hit slows a sledge down. MakeLanes builds the generator for
 * the pattern tests and gives it the asset's patterns through SetupRuntimePatterns, which has to
 * happen before GetPattern is asked. The slowdown test makes its own sledge and moves time on by
 * hand with ManualUpdate.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.PatternGeneration;
using ZARQ.Racing;
using ZARQ.WorldObjects;
using static ZARQ.PatternGeneration.DeterministicTileObject;
using static ZARQ.Tests.Racing.Ways;

namespace ZARQ.Tests.Racing;

/// <summary>What lies in the lanes of a track, and what happens to who hits it.</summary>
public sealed class LanePatternTests : GameTest
{
    private DeterministicPatternGenerator MakeLanes()
    {
        // A dot has no entry in Letters and becomes NONE.
        Write("Lanes.asset.json", """
            {
              "type": "DeterministicTileObject", "GridHeight": 2, "Letters": { "o": "COIN", "#": "ICE_CHUNK" },
              "PatternSetup": [{
                "Name": "Hill", "TracksPatterns": [{ "Name": "EASY", "DifficultyPattern": [{ "Name": "gap", "Rows": ["o.o", ".#."] }, { "Name": "wall", "Rows": ["ooo", "##."] }, { "Name": "rest", "Rows": ["...", ".o."] }] }]
              }]
            }
            """);
        Write("Generator.template.json", """{ "components": [{ "type": "DeterministicPatternGenerator", "TileData": "Lanes" }] }""");
        var lanes = Life.Instantiate(Resources.Load<SceneObject>("Generator")).GetComponent<DeterministicPatternGenerator>();
        lanes.SetupRuntimePatterns(Resources.Load<DeterministicTileObject>("Lanes").PatternSetup, []);
        return lanes;
    }

    [Fact]
    public void Rows_are_read_as_one_sees_them_and_each_has_its_turn_before_one_comes_again()
    {
        var lanes = MakeLanes();
        // The last row as written comes first in the tiles: ".#." fills places 0 to 2 and "o.o"
        // places 3 to 5. The piece name only has to contain "Hill", and the index 0 picks "gap"
        // directly.
        Assert.Equal([eTileType.NONE, eTileType.ICE_CHUNK, eTileType.NONE, eTileType.COIN, eTileType.NONE, eTileType.COIN], lanes.GetPattern(ePatternDifficulty.EASY, "SledgeHill(Clone)", out _, 0));
        for (var round = 0; round < 5; round++)
        {
            // The order within a round is free, so the names are sorted before they are compared.
            // The draws are made only when Order runs through them.
            var names = Enumerable.Range(0, 3).Select(_ => { lanes.GetPattern(ePatternDifficulty.EASY, "SledgeHill", out var name); return name; });
            Assert.Equal(["gap", "rest", "wall"], names.Order());
        }
        Assert.Null(lanes.GetPattern(ePatternDifficulty.EASY, "Bend", out _));
    }

    [Fact]
    public void A_configuration_takes_arrangements_away_changes_them_and_brings_others()
    {
        var lanes = MakeLanes();
        var change = new TrackPieceOverrideData("Hill");
        change.InsertRemovedPatternOverride(new PatternOverride(ePatternDifficulty.EASY, "wall"));
        change.InsertAddedPatternOverride(new AddedPatternOverride(ePatternDifficulty.EASY, "gap", [eTileType.RAMP]));
        change.InsertAddedPatternOverride(new AddedPatternOverride(ePatternDifficulty.EASY, "new", [eTileType.COIN]));
        // This second setup has to replace the patterns MakeLanes put in, or "wall" would still
        // turn up. An added pattern with a known name, "gap", takes the place of the old one,
        // while "new" joins the rest.
        lanes.SetupRuntimePatterns(Resources.Load<DeterministicTileObject>("Lanes").PatternSetup, [change]);
        var all = new SortedDictionary<string, eTileType>();
        // Three patterns remain, so three draws bring each of them once.
        for (var i = 0; i < 3; i++)
        {
            var tiles = lanes.GetPattern(ePatternDifficulty.EASY, "Hill", out var name);
            all[name] = tiles[0];
        }
        Assert.Equal("gap RAMP, new COIN, rest NONE", string.Join(", ", all.Select(static one => $"{one.Key} {one.Value}")));
    }

    [Fact]
    public void Who_is_hit_twice_comes_back_to_the_speed_from_before_the_first_time()
    {
        Write("Sledge.template.json", """{ "components": ["ZARQVehicleBase", { "type": "Player", "Vehicle": ".", "_playerDriveType": "None" }, { "type": "DynamicTrackMovementHandler", "VehicleBase": ".", "Player": "." }] }""");
        Write("Slide.asset.json", """{ "type": "CollectibleSlideMinigameSettings", "PlayerSpeed": 10, "SpeedDecreaseRatio": 0.5, "SpeedDecreaseDuration": 1, "InvulnerabilityDuration": 0.5 }""");
        var settings = Resources.Load<CollectibleSlideMinigameSettings>("Slide");
        var sledge = Life.Instantiate(Resources.Load<SceneObject>("Sledge")).GetComponent<DynamicTrackMovementHandler>();
        sledge.Initialize(null);
        sledge.AttachToTrack(Lay("lane", Vector3.Zero, new Vector3(0, 0, 100)));
        sledge.SetVelocity(10);
        sledge.TriggerSlowdown(settings);
        Assert.Equal((5, true), (sledge.CurrentVelocity, sledge.IsInvulnerable));
        // After 0.6 s the invulnerability of 0.5 s is over but the slowdown of 1 s is not, so the
        // next hit counts while the sledge is still slow.
        sledge.ManualUpdate(0.6f);
        Assert.Equal((5, false), (sledge.CurrentVelocity, sledge.IsInvulnerable));
        // The second hit leaves the speed at 5 instead of halving it to 2.5, and starts the second
        // of slowness anew: still 5 after 0.9 s, and 10 again after 1.1 s.
        sledge.TriggerSlowdown(settings);
        sledge.ManualUpdate(0.9f);
        Assert.Equal(5, sledge.CurrentVelocity);
        sledge.ManualUpdate(0.2f);
        Assert.Equal(10, sledge.CurrentVelocity);
    }
}
