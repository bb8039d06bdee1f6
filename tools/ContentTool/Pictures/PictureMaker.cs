using System;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Roded.KELDA.SVGTools;

namespace ContentTool.Pictures;

/// <summary>Makes pictures to be coloured of the drawings in content/Recipes/Pictures: Whale.svg becomes the template "Whale" in content/SVG/Pictures.</summary>
internal static class PictureMaker
{
    private const string Recipes = "Recipes/Pictures";
    private const string Folder = "SVG";
    private const string MarkFile = "Pictures.made";

    /// <summary>Gives back how many it had to make.</summary>
    public static int Make(string content, bool isForced)
    {
        var recipes = Path.Combine(content, Recipes);
        if (!Directory.Exists(recipes))
        {
            return 0;
        }
        var drawings = Directory.GetFiles(recipes, "*.svg").Order(StringComparer.Ordinal).ToArray();
        var mark = Path.Combine(content, Folder, MarkFile);
        var print = FingerprintOf(drawings);
        if (!isForced && File.Exists(mark) && File.ReadAllText(mark) == print)
        {
            return 0;
        }
        if (Directory.Exists(Path.Combine(content, Folder)))
        {
            Directory.Delete(Path.Combine(content, Folder), recursive: true);
        }
        // All texts lie there before the engine looks what there is.
        var splitters = Array.ConvertAll(drawings, drawing => Split(content, drawing));
        QuietEngine.Run(content, () =>
        {
            var creator = new SceneObject("Creator").AddComponent<SVGImageMeshCreator>();
            creator.m_SVGMaterial = Resources.Load<Material>("Materials/Pictures/Coloured");
            creator.Initialize();
            var generator = new SVGColliderGenerator(content, creator)
            {
                m_PrefabFolder = Folder + "/Pictures",
                m_TextureFolder = Folder + "/Textures",
                m_MeshFolder = Folder + "/Pictures",
                m_ColouredMaterial = creator.m_SVGMaterial!,
                m_UncolouredMaterial = Resources.Load<Material>("Materials/Pictures/Uncoloured")!,
                m_OutlineUncolouredMaterial = Resources.Load<Material>("Materials/Pictures/Outline")!,
            };
            Array.ForEach(splitters, splitter => splitter.GeneratePrefab(generator));
            creator.Dispose();
        });
        File.WriteAllText(mark, print);
        return drawings.Length;
    }

    private static SVGImageLayerSplitter Split(string content, string drawing)
    {
        try
        {
            var splitter = new SVGImageLayerSplitter(content, drawing);
            splitter.CreateSVGTextAsset();
            return splitter;
        }
        catch (Exception exception) when (exception is FormatException or System.Xml.XmlException)
        {
            throw new ContentException($"{Recipes}/{Path.GetFileName(drawing)}", null, null, exception.Message, exception);
        }
    }

    private static string FingerprintOf(string[] drawings)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(PictureMaker).Module.ModuleVersionId.ToByteArray());
        foreach (var drawing in drawings)
        {
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes(Path.GetFileName(drawing)));
            hash.AppendData(File.ReadAllBytes(drawing));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
