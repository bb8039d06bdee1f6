using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool.Pictures;
using ContentTool.Sculpting;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.KELDA.Utilities;

namespace Roded.KELDA.SVGTools;

/// <summary>Puts a colouring picture together of the pieces of a drawing, with an outline for the finger round each, and writes it as a template.</summary>
internal sealed class SVGColliderGenerator(string content, SVGImageMeshCreator meshCreator)
{
    public const string JSON_COLLIDER_FILE_NAME = "ColliderData";
    private const string Folder = "SVG/Pictures";

    // A finger needs no finer ones, in the drawing's units.
    private const float ColliderDeviation = 0.3f;

    public Material? m_ColouredMaterial;
    public Material? m_UncolouredMaterial;
    public Material? m_OutlineUncolouredMaterial;

    public sealed record ColliderData(string PieceID, List<List<float[]>> Positions);

    public sealed record SVGColliderData(List<ColliderData> ColliderGroups);

    public void GeneratePrefab(string imageName, SVGConstants.SVGImageData imageData, bool useRegex)
    {
        var (pieces, outlines) = (new List<SceneObject>(), new List<SceneObject>());
        meshCreator.LoadSVGMesh(imageName, pieces, outlines, useRegex, createOutlineVisuals: true);
        GenerateColliders(imageName, pieces);
        SavePrefab(imageName, pieces, outlines, imageData);
    }

    private void GenerateColliders(string imageName, List<SceneObject> pieces)
    {
        var written = new SVGColliderData([]);
        var layers = SVGImageMeshCreator.GetSVGLayers(imageName).Where(static layer => layer.Length > 0).ToArray();
        for (var i = 0; i < pieces.Count; i++)
        {
            var scene = VectorScene.Read(layers[i]);
            var (middle, collider) = (scene.Viewport.Center, pieces[i].AddComponent<PolygonCollider>());
            collider.Paths = [.. scene.Shapes.SelectMany(static shape => Tessellator.Flatten(shape.Area, ColliderDeviation))
                .Select(line => line.ConvertAll(point => new Vector2(point.X - middle.X, middle.Y - point.Y) / SVGConstants.SVG_PIXELS_PER_UNIT))];
            written.ColliderGroups.Add(new ColliderData(pieces[i].Name, collider.Paths.ConvertAll(static line => line.ConvertAll(static point => (float[])[point.X, point.Y]))));
        }
        File.WriteAllText(Path.Combine(content, SVGConstants.RESOURCE_MAIN_FOLDER_PATH, imageName, JSON_COLLIDER_FILE_NAME + SVGConstants.JSON_EXTENSION),
            JSONUtility.Serialize(written, Newtonsoft.Json.Formatting.None));
    }

    private void SavePrefab(string imageName, List<SceneObject> pieces, List<SceneObject> outlines, SVGConstants.SVGImageData imageData)
    {
        var level = new SceneObject(imageName).AddComponent<SVGLevel>();
        level.AddToLevel(imageName, pieces, outlines, imageData);
        level.SetMaterials(m_ColouredMaterial!, m_UncolouredMaterial!, m_OutlineUncolouredMaterial!);
        level.RemovePrefilledColliders();
        level.DisableBackgroundVisuals();
        var renderers = pieces.Concat(outlines).Select(static thing => thing.GetComponent<MeshRenderer>()!).ToArray();
        foreach (var renderer in renderers)
        {
            SaveMesh(renderer, imageName);
        }
        // What a file names has to be a resource, and they have only just come.
        ContentFiles.Reset();
        foreach (var renderer in renderers)
        {
            renderer.Mesh = Resources.Load<Mesh>(PathOf(renderer, imageName));
        }
        File.WriteAllText(Path.Combine(content, Folder, imageName + ".template.json"), ContentWriter.Write(level.SceneObject));
    }

    private static string PathOf(MeshRenderer renderer, string imageName) => $"{Folder}/{imageName}/{renderer.SceneObject.Name}";

    private void SaveMesh(MeshRenderer renderer, string imageName)
    {
        Directory.CreateDirectory(Path.Combine(content, Folder, imageName));
        File.WriteAllBytes(Path.Combine(content, PathOf(renderer, imageName) + GlbReader.Ending), GlbWriter.Write(renderer.Mesh!));
        renderer.CastsShadows = false;
    }
}
