using System;
using System.Collections.Generic;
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
internal sealed class SVGImageLayerSplitter(string name, string text)
{
    private static readonly XNamespace s_svg = "http://www.w3.org/2000/svg";
    private static readonly string[] s_noLayers = ["defs", "title", "desc", "metadata", "style"];

    public sealed record OutputPathData(string FileNamePath, string TextLayersPath)
    {
        public string MakeTextAssetLayerPath(string fileName) => Path.Combine(TextLayersPath, fileName + "_Combined.txt");

        public string MakeColourJSONPath(string fileName) => Path.Combine(FileNamePath, fileName + "_ColourInfo.json");

        public string GetColourOrderJSONPath() => Path.Combine(FileNamePath, "ColorOrder.json");
    }

    public static OutputPathData MakeOutputFolders(string content, string fileName)
    {
        var folder = Path.Combine(content, string.Format(System.Globalization.CultureInfo.InvariantCulture, SVGConstants.RESOURCE_JSON_PATH, fileName));
        var paths = new OutputPathData(folder, Path.Combine(folder, "TextLayers"));
        Directory.CreateDirectory(paths.TextLayersPath);
        return paths;
    }

    /// <summary>Writes the layers and what colours they have.</summary>
    public SVGConstants.SVGImageData CreateTextAssets(string content)
    {
        var paths = MakeOutputFolders(content, name);
        var (layers, view) = ReadLayers();
        var data = new SVGConstants.SVGImageData { PieceCount = layers.Count };
        for (var i = 0; i < layers.Count; i++)
        {
            data.AddPiece("#" + layers[i].Color.ToKELDAHex(), i);
        }
        data.SortByPieceCount();
        File.WriteAllText(paths.MakeTextAssetLayerPath(name), string.Join(SVGImageMeshCreator.SEPARATOR, layers.Select(layer
            => $"""<svg xmlns="{s_svg}" viewBox="{view}"><path fill="#{layer.Color.ToKELDAHex()}" stroke="none" d="{layer.Area.ToSvgPathData()}"/></svg>""")));
        File.WriteAllText(paths.MakeColourJSONPath(name), JSONUtility.Serialize(data));
        File.WriteAllText(paths.GetColourOrderJSONPath(), JSONUtility.Serialize(new SVGConstants.ColorOrderData { ColorOrder = data.GetColourOrderData() }));
        return data;
    }

    private (List<(SKPath Area, Color Color)> Layers, string View) ReadLayers()
    {
        var root = XDocument.Parse(text).Root!;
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
