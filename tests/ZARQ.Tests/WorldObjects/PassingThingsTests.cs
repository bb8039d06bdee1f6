using System;
using System.Collections;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.PatternGeneration;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What hangs onto something else, passes by, brings things to collect, or changes its looks.</summary>
public sealed class PassingThingsTests : WorldObjectTest
{
    private WorldObject PlaceWith(string does, string more = "") => Place($$"""
        {
          "states": [{ "name": "First", "do": [{{does}}] }, { "name": "Second" }],
          "children": [{ "name": "A", "at": [1, 0, 0], "components": ["MeshRenderer"] }, { "name": "B", "at": [0, 2, 0] }, { "name": "C", "at": [0, 0, -4] }, { "name": "Rear", "at": [0, 0, 3] }{{more}}]
        }
        """);

    private static string Places(WorldObject thing, params string[] parts) => string.Join(" ", parts.Select(part => $"{thing.Transform.Find(part).Position.Z:0.#}"));

    [Theory]
    [InlineData("", 0, 3, "B")]
    [InlineData(""", "ResetLocalPosition": false""", 1, 1, "B")]
    [InlineData(""", "RevertParentAfterPositionReset": true""", 0, 3, "A")]
    public void A_part_comes_to_hang_onto_another_or_is_only_put_there(string more, float x, float y, string under)
    {
        var thing = PlaceWith($$"""{ "type": "ChangeParentBehaviour", "AnchorChangingParent": "A", "NewParent": "B", "LocalPositionOffset": [0, 1, 0]{{more}} }""");
        var part = thing.Transform.Find("A") is { } own && Alive(own) ? own : thing.Transform.Find("B/A");
        Assert.Equal(new Vector3(x, y, 0), part.Position);
        Assert.Equal(under == "B" ? thing.Transform.Find("B") : thing.Transform, part.Parent);
    }

    [Fact]
    public void A_background_that_has_passed_comes_in_again_at_the_other_end()
    {
        var thing = PlaceWith("""{ "type": "BackgroundScrollingBehaviour", "elementsToScroll": ["A", "B", "C"], "distanceBetweenElements": 5, "scrollSpeed": -1, "scrollDirection": [0, 0, 2], "centerAnchor": "Rear", "rearAnchor": "Rear" }""");
        Assert.Equal("3 8 13", Places(thing, "A", "B", "C"));
        Turn(1);
        Assert.Equal("2 7 12", Places(thing, "A", "B", "C"));
        Turn(1);
        Assert.Equal("16 6 11", Places(thing, "A", "B", "C"));
    }

    [Fact]
    public void Far_layers_pass_slowly_and_come_in_again_where_they_began()
    {
        var thing = PlaceWith("""{ "type": "ParallaxBackgroundBehaviour", "scrollDirection": [0, 0, -1], "rearAnchor": "Rear", "items": [{ "ToMove": ["B"], "MoveSpeed": 1, "StartAnchor": "Far" }, { "ToMove": ["C"], "MoveSpeed": 4, "StartAnchor": "Far" }] }""", """, { "name": "Far", "at": [0, 0, 20] }""");
        thing.Transform.Find("B").Position = thing.Transform.Find("C").Position = new Vector3(0, 0, 10);
        Turn(1);
        Assert.Equal("9 6", Places(thing, "B", "C"));
        Turn(1);
        Assert.Equal("8 20", Places(thing, "B", "C"));
    }

