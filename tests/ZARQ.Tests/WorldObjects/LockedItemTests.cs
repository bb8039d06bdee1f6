using System.Linq;
using Engine.Drawing;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class LockedItemTests : WorldObjectTest
{
    [Fact]
    public void The_toy_of_a_gift_that_is_still_to_come_has_no_bright_line_that_asks_for_a_touch()
    {
        var place = Place("""
            {
              "components": [{ "type": "LockedItemController", "m_UnlockedParent": "Gift", "m_LockedRenderersParent": "Toy", "m_ToySize": 0.3 }],
              "states": [{ "name": "Waits" }],
              "children": [{ "name": "Gift", "children": [{ "name": "Look", "components": ["MeshRenderer"] }] }, { "name": "Toy" }]
            }
            """);
        Material clay = new(null), line = new(null);
        var looks = place.GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        looks[0].SharedMaterials = [clay, line];
        place.GetController<LockedItemController>().ShowPreview();
        Assert.Equal([clay], looks.Last().SharedMaterials);
    }
}
