/*
 * Checks how the layers of a split drawing become meshes and how those meshes are put together
 * into a level that can be coloured. The tests go from the text of the layers through
 * SVGImageMeshCreator to pooled pieces and outlines, and from hand-made scene objects through
 * SVGLevel to sorted, painted and reset pieces. Whatever needs scene objects runs inside
 * QuietEngine.Run, on a temporary content directory; merging vertex channels is plain arithmetic
 * and runs without it. The shared "Engine" collection keeps these tests from running alongside
 * others that use the same engine state, such as the static log event.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.KELDA.SVGTools;

namespace Tools.Tests.Pictures;

/// <summary>The meshes of a drawing's layers, and the picture that is put together of them.</summary>
[Collection("Engine")]
public sealed class PictureLayerTests : IDisposable
{
    /// <summary>
    /// The box is off the middle on purpose: x from 20 to 80 is symmetric, but y from 20 to 60 is
    /// not, so a mesh that was not turned upwards would show.
    /// </summary>
    private const string Layer = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><path fill="#00FF00" stroke="none" d="M20 20H80V60H20z"/></svg>""";

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees the files of another.
    /// </summary>
    private readonly string _content = Directory.CreateTempSubdirectory("layer-test-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void Layers_become_meshes_with_a_line_round_each_and_empty_ones_take_no_number()
    {
        var texts = Directory.CreateDirectory(Path.Combine(_content, "SVG/SplitSVG/Some/TextLayers")).FullName;
        // The text begins with the separator, which puts an empty entry before the first layer. It
        // must be passed over without using up a number, or the names below would start at 1.
        File.WriteAllText(Path.Combine(texts, "Some_Combined.txt"), $"<?>{Layer}<?>{Layer}");
        QuietEngine.Run(_content, () =>
        {
            var creator = new SceneObject("Creator").AddComponent<SVGImageMeshCreator>();
            var (pieces, lines) = (new List<SVGLevel.SVGObject>(), new List<SVGLevel.SVGObject>());
            creator.LoadSVGMesh("Some", pieces, lines);
            Assert.Equal(["Some_RAW_0_Visual", "Some_RAW_1_Visual"], pieces.Select(static piece => piece.m_Renderer.SceneObject.Name));
            Assert.Equal(["Some_RAW_0_Outline", "Some_RAW_1_Outline"], lines.Select(static line => line.m_Renderer.SceneObject.Name));
            // In metres from the middle of the drawing, with y upwards; the line lies half outside.
            Assert.Equal((new Vector2(-0.3f, -0.1f), new Vector2(0.3f, 0.3f)), BoxOf(pieces[1]));
            // The box of the fill is (20 - 50) / 100 = -0.3 to 0.3 across and (50 - 60) / 100 =
            // -0.1 to 0.3 upwards. The outline adds 0.008 on each side.
            Assert.Equal((new Vector2(-0.308f, -0.108f), new Vector2(0.308f, 0.308f)), BoxOf(lines[1]));
            Assert.Equal((Color32)Color.Green, pieces[1].Mesh.Colors[0]);
            Assert.Equal((Color32)SVGImageMeshCreator.STROKE_COLOR, lines[1].Mesh.Colors[0]);

            // Objects that were returned are used again, but only once.
            var errors = new List<string>();
            // The event is static, so the handler has to be taken off again once the returns are
            // done, or it would go on collecting messages from later work.
            EngineLog.Written += Remember;
            creator.ReturnToPool(pieces);
            Assert.Empty(errors);
            creator.ReturnToPool([pieces[0]]);
            EngineLog.Written -= Remember;
            Assert.Equal(["Object Some_RAW_0_Visual not in unavailable pool"], errors);
            // Both pieces are waiting by now, and the one given back first is handed out first,
            // with its old mesh taken away.
            Assert.Same(pieces[0], creator.GetSVGObjectFromPool());
            Assert.Null(pieces[0].Mesh);

            void Remember(LogType type, string message, string? from) => errors.Add(message);
        });

        // Coordinates are rounded to three digits so that vectors can be compared exactly in spite
        // of float error.
        static (Vector2, Vector2) BoxOf(SVGLevel.SVGObject piece)
        {
            var bounds = piece.Mesh.Bounds;
            return (Rounded(bounds.Min), Rounded(bounds.Max));
        }

        static Vector2 Rounded(Vector3 at) => new(MathF.Round(at.X, 3), MathF.Round(at.Y, 3));
    }

    /// <summary>
    /// The fill ends at 0.3 to the left, right and top and at -0.1 below. A line reaching 0.008
    /// inwards stops at about 0.292 and -0.092, so a vertex within the limits 0.29 and -0.09 would
    /// belong to something other than the line. The two equal rectangles must not add one either.
    /// </summary>
    [Theory]
    // Written alike, with a fill, a line and points.
    [InlineData("""<path fill="#00FF00" stroke="none" d="M20 20H80V60H20z"/>""", true)]
    // As programs write them: no line, or attributes in another order.
    [InlineData("""<path d="M20 20H80V60H20z" fill="#00FF00"/>""", false)]
    [InlineData("""<rect fill="#00FF00" x="20" y="20" width="60" height="40"/><rect fill="#0000FF" x="20" y="20" width="60" height="40"/>""", false)]
    public void A_line_is_drawn_round_whatever_a_layer_fills(string shapes, bool useRegex) => QuietEngine.Run(_content, () =>
    {
        var creator = new SceneObject("Creator").AddComponent<SVGImageMeshCreator>();
        var line = creator.GetSVGObjectFromPool();
        creator.CreateOutlineObject($"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">{shapes}</svg>""", line, useRegex);
        Assert.All(line.Mesh.Colors, static color => Assert.Equal((Color32)SVGImageMeshCreator.STROKE_COLOR, color));
        // Nothing inside.
        Assert.All(line.Mesh.Vertices, static at => Assert.True(MathF.Abs(at.X) > 0.29f || at.Y is < -0.09f or > 0.29f));
    });

    [Fact]
    public void Corners_without_triangles_are_only_corners()
    {
        // The first shape brings two vertices and no indices, yet the indices of the second still
        // have to move up by two: 0, 1, 2 become 2, 3, 4.
        var (corners, triangles, colors) = SVGImageMeshCreator.FillVertexChannels(
            [new([new(0, 0), new(1, 0)], [], Color.Red), new([new(0, 0), new(0, 1), new(1, 0)], [0, 1, 2], Color.Green)], flipYAxis: false);
        Assert.Equal((5, 5), (corners.Count, colors.Count));
        Assert.Equal([2, 3, 4], triangles);
    }

    [Fact]
    public void A_picture_keeps_black_and_white_and_has_all_else_to_colour() => QuietEngine.Run(_content, () =>
    {
        var level = new SceneObject("Some").AddComponent<SVGLevel>();
        var data = new SVGConstants.SVGImageData { PieceCount = 3 };
        data.AddPiece("no colour", 0);
        data.AddPiece("#000000", 1);
        data.AddPiece("#FFFFFF", 2);
        var glassy = Color.White.WithAlpha(0.5f);
        // The numbers come as 10, 2, 1 and must be sorted as numbers, since as text 10 would stand
        // before 2. Places in the sorted list, not the numbers in the names, match the indices in
        // data: number 2 lands at index 1, the black one, and so loses its collider.
        level.AddToLevel("Some", [Make(10, glassy), Make(2, Color.Black), Make(1, Color.Red)], [Make(2, Color.Black), Make(1, Color.Black), Make(10, Color.Black)], data);
        level.RemovePrefilledColliders();

        Assert.Equal(["Some_RAW_1_Visual", "Some_RAW_2_Visual", "Some_RAW_10_Visual"], level.LayerVisuals.Select(static piece => piece.m_Renderer.SceneObject.Name));
        Assert.Equal([true, false, true], level.LayerVisuals.Select(static piece => Life.Alive(piece.m_Collider)));
        Assert.Equal([0, -0.5f, -0.5f], level.LayerVisuals.Select(static piece => piece.m_Renderer.Transform.Position.Z));
        Assert.Equal([-0.01f, -0.51f, -0.51f], level.LayerOutlines.Select(static line => MathF.Round(line.m_Renderer.Transform.Position.Z, 3)));
        // Red gives way to the uncoloured tone of 254, and so does the half-clear white, which
        // keeps its alpha of 128. Painting and resetting below leave that alpha alone too.
        Assert.Equal([new(254, 254, 254), Color.Black, new Color32(254, 254, 254, 128)], level.LayerVisuals.Select(static piece => piece.Mesh.Colors[0]));

        var back = level.LayerVisuals[2];
        back.Paint(Color.Red);
        Assert.Equal(new Color32(255, 0, 0, 128), back.Mesh.Colors[0]);
        Assert.False(back.IsUncoloured);
        level.ResetLevelColors();
        Assert.Equal(new Color32(254, 254, 254, 128), back.Mesh.Colors[0]);
        Assert.True(level.LayerVisuals[0].IsUncoloured);

        static SceneObject Make(int number, Color color)
        {
            var made = new SceneObject($"Some_RAW_{number}_Visual");
            made.AddComponent<MeshRenderer>().Mesh = new Mesh { Vertices = [default, Vector3.Up, Vector3.Right], Triangles = [[0, 1, 2]], Colors = [color, color, color] };
            made.AddComponent<PolygonCollider>();
            return made;
        }
    });
}