    [Fact]
    public void A_conveyor_brings_new_patterns_and_every_third_time_a_better_one()
    {
        Write("Usual.template.json", """{ "states": [{ "name": "Lies", "do": [{ "type": "CollectableBehavior", "score": 2 }] }] }""");
        Write("Bonus.template.json", "{}");
        Write("Special.template.json", "{}");
        Write("Lane.asset.json", """{ "type": "SimpleTileObject", "patternReferences": ["Usual"], "bonusPatternReferences": ["Bonus"], "specialPatternReferences": ["Special"] }""");
        var thing = Place("""
            {
              "states": [{ "name": "Runs", "do": [{ "type": "ScrollerSpawnerBehaviour", "simplePatternGenerator": "Patterns", "moveSpeed": -5, "secondsBetweenCatchups": 5.5, "firstElementAnchor": "Start", "rearAnchor": "Start",
                "items": [{ "ToMove": "A" }, { "ToMove": "B" }] }] }, { "name": "Stands" }],
              "children": [{ "name": "A" }, { "name": "B" }, { "name": "Start", "at": [0, 0, 4] }, { "name": "Patterns", "components": [{ "type": "SimplePatternGenerator", "tileData": "Lane", "useBonusPatterns": true, "amountOfPatternsForBonus": 2 }] }]
            }
            """);
        var came = "";
        for (var i = 0; i < 7; i++)
        {
            Turn(1);
            Frames(3);
            var newest = thing.Transform.Find(i % 2 == 0 ? "A" : "B");
            came += newest.Children.Last().SceneObject.Name[0];
            // No more of them than elements.
            Assert.InRange(thing.Transform.Find("A").ChildCount + thing.Transform.Find("B").ChildCount, 1, 2);
        }
        // After five seconds without any catch comes a special one.
        Assert.Equal("UUBUUSB", came);
        thing.ForceEndCurrentState();
        Frames(1);
        Assert.Equal(0, thing.Transform.Find("A").ChildCount + thing.Transform.Find("B").ChildCount);
    }

