using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Behaviours that show, hide and move the parts of a thing.</summary>
public sealed class PartsOfThingsTests : WorldObjectTest
{
    private static string Shown(WorldObject thing) => string.Join(" ", thing.Transform.Children.Where(static child => child.SceneObject.ActiveSelf).Select(static child => child.SceneObject.Name));

    private WorldObject PlaceWith(string does, string components = "") => Place($$"""
        {
          "components": [{{components}}],
          "states": [{ "name": "First", "do": [{{does}}] }, { "name": "Second" }],
          "children": [{ "name": "A", "at": [1, 0, 0] }, { "name": "B", "at": [0, 2, 0] }, { "name": "C", "active": false }]
        }
        """);

    [Theory]
    [InlineData("""{ "type": "SetActiveBehaviour", "ToSet": ["C"] }""", "A B C", "A B C")]
    [InlineData("""{ "type": "SetActiveBehaviour", "ActiveTrue": false, "ToSet": ["A", "B"], "TriggerOnActivate": false, "TriggerOnDeactivate": true }""", "A B", "")]
    [InlineData("""{ "type": "SetActiveBehaviour", "ActiveTrue": false, "OneAfterAnother": true, "ToSet": ["C", "A", "B"] }""", "B", "B")]
    [InlineData("""{ "type": "RandomActiveBehaviour", "TriggerOnActivate": true, "SetActive": false, "RandomGameObjects": ["B"] }""", "A", "A")]
    [InlineData("""{ "type": "ObjectListRandomToggleBehaviour", "ObjectGroups": [{ "Objects": ["C"] }, { "Objects": ["A"] }] }""", "A B C", "A B C")]
    public void Parts_show_while_a_state_lasts_or_from_then_on(string does, string during, string after)
    {
        var thing = PlaceWith(does);
        Assert.Equal(during, Shown(thing));
        thing.ForceEndCurrentState();
        Assert.Equal(after, Shown(thing));
    }

    [Fact]
    public void One_of_several_shows_and_no_other()
    {
        var thing = PlaceWith("""{ "type": "ObjectListRandomToggleBehaviour", "ResetOnDeactivate": false, "ObjectGroups": [{ "Objects": ["A", "B", "C"] }] }""");
        for (var i = 0; i < 20; i++)
        {
            Assert.Single(thing.Transform.Children, static child => child.SceneObject.ActiveSelf);
            thing.ForceEndCurrentState();
            thing.ForceRestartContext();
        }
    }

    [Fact]
    public void A_part_keeps_its_distance_however_the_other_turns()
    {
        var thing = PlaceWith("""{ "type": "WorldPositionOffsetBehaviour", "TransformToOffset": "A", "TransformToOffsetFrom": "B", "UseStartingOffset": true, "ResetRotationEveryUpdate": true }""");
        var (follower, leader) = (thing.Transform.Find("A"), thing.Transform.Find("B"));
        leader.Position = new Vector3(5, 5, 5);
        leader.LocalEuler = new Vector3(90, 90, 0);
        Turn();
        Assert.Equal((new Vector3(6, 3, 5), Quaternion.Identity), (follower.Position, follower.Rotation));
    }

    [Fact]
    public void A_part_comes_after_another_only_while_it_is_told_to()
    {
        var thing = PlaceWith("\"FollowTransformBehaviour\"", """{ "type": "FollowTransformController", "FollowPosition": true, "TransformToMove": "A", "PositionToFollow": "B", "PositionSmoothTime": 0.1, "IsEnabled": false }""");
        var (follower, leader) = (thing.Transform.Find("A"), thing.Transform.Find("B"));
        Assert.Equal(leader.Position, follower.Position);
        leader.Position = new Vector3(3, 0, 0);
        for (var i = 0; i < 60; i++)
        {
            Frames(1);
            Turn(1 / 60f);
        }
        Assert.True(Vector3.Distance(leader.Position, follower.Position) < 0.01f);
        thing.ForceEndCurrentState();
        leader.Position = new Vector3(9, 0, 0);
        Frames(1);
        Turn();
        Assert.True(Vector3.Distance(leader.Position, follower.Position) > 5);
    }

