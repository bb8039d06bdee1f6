using System.Collections;
using ZARQ.WorldObjects;
using static ZARQ.WorldObjects.BaseDressupController;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What figures wear, and what of it is found again.</summary>
public sealed class DressUpTests : WorldObjectTest
{
    private const string Snowman = """{ "components": [{ "type": "SnowmanController", "CustomSaveID": "x" }], "states": [{ "name": "Stands", "do": ["Teller"] }] }""";

    private const string Armour = """{ "components": [{ "type": "ArmorController", "CustomSaveID": "x", "ignoreBodyPartList": ["Nose", "Neck"] }], "states": [{ "name": "Stands", "do": ["Teller"] }] }""";

    private const string Beast = """
        {
          "components": [{ "type": "DinoDressupController", "CustomSaveID": "x", "TRexRenderers": ["Rex#MeshRenderer"], "RhinoRenderers": ["Rhino#MeshRenderer"], "TintTextures": [{}, {}, {}] }],
          "states": [{ "name": "Stands", "do": ["Teller"] }],
          "children": [{ "name": "Rex", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Hide"] }] }, { "name": "Rhino", "components": [{ "type": "MeshRenderer", "SharedMaterials": ["Hide"] }] }]
        }
        """;

    private T Make<T>(string template) where T : BaseDressupController => Place(template).GetController<T>();

    [Theory]
    [InlineData(Snowman, 4)]
    [InlineData(Armour, 2)]
    public void A_figure_is_done_when_all_that_it_has_is_dressed(string template, int parts)
    {
        var figure = Make<BaseDressupController>(template);
        foreach (var part in new[] { DressupBodyPart.Nose, DressupBodyPart.Neck, DressupBodyPart.Arm, DressupBodyPart.Head })
        {
            Assert.False(figure.IsDecorationComplete);
            figure.SetDressupPartVisual(part, DecorVisualType.Broom, playVOAndFX: true);
        }
        Assert.True(figure.IsDecorationComplete);
        Assert.Equal(parts, figure.Serialize().Count);
        figure.ResetCurrentDecorations();
        Assert.False(figure.IsDecorationComplete);
    }

    [Fact]
    public void What_was_saved_is_worn_again_and_nonsense_is_left_out()
    {
        var figure = Make<SnowmanController>(Snowman);
        figure.SetDressupPartVisual(DressupBodyPart.Nose, DecorVisualType.Carrot, playVOAndFX: false);
        figure.Deserialize(new Hashtable { ["DRESSUP_Head_DECORATION_x"] = DecorVisualType.Cap, ["DRESSUP_Neck_DECORATION_x"] = 4711, ["DRESSUP_Arm_DECORATION_x"] = "twig", ["DRESSUP_Arm_DECORATION_y"] = 1 });
        Assert.Equal((DecorVisualType.Cap, DecorVisualType.Carrot, DecorVisualType.None, DecorVisualType.None),
            (figure.GetDressupPartVisual(DressupBodyPart.Head), figure.GetDressupPartVisual(DressupBodyPart.Nose), figure.GetDressupPartVisual(DressupBodyPart.Neck), figure.GetDressupPartVisual(DressupBodyPart.Arm)));
    }

    [Fact]
    public void Colour_makes_a_pattern_of_a_plain_beast_and_both_are_found_again()
    {
        Write("Hide.material.json", """{ "shader": "TwoColors" }""");
        var beast = Make<DinoDressupController>(Beast);
        beast.SetColor(new(1, 0.5f, 0), main: true, tryPlayVoAndSfx: false);
        Assert.Equal(2, beast.GetTexture());
        beast.SetTexture(1);
        var saved = beast.Serialize();
        Assert.Equal((1, "FF8000"), (saved["TINT_INDEX_x"], saved["MAIN_COLOR_x"]));

        var next = Make<DinoDressupController>(Beast);
        saved["SECOND_COLOR_x"] = "blue-ish";
        next.Deserialize(saved);
        Assert.Equal((1, "FF8000"), (next.GetTexture(), next.Serialize()["MAIN_COLOR_x"]));
        // It is from a time with more of them.
        next.Deserialize(new Hashtable { ["TINT_INDEX_x"] = 9 });
        Assert.Equal(1, next.GetTexture());
        // The colours are only washed off with the pattern.
        beast.SetTexture(0);
        next.TransferCompletedActivityDetails(beast);
        Assert.Equal(0, next.GetTexture());
    }

    [Fact]
    public void What_wobbles_to_be_chosen_may_go_with_its_whole_place()
    {
        var item = Place("""
            {
              "components": [{ "type": "SnowmanController", "CustomSaveID": "x" }, "BoxCollider"],
              "states": [
                { "name": "Lies", "do": [{ "type": "DecorationIdleBehaviour", "BodyPart": "Nose", "DressupController": ".", "DecorationCollider": ".", "PlacedOnDressupState": "Worn", "DroppedState": "Worn" }] },
                { "name": "Worn", "do": ["Teller"] }
              ]
            }
            """);
        Live(5.5f);
        Destroy(item.SceneObject);
        Frames(1);
        Assert.Empty(Complaints);
    }
}
