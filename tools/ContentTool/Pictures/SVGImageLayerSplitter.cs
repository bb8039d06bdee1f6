using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Xml.Linq;
using ContentTool.Pictures;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.KELDA.Utilities;
using SkiaSharp;

namespace Roded.KELDA.SVGTools;

/// <summary>
/// Cuts a drawing into pieces to be coloured, each of one colour and without the parts that later pieces cover. A group of one colour
/// is one piece, and a group of several falls into its members. Black and white parts keep their colour and lie above the others.
/// </summary>
internal sealed class SVGImageLayerSplitter : SceneComponent
{
    private const string TXT_EXTENSION = ".txt";
    private const string FILL_COLOUR_ID = "fill";
    private const string XML_NAMESPACE_URI = "http://www.w3.org/2000/svg";

    private static readonly string[] s_noLayers = ["defs", "title", "desc", "metadata", "style"];

    /// <summary>The drawing. The picture gets its name.</summary>
    [Authored]
    public TextAsset? m_SVGToSplit;

    [Authored]
    public SVGColliderGenerator? m_MeshColliderGenerator;

    private SVGConstants.SVGImageData _imageData = new();
    private string _fileName = "";
    private bool _useRegex;

    public sealed record OutputPathData(string FileNamePath, string TextLayersPath)
    {
        public string MakeTextAssetLayerPath(string fileName) => Path.Combine(TextLayersPath, fileName + "_Combined" + TXT_EXTENSION);

        public string MakeColourJSONPath(string fileName) => Path.Combine(FileNamePath, fileName + "_ColourInfo" + SVGConstants.JSON_EXTENSION);

        public string GetColourOrderJSONPath() => Path.Combine(FileNamePath, "ColorOrder" + SVGConstants.JSON_EXTENSION);
    }

    /// <summary>Cuts the drawing. This is done for all drawings first, as the next step reads what it writes as resources.</summary>
    public void CreateSVGTextAsset() => CreateTextAssets(out _imageData, out _fileName, out _useRegex);

    public void GeneratePrefab()
    {
        m_MeshColliderGenerator!.GenerateMeshesAndColliders(_fileName);
        m_MeshColliderGenerator.GeneratePrefab(_fileName, _imageData, _useRegex);
    }

    /// <summary>Writes the layers with their colours.</summary>
    /// <param name="useRegex">Whether all paths are written alike: first the fill, then the line, then the points.</param>
    public void CreateTextAssets(out SVGConstants.SVGImageData imageData, out string fileName, out bool useRegex)
    {
        (fileName, useRegex) = (m_SVGToSplit!.Name, true);
        var (layers, view) = ReadLayers(m_SVGToSplit.Text);
        var paths = MakeOutputFolders(fileName);
        imageData = new SVGConstants.SVGImageData { PieceCount = layers.Count };
        for (var i = 0; i < layers.Count; i++)
        {
            imageData.AddPiece("#" + layers[i].Color.ToKELDAHex(), i);
        }
        imageData.SortByPieceCount();
        File.WriteAllText(paths.MakeTextAssetLayerPath(fileName), string.Join(SVGImageMeshCreator.SEPARATOR, layers.Select(layer
            => $"""<svg xmlns="{XML_NAMESPACE_URI}" viewBox="{view}"><path {FILL_COLOUR_ID}="#{layer.Color.ToKELDAHex()}" stroke="none" d="{layer.Area.ToSvgPathData()}"{(layer.Area.FillType == SKPathFillType.EvenOdd ? " fill-rule=\"evenodd\"" : "")}/></svg>""")));
        File.WriteAllText(paths.MakeColourJSONPath(fileName), JSONUtility.Serialize(imageData));
        File.WriteAllText(paths.GetColourOrderJSONPath(), JSONUtility.Serialize(new SVGConstants.ColorOrderData { ColorOrder = imageData.GetColourOrderData() }));
    }

    public static OutputPathData MakeOutputFolders(string fileName)
    {
        var folder = Path.Combine(App.Options.ContentRoot, string.Format(CultureInfo.InvariantCulture, SVGConstants.RESOURCE_JSON_PATH, fileName));
        var paths = new OutputPathData(folder, Path.Combine(folder, "TextLayers"));
        Directory.CreateDirectory(paths.TextLayersPath);
        return paths;
    }

    private static (List<(SKPath Area, Color Color)> Layers, string View) ReadLayers(string drawing)
    {
        var root = XDocument.Parse(drawing).Root!;
        var view = (string?)root.Attribute("viewBox") ?? throw new FormatException("the drawing has no viewBox");
        var common = root.Elements().Where(static element => element.Name.LocalName is "defs" or "style").ToArray();
        var layers = root.Elements().SelectMany(element => Cut(element, part => new XElement(root.Name, root.Attributes(), common, part))).ToList();
        if (!layers.Skip(1).Any(static layer => !IsPreFilled(layer.Color)))
        {
            throw new FormatException("the drawing has nothing to colour: besides its background it needs pieces that are neither black nor white");
        }
        for (var i = 0; i < layers.Count; i++)
        {
            var left = layers[i].Area;
            foreach (var (cover, _) in layers.Skip(i + 1).Where(static later => !IsPreFilled(later.Color)))
            {
                left = i > 0 ? left.Op(cover, SKPathOp.Difference) : left;
            }
            layers[i] = (left, layers[i].Color);
        }
        layers.RemoveAll(static layer => layer.Area.IsEmpty);
        return (layers, view);
    }

    /// <param name="inPlace">Makes a drawing of one element alone, with all groups around it.</param>
    private static IEnumerable<(SKPath Area, Color Color)> Cut(XElement element, Func<XElement, XElement> inPlace)
    {
        if (s_noLayers.Contains(element.Name.LocalName))
        {
            return [];
        }
        var shapes = VectorScene.Read(inPlace(element).ToString()).Shapes;
        if (element.Name.LocalName == "g" && shapes.DistinctBy(static shape => shape.Color).Skip(1).Any())
        {
            return element.Elements().SelectMany(child => Cut(child, part => inPlace(new XElement(element.Name, element.Attributes(), part))));
        }
        return shapes.Count > 0 ? [(shapes.Select(static shape => shape.Area).Aggregate(static (all, next) => all.Op(next, SKPathOp.Union)), shapes[0].Color)] : [];
    }

    private static bool IsPreFilled(Color color) => SVGLevel.PRE_FILLED_COLORS.Contains(color);
}
