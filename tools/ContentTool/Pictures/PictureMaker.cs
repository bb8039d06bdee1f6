/*
 * Remakes the whole SVG folder when the drawings or their maker have changed, and otherwise does
 * nothing. Make compares a fingerprint with the one in the mark file, empties the folder, and
 * works inside QuietEngine with one generator that all drawings share. All drawings are split into
 * layers before the mesh creator is initialized and the first template is generated. The mark is
 * written last, so it vouches for a finished run.
 */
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

/// <summary>Makes pictures to colour from the drawings in content/Recipes/Pictures: Whale.svg becomes the template "Whale" in content/SVG/Pictures.</summary>
internal static class PictureMaker
{
    private const string Recipes = "Recipes/Pictures";
    private const string Folder = "SVG";
    private const string MarkFile = "Pictures.made";

    /// <returns>How many had to be made.</returns>
    public static int Make(string content, bool isForced)
    {
        var recipes = Path.Combine(content, Recipes);
        if (!Directory.Exists(recipes))
        {
            return 0;
        }
        // The file system promises no order, and the fingerprint depends on it.
        var drawings = Directory.GetFiles(recipes, "*.svg").Order(StringComparer.Ordinal).ToArray();
        var mark = Path.Combine(content, Folder, MarkFile);
        var print = FingerprintOf(drawings);
        if (!isForced && File.Exists(mark) && File.ReadAllText(mark) == print)
        {
            return 0;
        }
        if (Directory.Exists(Path.Combine(content, Folder)))
        {
            // The mark goes first: if the run breaks off later, no old fingerprint is left to make
            // the next run skip the work.
            File.Delete(mark);
            Directory.Delete(Path.Combine(content, Folder), recursive: true);
        }
        QuietEngine.Run(content, () =>
        {
            var generator = MakeGenerator();
            var splitters = Array.ConvertAll(drawings, drawing => Split(drawing, generator));
            // The layers that were just written must be found as resources.
            ContentFiles.Forget();
            generator.m_MeshCreator!.Initialize();
            Array.ForEach(splitters, static splitter => splitter.GeneratePrefab());
            generator.m_MeshCreator.Dispose();
        });
        File.WriteAllText(mark, print);
        // Counts all drawings, even if a single one had changed, since the folder was emptied.
        return drawings.Length;
    }

    private static SVGColliderGenerator MakeGenerator()
    {
        var generator = new SceneObject("PictureTools").AddComponent<SVGColliderGenerator>();
        generator.m_ColouredMaterial = Resources.Load<Material>("Materials/Pictures/Coloured");
        generator.m_UncolouredMaterial = Resources.Load<Material>("Materials/Pictures/Uncoloured");
        generator.m_OutlineUncolouredMaterial = Resources.Load<Material>("Materials/Pictures/Outline");
        generator.m_MeshCreator = new SceneObject("Layers").AddComponent<SVGImageMeshCreator>();
        generator.m_MeshCreator.m_SVGMaterial = generator.m_ColouredMaterial;
        // The camera stays disabled because it just converts positions for the generator's own
        // drawing. With layer 30 its mask is 1 << 30, that bit alone.
        var camera = generator.m_ColliderCaptureCamera = new SceneObject("ColliderCaptureCamera").AddComponent<Camera>();
        (camera.ComponentEnabled, camera.IsOrthographic, camera.LayerMask) = (false, true, 1 << generator.m_ColliderImageLayer);
        return generator;
    }

    /// <summary>
    /// Adds one splitter per drawing to the generator's object. A malformed number or broken XML is
    /// reported as a content error that names the recipe.
    /// </summary>
    private static SVGImageLayerSplitter Split(string drawing, SVGColliderGenerator generator)
    {
        try
        {
            var splitter = generator.SceneObject.AddComponent<SVGImageLayerSplitter>();
            splitter.m_SVGToSplit = new TextAsset(Path.GetFileNameWithoutExtension(drawing), File.ReadAllText(drawing), File.ReadAllBytes(drawing));
            splitter.m_MeshColliderGenerator = generator;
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
        // What Maker gives for "Pictures" is hashed too, so a change there remakes pictures whose
        // drawings are the same.
        hash.AppendData(Maker.PrintOf("Pictures"));
        foreach (var drawing in drawings)
        {
            // The name counts as well as the bytes, because a renamed drawing must give a template
            // with another name.
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes(Path.GetFileName(drawing)));
            hash.AppendData(File.ReadAllBytes(drawing));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
