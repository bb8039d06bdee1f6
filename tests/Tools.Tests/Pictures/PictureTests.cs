/*
 * Checks the way from an SVG drawing to the files of a picture to colour: reading and tessellating
 * shapes, splitting them into pieces by colour, building the level, its collider data and its
 * texture, and reporting unusable drawings. Geometry is mostly judged by area or bounding box, so
 * the tests do not depend on how a shape is divided into triangles. Split runs the layer splitter
 * alone and leaves its text files in the temporary content directory, where the tests read them
 * back, while PictureMaker.Make runs on drawings placed in Recipes/Pictures. The remaining tests
 * feed small values straight to the helpers for outlines, winding, colour text and colour data.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool;
using ContentTool.Pictures;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.KELDA.SVGTools;
using Roded.KELDA.Utilities;
using SkiaSharp;

namespace Tools.Tests.Pictures;

/// <summary>
/// Being in the same collection as the other engine tests keeps these from running at the same time
/// as them.
/// </summary>
[Collection("Engine")]
public sealed class PictureTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("picture-test-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    /// <summary>
    /// The expected areas follow from the shapes: 100 * 100 - 60 * 60 = 6400 for the frame, 10000 -
    /// 2 * 900 = 8200 for two holes, 40 * 0.5 squared = 400 for the scaled square, and 80 * 2 = 160
    /// for the stroke. One percent of play is left because a circle is covered by straight-edged
    /// triangles and falls short of pi * 40 * 40.
    /// </summary>
    [Theory]
    [InlineData("<rect x='10' y='10' width='40' height='20'/>", 800)]
    [InlineData("<path fill-rule='evenodd' d='M0 0H100V100H0zM20 20V80H80V20z'/>", 6400)]
    [InlineData("<path fill-rule='evenodd' d='M0 0H100V100H0zM10 10V40H40V10zM60 60V90H90V60z'/>", 8200)]
    [InlineData("<circle cx='50' cy='50' r='40'/>", 5026)]
    [InlineData("<g transform='translate(50 0) scale(0.5)'><rect width='40' height='40'/></g>", 400)]
    [InlineData("<path fill='none' stroke='#000' stroke-width='2' d='M10 10H90'/>", 160)]
    [InlineData("<path d='M50 5L61 39H97L68 60L79 94L50 73L21 94L32 60L3 39H39Z'/>", 2728)]
    public void Triangles_cover_what_a_drawing_fills(string drawing, float area)
    {
        var scene = VectorScene.Read($"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'>{drawing}</svg>");
        var covered = AreaOf(Assert.Single(scene.Tessellate(new TessellationOptions(0.02f, 0.1f))));
        Assert.InRange(covered, area * 0.99f, area * 1.01f);
    }

    [Fact]
    public void A_drawing_is_cut_into_pieces_that_do_not_cover_each_other()
    {
        const string drawing = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><title>Two</title><rect width='100' height='100' fill='#ff0000'/>"
            + "<rect width='60' height='60' fill='#00ff00'/><rect x='40' width='60' height='60' fill='#ff0000'/><rect width='10' height='10' fill='#000'/></svg>";
        var data = Split("Two", drawing);

        // The count takes in the black layer as well. Colours stand in the order in which they
        // first appear, and the second red shape joins the group of the first, which therefore
        // holds 0 and 2.
        Assert.Equal(4, data.PieceCount);
        Assert.Equal(["#FF0000", "#00FF00", "#000000"], data.GetColourOrderData());
        Assert.Equal([0, 2], data.ColourGroups[0].PieceIndexList);
        // Areas are those of bounding boxes. Green keeps x from 0 to 40, so 40 * 60 = 2400. The
        // background stays whole at 10000: had the two rectangles been cut from it, a box of 100 *
        // 40 would be left. The var pattern matches any value and only gives the box a name, so
        // the 0 is never reached.
        var layers = File.ReadAllText(Path.Combine(_content, "SVG/SplitSVG/Two/TextLayers/Two_Combined.txt")).Split("<?>");
        // The third piece cuts a part off the second. The black one lies over that, too, but is no piece.
        Assert.Equal([10000, 2400, 3600, 100], layers.Select(static layer => MathF.Round(Assert.Single(VectorScene.Read(layer).Shapes).Area.Bounds is var box ? box.Width * box.Height : 0)));
    }

    /// <summary>
    /// Sizes are measured after transforms: 200 * 0.5 gives the background of 100, and 40 * 0.5
    /// gives squares of 400. Two touching squares in a group of one colour make a single piece of
    /// 20 * 10, a used path takes the fill of its use element, and a gradient counts as the colour
    /// of its first stop.
    /// </summary>
    [Theory]
    // Drawing programs put everything into a group or two.
    [InlineData("<g id='all' transform='scale(0.5)'><rect width='200' height='200' fill='#eee'/><g><rect width='40' height='40' fill='#0f0'/><rect x='80' width='40' height='40' fill='#00f'/></g></g>", "#EEEEEE 10000, #00FF00 400, #0000FF 400")]
    [InlineData("<rect width='100' height='100' fill='#eee'/><g fill='#0f0'><rect width='10' height='10'/><rect x='10' width='10' height='10'/></g>", "#EEEEEE 10000, #00FF00 200")]
    [InlineData("<defs><path id='p' d='M0 0H10V10H0z'/></defs><rect width='100' height='100' fill='#eee'/><use href='#p' x='50' fill='#0f0'/>", "#EEEEEE 10000, #00FF00 100")]
    [InlineData("<defs><linearGradient id='g'><stop stop-color='#f00'/><stop offset='1' stop-color='#00f'/></linearGradient></defs><rect width='100' height='100' fill='#eee'/><rect width='10' height='10' fill='url(#g)'/>", "#EEEEEE 10000, #FF0000 100")]
    // Invisible parts aren't coloured.
    [InlineData("<rect width='100' height='100' fill='#eee'/><rect width='10' height='10' fill='#0f0'/><rect width='20' height='20' fill='#00f'/>", "#EEEEEE 10000, #0000FF 400")]
    public void Each_group_of_one_colour_is_a_piece(string drawing, string pieces)
    {
        var data = Split("Some", $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'>{drawing}</svg>");
        var layers = File.ReadAllText(Path.Combine(_content, "SVG/SplitSVG/Some/TextLayers/Some_Combined.txt")).Split("<?>");
        Assert.Equal(pieces, string.Join(", ", layers.Select((layer, i) =>
        {
            var box = Assert.Single(VectorScene.Read(layer).Shapes).Area.Bounds;
            // Single also makes sure that the index of a layer stands in exactly one colour group.
            return $"{data.ColourGroups.Single(group => group.PieceIndexList.Contains(i)).ColourHex} {box.Width * box.Height:0}";
        })));
    }

    [Fact]
    public void What_lies_on_a_piece_is_a_hole_in_it_whichever_way_it_was_drawn()
    {
        // The two green spots are drawn in opposite directions. With the nonzero rule, the SVG
        // default, a spot that runs the same way as the body around it would be filled instead of
        // left open. Both must be missing from the body: 80 * 80 - 2 * 100 = 6200. Index 1 is the
        // body, as the background comes first.
        Split("Spots", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><rect width='100' height='100' fill='#eee'/><path fill='#00f' d='M10 10H90V90H10z'/>"
            + "<path fill='#0f0' d='M20 20H30V30H20z'/><path fill='#0f0' d='M60 20V30H70V20z'/></svg>");
        var body = File.ReadAllText(Path.Combine(_content, "SVG/SplitSVG/Spots/TextLayers/Spots_Combined.txt")).Split("<?>")[1];
        Assert.Equal(6200, AreaOf(Assert.Single(VectorScene.Read(body).Tessellate(new TessellationOptions(0.02f, 0.1f)))), 1f);
    }

    /// <summary>
    /// In the second drawing the small rectangle has no fill attribute, which means black in SVG,
    /// so beside the background there is nothing left to colour. The third is not even well-formed
    /// XML, and its failure must still arrive as a ContentException that names the drawing.
    /// </summary>
    [Theory]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg'><rect width='9' height='9'/></svg>", "viewBox")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><rect width='9' height='9' fill='#eee'/><rect width='5' height='5'/></svg>", "nothing to colour")]
    [InlineData("<svg", "Some")]
    public void What_is_no_picture_to_colour_is_told_with_its_name(string drawing, string told)
    {
        var recipes = Directory.CreateDirectory(Path.Combine(_content, "Recipes/Pictures")).FullName;
        File.WriteAllText(Path.Combine(recipes, "Some.svg"), drawing);
        var mistake = Assert.Throws<ContentException>(() => PictureMaker.Make(_content, isForced: false));
        Assert.Contains(told, mistake.Message, StringComparison.Ordinal);
        Assert.Contains("Recipes/Pictures/Some.svg", mistake.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Pictures_are_made_of_all_drawings_and_only_when_one_has_changed()
    {
        var recipes = Directory.CreateDirectory(Path.Combine(_content, "Recipes/Pictures")).FullName;
        const string drawing = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><rect width='100' height='100' fill='#ff0000'/>"
            + "<rect x='60' y='20' width='30' height='60' fill='#00ff00'/><rect x='70' y='40' width='10' height='20' fill='#000'/></svg>";
        File.WriteAllText(Path.Combine(recipes, "One.svg"), drawing);
        File.WriteAllText(Path.Combine(recipes, "Two.svg"), drawing);
        // Make returns how many pictures it built, so the second call, with nothing changed and no
        // force, has to return 0.
        Assert.Equal(2, PictureMaker.Make(_content, isForced: false));
        Assert.Equal(0, PictureMaker.Make(_content, isForced: false));

        var pieces = JSONUtility.Deserialize<SVGColliderGenerator.SVGColliderData>(File.ReadAllText(Path.Combine(_content, "SVG/SplitSVG/Two/ColliderData.json"))).ColliderGroups;
        Assert.Equal(["Two_RAW_0_Visual", "Two_RAW_1_Visual", "Two_RAW_2_Visual"], pieces.Select(static piece => piece.PieceID));
        // In its place: right of the middle.
        var points = Assert.Single(pieces[1].Positions);
        // The green rectangle spans x from 60 to 90 and y from 20 to 80, which gives 0.1 to 0.4
        // and -0.3 to 0.3 from the middle. It has one path only, although a black rectangle lies
        // on it.
        Assert.Equal([0.1f, 0.4f, -0.3f, 0.3f], new[] { points.Min(static at => at[0]), points.Max(static at => at[0]), points.Min(static at => at[1]), points.Max(static at => at[1]) }.Select(static at => MathF.Round(at, 1)));

        // Black parts belong to the drawing, and no finger finds them.
        var level = File.ReadAllText(Path.Combine(_content, "SVG/Pictures/Two.template.json"));
        // Splitting yields one part more than there are matches, hence the subtraction; two of the
        // three pieces have a collider.
        Assert.Equal(2, level.Split("\"m_Collider\"").Length - 1);
        foreach (var name in new[] { "One", "Two" })
        {
            using var picture = SKBitmap.Decode(Path.Combine(_content, $"SVG/Textures/{name}.png"));
            // The texture may be wider than the drawing, so half of the extra width is added to x.
            // The samples fall at 20, 62 and 75 in the drawing: background, green from 60 to 70,
            // and black from 70 to 80. Lime is the name for #00FF00 here, as Green is a darker
            // colour.
            Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Black], new[] { 0.2f, 0.62f, 0.75f }.Select(x => picture.GetPixel((int)(50 + (x - 0.5f) * 100 + (picture.Width - 100) / 2), 50)));
        }
    }

    /// <summary>
    /// A ring has an outer and an inner outline. Squares that touch only at a corner stay two
    /// shapes, and a lone spot of two by two pixels gives no outline at all.
    /// </summary>
    [Theory]
    [InlineData("""
        ......
        .####.
        .#..#.
        .####.
        """, 2)]
    [InlineData("""
        ##..
        ##..
        ..##
        ..##
        """, 2)]
    [InlineData("""
        .#.
        ...
        ...
        """, 0)]
    public void Outlines_run_round_what_is_seen_and_round_its_holes(string rows, int count)
    {
        // A raw string keeps the line endings of the source file, so a carriage return could
        // otherwise be counted as a sign and widen the rows.
        var lines = rows.ReplaceLineEndings("\n").Split('\n');
        // Each sign is a square of four pixels.
        var picture = new Texture(lines[0].Length * 2, lines.Length * 2);
        for (var i = 0; i < picture.Pixels.Length; i++)
        {
            // Dividing by the width gives the pixel row and the remainder gives the column;
            // halving both finds the sign. In the ring, 12 pixels wide, pixel 26 is in row 2 and
            // column 2, which is the sign at 1, 1.
            picture.Pixels[i] = lines[i / picture.Width / 2][i % picture.Width / 2] == '#' ? Color.Red : Color.Clear;
        }
        Assert.Equal(count, OutlineTracer.Trace(picture).Count);
    }

    [Fact]
    public void The_first_triangle_with_an_area_turns_all_of_its_shape()
    {
        // The first triangle, 0 0 1, has no area and cannot tell a direction, so 0 1 2 decides. It
        // runs counterclockwise with y upwards, and the last two indices of all three triangles
        // are swapped, the empty one included. A second call finds the wanted direction and must
        // change nothing.
        List<Vector2> corners = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];
        List<int> triangles = [0, 0, 1, 0, 1, 2, 1, 3, 2];
        SVGImageMeshCreator.FlipRangeIfNecessary(corners, triangles, 0, 9, flipYAxis: false);
        Assert.Equal([0, 1, 0, 0, 2, 1, 1, 2, 3], triangles);
        SVGImageMeshCreator.FlipRangeIfNecessary(corners, triangles, 0, 9, flipYAxis: false);
        Assert.Equal([0, 1, 0, 0, 2, 1, 1, 2, 3], triangles);
    }

    /// <summary>
    /// Channels are cut off, not rounded: 0.05 * 255 = 12.75 becomes 0C, and 127.5 becomes 7F.
    /// Alpha is left out of the text.
    /// </summary>
    [Theory]
    [InlineData(0.05f, 0, 1, "0C00FF")]
    [InlineData(1, 0.5f, 0, "FF7F00")]
    public void Colours_are_written_in_six_digits(float r, float g, float b, string text) => Assert.Equal(text, new Color(r, g, b, 0.5f).ToKELDAHex());

    [Fact]
    public void A_pictures_colours_are_written_in_bytes()
    {
        // PieceCount is set by the caller and written as it is; adding pieces does not raise it.
        var data = new SVGConstants.SVGImageData { PieceCount = 12 };
        data.AddPiece("#FF0000", 7);
        data.AddPiece("#FF0000", 9);
        data.AddPiece("#FF0000", 7);
        using var stream = new MemoryStream();
        data.Serialize(new BinaryWriter(stream));
        // Four-byte numbers, lowest byte first: one colour group, two indices in it, then 7 and 9,
        // the repeated 7 having been dropped. The single byte 7 after them is the length that
        // BinaryWriter puts before the seven characters of the colour, and the piece count closes
        // the data.
        Assert.Equal([1, 0, 0, 0, 2, 0, 0, 0, 7, 0, 0, 0, 9, 0, 0, 0, 7, .. "#FF0000"u8, 12, 0, 0, 0], stream.ToArray());
    }

    [Fact]
    public void A_pictures_colours_come_by_red_then_green_then_blue()
    {
        var data = new SVGConstants.SVGImageData();
        foreach (var colour in new[] { "#FF0000", "#102030", "#10202F", "#101F40" })
        {
            data.AddPiece(colour, 0);
        }
        // Green decides between 1F and 20 before blue is looked at, so #101F40 comes first despite
        // its larger blue; only then does 2F go before 30.
        data.SortByHexValue();
        Assert.Equal(["#101F40", "#10202F", "#102030", "#FF0000"], data.GetColourOrderData());
    }

    /// <summary>
    /// Adds up half the cross product of two edges for each three indices. Taking the absolute
    /// value makes winding irrelevant, and it also means that overlapping triangles count twice and
    /// push the sum over the expected area.
    /// </summary>
    private static float AreaOf(VectorScene.Geometry shape)
    {
        var area = 0f;
        for (var i = 0; i < shape.Indices.Count; i += 3)
        {
            Vector2 a = shape.Vertices[shape.Indices[i]], b = shape.Vertices[shape.Indices[i + 1]] - a, c = shape.Vertices[shape.Indices[i + 2]] - a;
            area += MathF.Abs(b.X * c.Y - b.Y * c.X) / 2;
        }
        return area;
    }

    /// <summary>
    /// Runs the splitter on a drawing given as text. The asset's name becomes the name of the
    /// output folder and files, which the callers rely on when they read the layers back. The data
    /// is assigned inside the callback, so it is there only because Run has carried that out before
    /// it returns.
    /// </summary>
    private SVGConstants.SVGImageData Split(string name, string drawing)
    {
        SVGConstants.SVGImageData? data = null;
        QuietEngine.Run(_content, () =>
        {
            var splitter = new SceneObject("Splitter").AddComponent<SVGImageLayerSplitter>();
            splitter.m_SVGToSplit = new TextAsset(name, drawing, []);
            splitter.CreateTextAssets(out data, out var fileName, out _);
            Assert.Equal(name, fileName);
        });
        return data!;
    }
}
