using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Parts that a thing loads and gives back, and the looks that are its own.</summary>
public sealed class LoadedPartsTests : WorldObjectTest
{
    private const string Thing = """
        {
          "components": [CONTROLLER],
          "states": [{ "name": "First", "do": [
            { "type": "LocalAssetBehaviour", "Anchors": ["A", "B"], "OnLoadedBehaviour": { "type": "Teller", "Name": "loaded" } },
            { "type": "LocalAssetBehaviour", "Anchors": ["A", "B"], "TriggerAction": "Instantiate", "OnInstantiatedBehaviour": { "type": "Teller", "Name": "placed" } },
            { "type": "LocalAssetBehaviour", "Anchors": ["A", "B"], "TriggerAction": "Reposition", "repositionAnchor": "There" },
            { "type": "LocalAssetBehaviour", "Anchors": ["A", "B"], "TriggerAction": "Destroy", "onDestroyBehaviour": { "type": "Teller", "Name": "gone" }, "noOnDestroyIfInAssetStateId": ["Kept"] }
          ] }],
          "children": [
            { "name": "A", "at": [1, 0, 0], "components": [{ "type": "LocalAssetAnchor", "assetReference": "Guest" }] }, { "name": "B", "components": [{ "type": "LocalAssetAnchor", "assetReference": "Guest" }] },
            { "name": "There", "at": [0, 5, 0], "size": 2 }
          ]
        }
        """;

    [Fact]
    public void They_are_loaded_placed_moved_and_taken_away_and_each_time_somebody_hears_of_it()
    {
        Write("Guest.template.json", """{ "components": [], "states": [{ "name": "Waits" }, { "name": "Kept" }] }""");
        var thing = Place(Thing.Replace("CONTROLLER", "\"LocalAssetController\""));
        var steps = thing.GetBehaviours<LocalAssetBehaviour>();
        steps[0].TriggerBehavior();
        Frames(3);
        ExpectTold("loaded triggered");
        steps[1].TriggerBehavior();
        ExpectTold("placed triggered");
        var guests = thing.GetComponentsInChildren<WorldObject>().Skip(1).ToList();
        steps[2].TriggerBehavior();
        Assert.All(guests, static guest => Assert.Equal((new Vector3(0, 5, 0), new Vector3(2, 2, 2)), (guest.Transform.Position, guest.Transform.LossyScale)));
        steps[3].TriggerBehavior();
        ExpectTold("gone triggered");
        Assert.DoesNotContain(guests, Alive);
        steps[3].TriggerBehavior();
        ExpectTold();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Without_a_controller_nothing_is_loaded()
    {
        Write("Guest.template.json", "{}");
        Place(Thing.Replace("CONTROLLER", "")).GetBehaviours<LocalAssetBehaviour>()[0].TriggerBehavior();
        Assert.Contains("no LocalAssetController found", Assert.Single(Complaints));
        ExpectTold();
    }

    [Theory]
    [InlineData("\"ChangeMaterialPropertyController\"")]
    [InlineData("")]
    public void Only_the_thing_itself_changes_its_looks_some_at_once_and_the_last_over_time(string controller)
    {
        var duplicator = new MaterialDuplicator();
        Locator.Set(duplicator);
        Write("Shaders/Plain.shader", "color _Color #ffffff\nfloat _Glow 0\nsurface:\nvoid surface(inout Surface s) { s.color = _Color.rgb; }");
        Write("Paint.material.json", """{ "shader": "Plain" }""");
        var template = """
            {
              "components": [CONTROLLER],
              "states": [{ "name": "First", "do": [{
                "type": "ChangeMaterialShaderPropertyBehaviour", "MaterialToModify": "A", "MoreMaterialToModify": ["B"], "ShaderTypeToModify": "COLOR", "TagToModify": "_Color", "Color": "#ff0000",
                "OtherShaderTypesToModify": [{ "ShaderType": "FLOAT", "Tag": "_Glow" }], "Float": 2, "modifyTagOverTime": true, "duration": 1
              }] }],
              "children": [{ "name": "A", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Paint"] }] }, { "name": "B", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Paint"] }] }]
            }
            """.Replace("CONTROLLER", controller);
        var (changed, other) = (Place(template), Place(template));
        changed.GetBehaviour<ChangeMaterialShaderPropertyBehaviour>().TriggerBehavior();
        var shown = changed.GetComponentsInChildren<Renderer>().Select(static renderer => renderer.SharedMaterials[0]).Distinct();
        var paint = Assert.Single(shown);
        Assert.Equal((new Color(1, 0, 0), 0f), (paint.GetColor("_Color"), paint.GetFloat("_Glow")));
        Frames(90);
        Assert.Equal(2, paint.GetFloat("_Glow"));
        Assert.Equal(new Color(1, 1, 1), other.GetComponentInChildren<Renderer>().SharedMaterials[0].GetColor("_Color"));
    }
}