    [Fact]
    public void Time_runs_as_always_again_when_the_thing_that_slowed_it_has_gone()
    {
        var time = new TimescaleService();
        time.Initialize();
        Locator.Set(time);
        var thing = PlaceWith("""{ "type": "TimescaleBehaviour", "TimescaleTarget": 0.3 }""");
        thing.GetBehaviour<TimescaleBehaviour>().TriggerBehavior();
        Assert.Equal(0.3f, Clock.Scale);
        Destroy(thing.SceneObject);
        Frames(1);
        Assert.Equal(1, Clock.Scale);
        time.Dispose();
    }

    [Fact]
    public void Shadows_reach_as_far_as_always_again_when_the_thing_that_changed_it_has_gone()
    {
        var usual = SunLight.ShadowDistance;
        var thing = PlaceWith("""{ "type": "QualitySettingsBehaviour", "shadowDistance": 99 }""");
        thing.GetBehaviour<QualitySettingsBehaviour>().TriggerBehavior();
        Assert.Equal(99, SunLight.ShadowDistance);
        Destroy(thing.SceneObject);
        Frames(1);
        Assert.Equal(usual, SunLight.ShadowDistance);
    }

    [Theory]
    [InlineData("false", 10)]
    [InlineData("true", 5)]
    public void A_burst_can_wait_until_the_last_one_has_gone(string waits, int seen)
    {
        var thing = PlaceWith($$"""{ "type": "WorldObjectParticleBehaviour", "TriggerOnce": false, "dontPlayIfAlreadyPlaying": {{waits}} }""",
            """{ "type": "ParticleEmitter", "PlaysOnEnable": false, "IsLooping": false, "Duration": 0.1, "Rate": 0, "Burst": 5, "Lifetime": [9, 9] }""");
        var (burst, particles) = (thing.GetBehaviour<WorldObjectParticleBehaviour>(), thing.GetComponent<ParticleEmitter>());
        burst.AddParticleSystem(particles);
        burst.TriggerBehavior();
        Frames(2, 0.1f);
        burst.TriggerBehavior();
        Assert.Equal(seen, particles.Count);
    }

    [Fact]
    public void A_thing_is_painted_and_what_looked_the_same_keeps_its_colour()
    {
        var duplicator = new MaterialDuplicator();
        Locator.Set(duplicator);
        Write("Wall.material.json", """{ "shader": "Plain" }""");
        const string wall = """{ "type": "MeshRenderer", "SharedMaterials": ["Wall"] }""";
        var thing = Place($$"""
            {
              "states": [{ "name": "First", "do": [{ "type": "ChangeMaterialShaderPropertyBehaviour", "MaterialToModify": "A", "MoreMaterialToModify": ["B"], "ShaderTypeToModify": "COLOR", "TagToModify": "_Color", "Color": "#ff0000" }] }],
              "children": [{ "name": "A", "components": [{{wall}}] }, { "name": "B", "components": [{{wall}}] }, { "name": "C", "components": [{{wall}}] }]
            }
            """);
        thing.GetBehaviour<ChangeMaterialShaderPropertyBehaviour>().TriggerBehavior();
        Assert.Equal([true, true, false], thing.Transform.Children.Select(static part => part.GetComponent<MeshRenderer>().SharedMaterials[0].GetColor("_Color").Equals(Color.Red)));
    }

    [Fact]
    public void Only_some_things_can_be_done_while_the_game_is_being_explained()
    {
        var service = new InteractionService();
        Assert.True(service.IsInteractionTypeEnabled(eInteractionType.SOCCER));
        service.SetToFtuxMode();
        Assert.Equal((false, true), (service.IsInteractionTypeEnabled(eInteractionType.SOCCER), service.IsInteractionTypeEnabled(eInteractionType.JUMP_PAD)));
        service.EnableInteractionType(eInteractionType.SOCCER);
        Assert.True(service.IsInteractionTypeEnabled(eInteractionType.SOCCER));
        service.SetToDisabledMode();
        Assert.DoesNotContain(InteractionService.ALL_INTERACTION_TYPES, service.IsInteractionTypeEnabled);
        service.SetToDefaultMode();
        Assert.All(InteractionService.ALL_INTERACTION_TYPES, type => Assert.True(service.IsInteractionTypeEnabled(type)));
    }
}