    [Fact]
    public void Who_collects_all_things_of_a_pattern_finds_one_more()
    {
        var (first, second, more) = (PlaceWith("\"CollectableBehavior\""), PlaceWith("\"CollectableBehavior\""), PlaceWith("\"Teller\""));
        more.SetObjectActive(false);
        var pattern = Place("""{ "components": [{ "type": "PatternController", "spawnComboWO": true }], "states": [{ "name": "Only" }] }""").GetController<PatternController>();
        Set(pattern, "_collectables", new System.Collections.Generic.List<WorldObject> { first, second });
        Set(pattern, "_comboCollectable", more);
        first.GetBehaviour<CollectableBehavior>().TriggerBehavior();
        Assert.False(more.SceneObject.ActiveSelf);
        second.GetBehaviour<CollectableBehavior>().TriggerBehavior();
        Assert.True(more.SceneObject.ActiveSelf);

        static void Set(object owner, string field, object value)
            => owner.GetType().GetField(field, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(owner, value);
    }

    [Fact]
    public void A_blend_goes_to_and_fro_and_leaves_no_trace()
    {
        Write("Shaders/Blend.shader", "float _Blend 0\nsurface:\nvoid surface(inout Surface s) {}");
        var material = new Material(Engine.Drawing.Shader.Find("Blend"));
        var thing = PlaceWith("""{ "type": "TextureBlendBehaviour", "Renderer": "A", "Duration": 2, "isLooping": true, "BlendTo": 0.8 }""");
        thing.Transform.Find("A").SceneObject.GetComponent<MeshRenderer>().SharedMaterials = [material];
        Turn(1);
        Assert.Equal(0.4f, material.GetFloat("_Blend"), 0.01f);
        Turn(1.1f);
        Assert.Equal(0, material.GetFloat("_Blend"), 0.01f);
        Turn(1);
        Assert.Equal(0.4f, material.GetFloat("_Blend"), 0.01f);
        Destroy(thing.SceneObject);
        Frames(1);
        Assert.Equal(0, material.GetFloat("_Blend"));
    }

    [Theory]
    [InlineData("0.5,0.25,0,1", 0.5f)]
    [InlineData("", 1)]
    [InlineData("red,green,blue,1", 1)]
    public void A_thing_remembers_the_colour_of_the_pup_that_came(string saved, float red)
    {
        var thing = PlaceWith("""{ "type": "WorldObjectRecolorByCharacterDefinitionBehaviour", "saveColor": true, "recolorables": [{ "useDragonFXColor": true, "particleSystemsToRecolor": ["Sparks"] }] }""",
            """, { "name": "Sparks", "components": [{ "type": "ParticleEmitter", "StartColor": "#ffffff80" }] }""");
        var (colour, sparks) = (thing.GetBehaviour<WorldObjectRecolorByCharacterDefinitionBehaviour>(), thing.Transform.Find("Sparks").SceneObject.GetComponent<ParticleEmitter>());
        colour.Deserialize(new Hashtable { [WorldObjectRecolorByCharacterDefinitionBehaviour.ColorSaveKey] = saved });
        Assert.Equal((red, 0.5f), (sparks.StartColor.R, sparks.StartColor.A), static (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.01f);
        Assert.Equal(red == 1 ? "1,1,1,1" : saved, colour.Serialize()[WorldObjectRecolorByCharacterDefinitionBehaviour.ColorSaveKey]);
    }

    [Fact]
    public void A_garland_has_flags_along_its_rope_and_takes_them_with_it()
    {
        var garland = Place("""
            {
              "components": [{ "type": "Garland", "GarlandStartAnchor": "From", "GarlandEndAnchor": "To", "GarlandBezierPath": "Rope", "RopeRenderer": "Rope", "FlagTemplate": "Flag", "DistanceBetweenFlags": 0.2, "FlagSizes": [{ "FlagSize": [1, 1, 1], "DistanceFromCenter": 0.4 }] }],
              "states": [{ "name": "Only" }],
              "children": [{ "name": "From" }, { "name": "To", "at": [10, 0, 0] }, { "name": "Rope", "components": ["BezierPath", "LineRenderer"] }, { "name": "Flag", "active": false, "components": ["MeshRenderer"] }]
            }
            """).SceneObject.GetComponent<Garland>();
        garland.Initialize();
        Assert.InRange(garland.Flags.Count, 8, 10);
        Assert.All(garland.Flags, static flag => Assert.InRange(flag.m_FlagRenderer.Transform.Position.Y, -1, 0.1f));
        Assert.True(garland.Flags.Zip(garland.Flags.Skip(1), static (one, next) => next.m_FlagRenderer.Transform.Position.X - one.m_FlagRenderer.Transform.Position.X).All(static gap => gap > 0.7f));
        garland.Dispose();
        Assert.Equal(4, garland.Transform.ChildCount);
    }

    [Fact]
    public void A_track_lies_piece_by_piece_and_all_of_it_goes_with_its_state()
    {
        Write("Piece.template.json", """
            { "components": [{ "type": "CameraSpawnObjectController", "StartLimit": "From", "EndLimit": "To" }], "states": [{ "name": "Lies" }], "children": [{ "name": "From" }, { "name": "To", "at": [0, 0, 6] }] }
            """);
        var thing = Place("""
            {
              "states": [
                { "name": "Waits" },
                { "name": "Lays", "do": [{ "type": "CameraBasedSpawningBehaviour", "SpawnAnchor": "Anchor", "SpawnablesAddressableSelector": "Anchor", "FollowingObjectBufferCount": 2, "EndStateOnFirstSpawn": false }] },
                { "name": "Is over" }
              ],
              "children": [{ "name": "Anchor", "components": [{ "type": "RandomAddressableSelector", "availableAssetReferences": ["Piece"] }] }]
            }
            """);
        thing.ForceEndCurrentState();
        var (lane, gone) = (thing.GetBehaviour<CameraBasedSpawningBehaviour>(), 0);
        lane.OnObjectDespawned += _ => gone++;
        lane.TriggerBehavior();
        Frames(10);
        Assert.Equal(3, lane.ObjectsSpawned);
        Assert.Equal([0, 6, 12], lane.SpawnedObjects.Select(piece => MathF.Round(piece.Asset.Transform.Position.Z - lane.SpawnedObjects[0].Asset.Transform.Position.Z)));
        Assert.Equal(12, lane.GetSpawnPosition().Z, 0.1f);
        thing.ForceEndCurrentState();
        Frames(1);
        Assert.Equal((3, 0), (gone, thing.Transform.Find("Anchor").ChildCount));
    }
}
