using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldMap;
using ZARQ.Worlds;

namespace ZARQ.Tests.WorldMap;

/// <summary>Where the worlds lie on the globe, and which cards go with them.</summary>
public sealed class WorldMapTests : GameTest
{
    private readonly List<(string World, Location Place)> _seen = [];

    private WorldMapScroller MakeGlobe()
    {
        Write("Globe.template.json", """
            {
              "components": [{
                "type": "WorldMapScroller", "_scrollAnchor": "Ball",
                "_worldLeftToRightOrder": [
                  { "WorldType": "GRANDHOLM_CASTLE", "RotationData": { "Angle": 0, "EdgeThreshold": [10, 20] }, "OverrideLocationScrollData": [{ "Location": "GrandholmCastle", "RotationData": { "Angle": 7 } }] },
                  { "WorldType": "HARBOR_VALE", "RotationData": { "Angle": 50, "EdgeThreshold": [30, 30] }, "OverrideLocationScrollData": [
                    { "Location": "Spirehold", "RotationData": { "Angle": 40, "EdgeThreshold": [5, 5] } }, { "Location": "Beach", "RotationData": { "Angle": 60, "EdgeThreshold": [5, 5] } },
                    { "Location": "TolbosMountain", "RotationData": { "Angle": 51, "EdgeThreshold": [1, 1] } }] },
                  { "WorldType": "SAUR_VALE", "RotationData": { "Angle": 100, "EdgeThreshold": [20, 10] } }
                ]
              }],
              "children": [{ "name": "Ball" }]
            }
            """);
        var globe = Instantiate(Resources.Load<SceneObject>("Globe")).GetComponent<WorldMapScroller>();
        globe.WorldChanged += (world, place, isGlobe) => _seen.Add((world, place));
        return globe;
    }

    [Theory]
    [InlineData("HARBOR_VALE", Location.None, 0.5f)]
    [InlineData("HARBOR_VALE", Location.Beach, 0.6f)]
    // A place that stands alone for its world lies where the world lies.
    [InlineData("GRANDHOLM_CASTLE", Location.GrandholmCastle, 0)]
    [InlineData("SAUR_VALE", Location.None, 1)]
    [InlineData("TOLBO_MOUNTAIN", Location.None, 0.51f)]
    [InlineData("BRUMBO", Location.None, 0)]
    public void Each_world_has_its_place_on_the_way(string world, Location location, float ratio)
        => Assert.Equal(ratio, MakeGlobe().GetWorldLerpValue((World)world, location), 1e-5f);

    [Theory]
    [InlineData(0.1f, "GRANDHOLM_CASTLE", Location.GrandholmCastle)]
    // The edge belongs to the next.
    [InlineData(0.2f, "HARBOR_VALE", Location.None)]
    [InlineData(0.35f, "HARBOR_VALE", Location.Spirehold)]
    [InlineData(0.45f, "HARBOR_VALE", Location.None)]
    [InlineData(0.8f, "SAUR_VALE", Location.None)]
    public void Whoever_turns_the_globe_is_told_what_he_looks_at(float ratio, string world, Location location)
    {
        var globe = MakeGlobe();
        globe.MoveWithPercentageWithCallback(ratio);
        Assert.Equal([(world, location)], _seen);
        Assert.Equal(100 * ratio, globe.GetLerpedRotation(ratio).Z, 1e-3f);
    }

    [Fact]
    public void A_finger_turns_it_no_further_than_to_its_ends()
    {
        var globe = MakeGlobe();
        globe.Move(new Vector2(300, 40));
        Assert.Equal(0.3f, globe.CurrentPercentage, 1e-5f);
        globe.Move(new Vector2(5000, 0));
        Assert.Equal(1, globe.CurrentPercentage);
        globe.Move(new Vector2(-9000, 0));
        Assert.Equal(0, globe.CurrentPercentage);
    }

    [Fact]
    public void Places_that_are_switched_off_are_read_by_their_names()
    {
        Write("Configs/WorldMapConfiguration.json", """{ "DisabledLocations": ["Beach", "Nowhere"] }""");
        var configuration = DataAsset.Create<WorldMapConfiguration>();
        configuration.Load();
        Assert.Equal([Location.Beach], configuration.Data.DisabledLocations);
    }
}
