using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool.Pictures;
using Engine.Numbers;
using Roded.KELDA.SVGTools;

namespace Tools.Tests.Pictures;

[Collection("Engine")]
public sealed class PictureTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("picture-test-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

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
        var (shape, covered) = (Assert.Single(scene.Tessellate(0.02f)), 0f);
        for (var i = 0; i < shape.Indices.Count; i += 3)
        {
            Vector2 a = shape.Vertices[shape.Indices[i]], b = shape.Vertices[shape.Indices[i + 1]] - a, c = shape.Vertices[shape.Indices[i + 2]] - a;
            covered += MathF.Abs(b.X * c.Y - b.Y * c.X) / 2;
        }
        Assert.InRange(covered, area * 0.99f, area * 1.01f);
    }

    [Fact]
    public void A_drawing_is_cut_into_pieces_that_do_not_cover_each_other()
    {
        const string drawing = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><title>Two</title><rect width='100' height='100' fill='#ff0000'/>"
            + "<rect width='60' height='60' fill='#00ff00'/><rect x='40' width='60' height='60' fill='#ff0000'/><rect width='10' height='10' fill='#000'/></svg>";
        var data = new SVGImageLayerSplitter("Two", drawing).CreateTextAssets(_content);

        Assert.Equal(4, data.PieceCount);
        Assert.Equal(["#FF0000", "#00FF00", "#000000"], data.GetColourOrderData());
        Assert.Equal([0, 2], data.ColourGroups[0].PieceIndexList);
        var layers = File.ReadAllText(Path.Combine(_content, "SVG/SplitSVG/Two/TextLayers/Two_Combined.txt")).Split("<?>");
        // Where the third lies over the second; what is black lies over it too, but is no piece of its own.
        Assert.Equal([10000, 2400, 3600, 100], layers.Select(static layer => MathF.Round(Assert.Single(VectorScene.Read(layer).Shapes).Area.Bounds is var box ? box.Width * box.Height : 0)));
    }

    [Fact]
    public void The_first_triangle_with_an_area_turns_all_of_its_shape()
    {
        List<Vector2> corners = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];
        List<int> triangles = [0, 0, 1, 0, 1, 2, 1, 3, 2];
        SVGImageMeshCreator.FlipRangeIfNecessary(corners, triangles, 0, 9, flipYAxis: false);
        Assert.Equal([0, 1, 0, 0, 2, 1, 1, 2, 3], triangles);
        SVGImageMeshCreator.FlipRangeIfNecessary(corners, triangles, 0, 9, flipYAxis: false);
        Assert.Equal([0, 1, 0, 0, 2, 1, 1, 2, 3], triangles);
    }

    [Theory]
    [InlineData(0.05f, 0, 1, "0C00FF")]
    [InlineData(1, 0.5f, 0, "FF7F00")]
    public void Colours_are_written_in_six_digits(float r, float g, float b, string text) => Assert.Equal(text, new Color(r, g, b, 0.5f).ToKELDAHex());

    [Fact]
    public void A_pictures_colours_are_written_in_bytes()
    {
        var data = new SVGConstants.SVGImageData { PieceCount = 12 };
        data.AddPiece("#FF0000", 7);
        data.AddPiece("#FF0000", 9);
        data.AddPiece("#FF0000", 7);
        using var stream = new MemoryStream();
        data.Serialize(new BinaryWriter(stream));
        Assert.Equal([1, 0, 0, 0, 2, 0, 0, 0, 7, 0, 0, 0, 9, 0, 0, 0, 7, .. "#FF0000"u8, 12, 0, 0, 0], stream.ToArray());
    }
}
