using Engine.Objects;
using ZARQ.WorldObjects;
using static ZARQ.Utilities.SandboxModeGameEvent;
using static ZARQ.WorldObjects.FruitController.eFruitType;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Treats, juice and flowers that one comes upon.</summary>
public sealed class FindsTests : WorldObjectTest
{
    private const string Treat = """{ "components": ["TreatsSandboxModeReceiveGameEventController"], "states": [{ "name": "Lies", "do": ["Teller"] }] }""";

    [Fact]
    public void Treats_are_away_as_long_as_the_town_is_a_race_track_and_those_that_were_taken_stay_away()
    {
        var (treat, taken) = (Place(Treat), Place(Treat));
        taken.SceneObject.SetActive(false);
        SendEvent(SandboxMode.Racing, treat);
        Assert.False(treat.SceneObject.ActiveSelf);
        var late = Place(Treat);
        Assert.False(late.SceneObject.ActiveSelf);
        SendEvent(SandboxMode.RailShooter, treat);
        SendEvent(SandboxMode.Sandbox, treat);
        Assert.Equal((true, false, true), (treat.SceneObject.ActiveSelf, taken.SceneObject.ActiveSelf, late.SceneObject.ActiveSelf));
    }

    [Fact]
    public void A_race_that_is_left_with_its_town_hides_nothing_in_the_next()
    {
        var treat = Place(Treat);
        SendEvent(SandboxMode.Racing, treat);
        Life.DestroyNow(treat.SceneObject);
        Frames(1);
        Assert.True(Place(Treat).SceneObject.ActiveSelf);
    }

    [Fact]
    public void Treats_come_back_when_the_place_goes_that_has_made_the_town_a_shooting_range()
    {
        var treat = Place(Treat);
        var range = Place("""{ "states": [{ "name": "Opens", "do": [{ "type": "WorldObjectTriggerBehaviour", "TriggerOnActivate": true, "TriggerOnCollision": false, "TriggerOnZoneEnter": false, "BehaviorsToTrigger": [{ "type": "SandboxModeGameEventBehaviour", "NewMode": "RailShooter" }] }] }] }""");
        Frames(2);
        Assert.False(treat.SceneObject.ActiveSelf);
        Life.DestroyNow(range.SceneObject);
        Frames(1);
        Assert.True(treat.SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(NONE, RED, RED)]
    [InlineData(BLUE, NONE, BLUE)]
    [InlineData(BLUE, YELLOW, GREEN)]
    [InlineData(RED, BLUE, MAGENTA)]
    [InlineData(YELLOW, RED, ORANGE)]
    [InlineData(GREEN, RED, GREEN)]
    public void Two_fruits_make_a_third_colour(FruitController.eFruitType one, FruitController.eFruitType two, FruitController.eFruitType mixed)
        => Assert.Equal(mixed, SmoothieColorData.MixFruits(one, two));

    [Fact]
    public void Flowers_pop_up_at_all_their_places_the_outer_ring_later()
    {
        Write("Daisy.template.json", "{}");
        var pile = Place("""
            {
              "states": [{ "name": "Melts", "do": [{ "type": "SnowPileFlowerPayoffController", "TriggerOnActivate": true, "RingSpawnInterval": 0.5, "FlowerVisuals": [{ "m_Flower": "Daisy" }], "FlowerRings": [{ "m_SpawnAnchors": ["Inner"] }, { "m_SpawnAnchors": ["Outer"] }] }] }],
              "children": [{ "name": "Inner" }, { "name": "Outer" }]
            }
            """);
        Frames(12);
        Assert.True(SizeAt("Inner") > 0.5f);
        Assert.Equal(0, SizeAt("Outer"));
        Frames(60);
        Assert.Equal(1, SizeAt("Outer"), 0.01f);

        float SizeAt(string place) => pile.Transform.Find(place).Children[0].LocalScale.Y;
    }
}
