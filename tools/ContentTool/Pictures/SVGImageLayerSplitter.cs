using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Xml.Linq;
using ContentTool.Pictures;
using Engine.Numbers;
using Roded.KELDA.Utilities;
using SkiaSharp;

namespace Roded.KELDA.SVGTools;

/// <summary>
/// Cuts a drawing into the pieces that are coloured one by one: each element at its top becomes one, of one colour, without what later
/// ones cover. What is black or white stays as it is, and lies over the others.
/// </summary>
/// <param name="svgToSplit">The drawing's file; the picture is called like it.</param>
internal sealed class SVGImageLayerSplitter(string content, string svgToSplit)
{
    private const string TXT_EXTENSION = ".txt";
    private const string FILL_COLOUR_ID = "fill";
    private const string XML_NAMESPACE_URI = "http://www.w3.org/2000/svg";

    private static readonly string[] s_noLayers = ["defs", "title", "desc", "metadata", "style"];

    private SVGConstants.SVGImageData _imageData = new();
    private string _fileName = "";
    private bool _useRegex;

    public sealed record OutputPathData(string FileNamePath, string TextLayersPath)
    {
        public string MakeTextAssetLayerPath(string fileName) => Path.Combine(TextLayersPath, fileName + "_Combined" + TXT_EXTENSION);

        public string MakeColourJSONPath(string fileName) => Path.Combine(FileNamePath, fileName + "_ColourInfo" + SVGConstants.JSON_EXTENSION);

        public string GetColourOrderJSONPath() => Path.Combine(FileNamePath, "ColorOrder" + SVGConstants.JSON_EXTENSION);
    }

    /// <summary>The first step, for all drawings: what it writes are resources of the second.</summary>
    public void CreateSVGTextAsset() => CreateTextAssets(out _imageData, out _fileName, out _useRegex);

    public void GeneratePrefab(SVGColliderGenerator meshColliderGenerator)
    {
        meshColliderGenerator.GenerateMeshesAndColliders(_fileName);
        meshColliderGenerator.GeneratePrefab(_fileName, _imageData, _useRegex);
    }

    /// <summary>Writes the layers and what colours they have.</summary>
    /// <param name="useRegex">All paths are written alike: what fills them, their line, their points.</param>
    public void CreateTextAssets(out SVGConstants.SVGImageData imageData, out string fileName, out bool useRegex)
    {
        (fileName, useRegex) = (Path.GetFileNameWithoutExtension(svgToSplit), true);
        var paths = MakeOutputFolders(fileName);
        var (layers, view) = ReadLayers();
        imageData = new SVGConstants.SVGImageData { PieceCount = layers.Count };
        for (var i = 0; i < layers.Count; i++)
        {
            imageData.AddPiece("#" + layers[i].Color.ToKELDAHex(), i);
        }
        imageData.SortByPieceCount();
        File.WriteAllText(paths.MakeTextAssetLayerPath(fileName), string.Join(SVGImageMeshCreator.SEPARATOR, layers.Select(layer
            => $"""<svg xmlns="{XML_NAMESPACE_URI}" viewBox="{view}"><path {FILL_COLOUR_ID}="#{layer.Color.ToKELDAHex()}" stroke="none" d="{layer.Area.ToSvgPathData()}"/></svg>""")));
        File.WriteAllText(paths.MakeColourJSONPath(fileName), JSONUtility.Serialize(imageData));
        File.WriteAllText(paths.GetColourOrderJSONPath(), JSONUtility.Serialize(new SVGConstants.ColorOrderData { ColorOrder = imageData.GetColourOrderData() }));
    }

    public OutputPathData MakeOutputFolders(string fileName)
    {
        var folder = Path.Combine(content, string.Format(CultureInfo.InvariantCulture, SVGConstants.RESOURCE_JSON_PATH, fileName));
        var paths = new OutputPathData(folder, Path.Combine(folder, "TextLayers"));
        Directory.CreateDirectory(paths.TextLayersPath);
        return paths;
    }

    private (List<(SKPath Area, Color Color)> Layers, string View) ReadLayers()
    {
        var root = XDocument.Parse(File.ReadAllText(svgToSplit)).Root!;
        var view = (string?)root.Attribute("viewBox") ?? throw new FormatException("the drawing has no viewBox");
        var common = root.Elements().Where(static element => element.Name.LocalName is "defs" or "style").ToArray();
        var layers = new List<(SKPath Area, Color Color)>();
        foreach (var element in root.Elements().Where(static element => !s_noLayers.Contains(element.Name.LocalName)))
        {
            var scene = VectorScene.Read(new XElement(root.Name, root.Attributes(), common, element).ToString());
            if (scene.Shapes.Count > 0)
            {
                layers.Add((scene.Shapes.Select(static shape => shape.Area).Aggregate(static (all, next) => all.Op(next, SKPathOp.Union)), scene.Shapes[0].Color));
            }
        }
        for (var i = 0; i < layers.Count; i++)
        {
            var left = layers[i].Area;
            foreach (var (cover, _) in layers.Skip(i + 1).Where(static later => !SVGLevel.PRE_FILLED_COLORS.Contains(later.Color)))
            {
                left = i > 0 ? left.Op(cover, SKPathOp.Difference) : left;
            }
            layers[i] = (left, layers[i].Color);
        }
        return (layers, view);
    }
}
