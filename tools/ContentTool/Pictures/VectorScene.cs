/*
 * Reads a drawing's text into coloured areas and cuts them into triangles on request. The static
 * Read lets Svg.Skia turn the text into drawing commands; the private Read walks these with the
 * transformation in force, goes into nested pictures and hands each path that has a colour to Add,
 * which stores it as a Shape. Shapes are kept in the order of drawing, so later ones lie above.
 * Tessellate passes each area through Tessellator and leaves Shapes unchanged.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using ShimSkiaSharp;
using Svg.Skia;
using SKMatrix = SkiaSharp.SKMatrix;
using SKPath = SkiaSharp.SKPath;

namespace ContentTool.Pictures;

/// <summary>The areas that a drawing fills with one colour each, from the back to the front. Lines count as areas.</summary>
internal sealed class VectorScene
{
    public sealed record Shape(SKPath Area, Color32 Color);

    /// <summary>An area, cut into triangles.</summary>
    public sealed record Geometry(List<Vector2> Vertices, List<int> Indices, Color32 Color);

    /// <summary>The part of the drawing that is shown; y goes down.</summary>
    public Rect Viewport { get; private init; }

    public List<Shape> Shapes { get; } = [];

    /// <summary>The box round all areas.</summary>
    public Rect Bounds
    {
        get
        {
            // Without shapes this is a box of zero size at the origin.
            var all = Shapes.Count > 0 ? Shapes.Select(static shape => shape.Area.Bounds).Aggregate(SkiaSharp.SKRect.Union) : default;
            return new Rect(all.Left, all.Top, all.Width, all.Height);
        }
    }

    public static VectorScene Read(string text)
    {
        using var drawing = new SKSvg();
        if (drawing.FromSvg(text) is null || drawing.Model is not { } model)
        {
            throw new FormatException("this is no drawing");
        }
        var bounds = model.CullRect;
        var scene = new VectorScene { Viewport = new Rect(bounds.Left, bounds.Top, bounds.Right - bounds.Left, bounds.Bottom - bounds.Top) };
        scene.Read(model, SKMatrix.Identity);
        return scene;
    }

    public List<Geometry> Tessellate(TessellationOptions options) => Shapes.ConvertAll(shape =>
    {
        var (vertices, triangles) = Tessellator.Cut(Tessellator.Flatten(shape.Area, options));
        return new Geometry(vertices, triangles, shape.Color);
    });

    private void Read(SKPicture model, SKMatrix place)
    {
        var skia = new SkiaModel(new SKSvgSettings());
        var (at, before) = (place, new Stack<SKMatrix>());
        foreach (var command in model.Commands ?? [])
        {
            switch (command)
            {
                case SaveCanvasCommand or SaveLayerCanvasCommand:
                    before.Push(at);
                    break;
                case RestoreCanvasCommand:
                    // A restore with nothing saved goes back to the transformation with which this
                    // picture began.
                    at = before.TryPop(out var last) ? last : place;
                    break;
                case SetMatrixCanvasCommand matrix:
                    // The new step applies to the points first, and what was in force before
                    // applies afterwards: within a shift by 10, a scale of 2 takes x = 3 to 16.
                    at = at.PreConcat(skia.ToSKMatrix(matrix.DeltaMatrix));
                    break;
                case DrawPictureCanvasCommand { Picture: { } inner }:
                    Read(inner, at);
                    break;
                case DrawPathCanvasCommand { Path: { } path, Paint: { } paint } when ColorOf(paint) is { } color:
                    Add(skia.ToSKPath(path), skia.ToSKPaint(paint)!, at, color);
                    break;
            }
        }
    }

    // A piece has only one colour: of a gradient the first.
    private static Color32? ColorOf(SKPaint paint) => paint.Shader switch
    {
        LinearGradientShader { Colors: [var first, ..] } => ToColor(first),
        RadialGradientShader { Colors: [var first, ..] } => ToColor(first),
        TwoPointConicalGradientShader { Colors: [var first, ..] } => ToColor(first),
        _ => paint.Color is { } color ? new Color32(color.Red, color.Green, color.Blue, color.Alpha) : null,
    };

    private static Color32 ToColor(SKColorF color) => new Color(color.Red, color.Green, color.Blue, color.Alpha);

    private void Add(SKPath path, SkiaSharp.SKPaint paint, SKMatrix at, Color32 color)
    {
        // Lines become areas before the transformation, so their width grows with it: 2 wide at a
        // scale of 3 gives 6.
        var area = paint.Style == SkiaSharp.SKPaintStyle.Fill ? path : paint.GetFillPath(path);
        // Simplify takes out crossings, which Tessellator relies on. If it fails or nothing is
        // left, no shape is added.
        if (area?.Simplify() is { IsEmpty: false } simple)
        {
            simple.Transform(at);
            Shapes.Add(new Shape(simple, color));
        }
    }
}
