/*
 * Lets one painting room draw the pictures of two walls, and takes the room down and sets it up
 * again in the middle of the work. The drawing spreads over several frames, so the interruption is
 * tried after 0 to 11 of them. The walls live on through all rounds, while their materials are
 * made anew in each.
 */
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using ZARQ.WorldObjects;
using OverworldPaintingData = ZARQ.WorldObjects.PaintingOverworldController.OverworldPaintingData;

namespace ZARQ.Tests.WorldObjects;

/// <summary>What hangs on the walls is drawn one after the other.</summary>
public sealed class WallPictureTests : WorldObjectTest
{
    [Fact]
    public void Every_wall_has_its_picture_whenever_its_place_went_and_came_back()
    {
        Write("Plain.shader", "surface:\nvoid surface(inout Surface s) { }");
        Write("Plain.material.json", """{ "shader": "Plain" }""");
        foreach (var picture in new[] { "Hen", "Whale" })
        {
            Write($"{picture}.template.json", """{ "components": ["SVGLevel"] }""");
        }
        // A dot points to the object itself, so the controller, its handlers and the camera all
        // sit on one object.
        var room = Place("""
            {
              "components": [
                { "type": "PaintingActivityController", "RenderCaptureHandler": ".", "ColorAndHighlightHandler": ".", "ColoringAssetHandler": ".", "CenterAnchor": ".", "LeftAnchor": ".", "RightAnchor": ".", "GameCamera": ".", "ColorTrayCamera": "." },
                { "type": "RenderCaptureHandler", "ActivityBackground": "Wall" }, { "type": "ColorAndHighlightHandler", "HighlightMaterial": "Plain" }, "ColoringAssetHandler", "Camera"
              ],
              "states": [{ "name": "Rests" }], "children": [{ "name": "Wall" }]
            }
            """).GetController<PaintingActivityController>();
        var walls = new[] { "Hen", "Whale" }.Select(static picture => new OverworldPaintingData { ActivePaintingReference = new AssetReference { Key = picture } }).ToArray();
        for (var framesBefore = 0; framesBefore < 12; framesBefore++)
        {
            foreach (var wall in walls)
            {
                // Each wall gets its own copy, as a shared material would show the same picture on
                // both.
                wall.DisplayMaterial = Resources.Load<Material>("Plain").Copy();
                room.GenerateOverworldRender(wall);
            }
            Paint(framesBefore);
            room.Dispose();
            room.Initialize(room.GetComponent<WorldObject>());
            foreach (var wall in walls)
            {
                // The walls are asked for again with the materials they had before, which may
                // already hold a texture from the first try.
                room.GenerateOverworldRender(wall);
            }
            Paint(20);
            // A texture that went with the old room would still be set here, so it must also be
            // alive.
            Assert.All(walls, static wall => Assert.True(Alive(wall.DisplayMaterial.GetTexture("_MainTex"))));
            Assert.Empty(Complaints);
        }

        // The controller is updated by hand, once before each frame.
        void Paint(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                room.UpdateController(1 / 60f);
                Frames(1);
            }
        }
    }
}
