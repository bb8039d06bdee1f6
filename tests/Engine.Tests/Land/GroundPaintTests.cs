using Engine.Assets;
using Engine.Drawing;
using Engine.Land;
using Engine.Numbers;
using Engine.Objects;
using Engine.Tests.Drawing;

namespace Engine.Tests.Land;

public sealed class GroundPaintTests : PictureTest
{
    [PictureFact]
    public void Ground_has_its_landscapes_colours_and_is_not_painted_again_at_the_next_visit()
    {
        Write("Isle.asset.json", """
            { "type": "Landscape", "Size": [40, 20], "Middle": [100, 0], "PaintDetail": 2, "Features": [{ "type": "SquareFeature", "At": [110, 0], "Radius": 5, "Color": "#ff0000" }] }
            """);
        var land = Resources.Load<Landscape>("Isle")!;
        var first = Visit(land);
        Assert.Equal((80, 40), (first.Width, first.Height));
        Assert.Equal(new Color32(255, 0, 0, 255), first.Pixels[20 * 80 + 60]);
        Assert.NotEqual(first.Pixels[20 * 80 + 60], first.Pixels[20 * 80 + 20]);
        Assert.Same(first, Visit(land));
    }

    private static Texture Visit(Landscape land)
    {
        var place = new SceneObject("Place", active: false);
        var terrain = place.AddComponent<Terrain>();
        (terrain.Landscape, terrain.Ground) = (land, new Material(null));
        place.SetActive(true);
        var paint = place.GetComponentInChildren<MeshRenderer>()!.SharedMaterials[0].GetTexture("_Paint")!;
        Destroy(place);
        Frames(1);
        return paint;
    }
}
