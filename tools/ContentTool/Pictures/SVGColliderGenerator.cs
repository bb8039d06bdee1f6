/*
 * Takes the pieces and outlines that the mesh creator loads for a drawing, and has two ways to use
 * them. GenerateMeshesAndColliders writes a PNG of the whole drawing and a JSON file of the
 * pieces' outlines; GeneratePrefab gives the pieces colliders and saves meshes and a template.
 * Both trace through GenerateColliders, which moves a piece to the capture layer, renders it and
 * hands the picture to OutlineTracer. The traced outlines stay in one shared list, where a piece
 * is found again by its name. The camera and the mesh creator must be set before either way is
 * used.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using ContentTool.Pictures;
using ContentTool.Sculpting;
using Engine;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.KELDA.Utilities;
using SkiaSharp;
using SVGObject = Roded.KELDA.SVGTools.SVGLevel.SVGObject;

namespace Roded.KELDA.SVGTools;

/// <summary>
/// Puts the pieces of a drawing together to a colouring picture, and writes that as a template. A finger finds each piece by its
/// outline, which is traced in a picture of that piece alone.
/// </summary>
internal sealed class SVGColliderGenerator : SceneComponent
{
    public const string JSON_COLLIDER_FILE_NAME = "ColliderData";
    public const string PREFAB_EXTENSION = ".template.json";
    public const string TEXTURE_SAVE_FORMAT = "{0}.png";
    public const string MESH_SAVE_FORMAT = "{0}/{1}" + GlbReader.Ending;

    // The pictures are so many times as wide as they are high.
    private const float X_MULTIPLIER = 1.33f;

    /// <summary>The folder in content for templates, pictures and meshes.</summary>
    [Authored]
    public string m_PrefabFolder = "SVG/Pictures";

    [Authored]
    public string m_TextureFolder = "SVG/Textures";

    [Authored]
    public string m_MeshFolder = "SVG/Pictures";

    [Authored]
    public Material? m_ColouredMaterial;

    [Authored]
    public Material? m_UncolouredMaterial;

    [Authored]
    public Material? m_OutlineUncolouredMaterial;

    /// <summary>A camera that looks straight ahead and sees only <see cref="m_ColliderImageLayer"/>.</summary>
    [Authored]
    public Camera? m_ColliderCaptureCamera;

    [Authored]
    public SVGImageMeshCreator? m_MeshCreator;

    /// <summary>A layer that the game doesn't use, so that nothing else is in the picture.</summary>
    [Authored]
    public int m_ColliderImageLayer = 30;

    /// <summary>Whether what lies behind the drawing is left out, as the colouring room has paper of its own.</summary>
    [Authored]
    public bool m_DisableBackground = true;

    /// <summary>
    /// Counts for the template alone; the picture of the whole drawing is loaded without this
    /// choice.
    /// </summary>
    [Authored]
    public bool m_CreateOutlineVisuals = true;

    /// <summary>
    /// Serves both as the content of the JSON file and as the memory of what is already traced. It
    /// is emptied at the start of tracing in GenerateMeshesAndColliders, not in GeneratePrefab.
    /// </summary>
    private readonly SVGColliderData m_ColliderDataToWrite = new([]);

    /// <param name="PieceID">The name of the piece's object.</param>
    public sealed record ColliderData(string PieceID, List<List<float[]>> Positions);

    /// <summary>
    /// The root of the JSON file. A group holds the outlines of one piece, and a point is a pair
    /// [x, y] in units from the drawing's middle, not in pixels.
    /// </summary>
    public sealed record SVGColliderData(List<ColliderData> ColliderGroups);

    /// <summary>Shows a drawing in its own colours, and writes the outlines of its pieces.</summary>
    public void GenerateMeshesAndColliders(string imageName)
    {
        var (pieces, outlines) = (new List<SVGObject>(), new List<SVGObject>());
        m_MeshCreator!.LoadSVGMesh(imageName, pieces, outlines);
        // Must run before the tracing: it ends by taking everything off the capture layer, and a
        // piece left there would show up in the outlines of the others.
        GenerateSVGRender(imageName, pieces, outlines);
        m_ColliderDataToWrite.ColliderGroups.Clear();
        pieces.ForEach(piece => GenerateColliders(piece.m_Renderer.SceneObject, createPrefab: false));
        File.WriteAllText(Path.Combine(App.Options.ContentRoot, Format(SVGConstants.RESOURCE_JSON_PATH, imageName), JSON_COLLIDER_FILE_NAME + SVGConstants.JSON_EXTENSION),
            JSONUtility.Serialize(m_ColliderDataToWrite, Newtonsoft.Json.Formatting.None));
        // The objects go back to the pool last, since both the render and the tracing read their
        // renderers.
        m_MeshCreator!.ReturnToPool(pieces);
        m_MeshCreator!.ReturnToPool(outlines);
    }

    public void GeneratePrefab(string imageName, SVGConstants.SVGImageData imageData, bool useRegex)
    {
        var (pieces, outlines) = (new List<SceneObject>(), new List<SceneObject>());
        m_MeshCreator!.LoadSVGMesh(imageName, pieces, outlines, useRegex, m_CreateOutlineVisuals);
        pieces.ForEach(piece => GenerateColliders(piece, createPrefab: true));
        SavePrefab(imageName, pieces, outlines, imageData);
    }

    /// <param name="createPrefab">Whether the object gets colliders with its outlines as well.</param>
    private void GenerateColliders(SceneObject piece, bool createPrefab)
    {
        // A piece whose name is already listed is not rendered again; its stored outlines are used
        // for the collider.
        var data = m_ColliderDataToWrite.ColliderGroups.Find(known => known.PieceID == piece.Name);
        if (data is null)
        {
            // The old layer is remembered because the piece is alone on the capture layer just for
            // its own render.
            var (layer, bounds) = (piece.Layer, CalculateSpriteBounds(piece.GetComponent<MeshRenderer>()!.Bounds, default));
            piece.Layer = m_ColliderImageLayer;
            SetupColliderCamera(bounds.Center, bounds.Size);
            data = SetupColliderData(piece.Name, bounds.Size.X, bounds.Size.Y);
            piece.Layer = layer;
        }
        if (createPrefab)
        {
            // One outline becomes one path. Holes are paths too, running the other way round.
            piece.AddComponent<PolygonCollider>().Paths = data.Positions.ConvertAll(static line => line.ConvertAll(static point => new Vector2(point[0], point[1])));
        }
    }

    /// <summary>A box that reaches equally far to each side of the drawing's middle, so that a piece is seen in its place.</summary>
    internal static Bounds CalculateSpriteBounds(Bounds renderBounds, Bounds spriteBounds)
    {
        // Example: a piece from (-1, 0) to (3, 2) with an empty second box gives x = 3 and y = 2,
        // so the result reaches from (-3, -2) to (3, 2). Its middle is at zero in x and y, which
        // lets pixels be turned into positions by subtracting half the size.
        spriteBounds.Encapsulate(renderBounds);
        Vector3 min = spriteBounds.Min, max = spriteBounds.Max;
        float x = MathF.Max(MathF.Abs(min.X), MathF.Abs(max.X)), y = MathF.Max(MathF.Abs(min.Y), MathF.Abs(max.Y));
        return Bounds.FromCorners(new Vector3(-x, -y, min.Z), new Vector3(x, y, max.Z));
    }

    /// <summary>
    /// The orthographic size is half the visible height. The width follows from the shape of the
    /// render target, so callers must choose a target that fits the box.
    /// </summary>
    private void SetupColliderCamera(Vector3 center, Vector3 size)
    {
        m_ColliderCaptureCamera!.Transform.Position = center + Vector3.Back * 10;
        m_ColliderCaptureCamera.OrthographicSize = size.Y / 2;
    }

    private ColliderData SetupColliderData(string layerName, float sizeX, float sizeY)
    {
        var render = TakeRender(sizeX, sizeY, 1);
        // Uses the real pixel counts, as TakeRender cuts off fractions and makes a side at least
        // one pixel long. Example: a box 6 units wide on 600 pixels gives a scale of 0.01, so
        // pixel 450 lies at 4.5 - 3 = 1.5.
        var scale = new Vector2(sizeX / render.Width, sizeY / render.Height);
        var data = new ColliderData(layerName, OutlineTracer.Trace(render)
            .ConvertAll(line => line.ConvertAll(point => (float[])[point.X * scale.X - sizeX / 2, point.Y * scale.Y - sizeY / 2])));
        m_ColliderDataToWrite.ColliderGroups.Add(data);
        Destroy(render);
        return data;
    }

    private void GenerateSVGRender(string imageName, List<SVGObject> pieces, List<SVGObject> outlines)
    {
        SetAllLayers(m_ColliderImageLayer, pieces, outlines);
        var before = 0f;
        foreach (var thing in pieces.Concat(outlines))
        {
            // Puts each thing 0.001 nearer to the camera than the one before: 0.001, 0.002 and so
            // on. Outlines follow the pieces and so are drawn over them; without the steps, all
            // would share one depth and TakeRender could not sort them by it.
            thing.m_Renderer.Transform.Position = Vector3.Back * (before += 0.001f);
        }
        // Grows one centred box over the pieces. Outlines don't count towards it.
        var bounds = pieces.Select(static piece => piece.m_Renderer.Bounds).Aggregate(default(Bounds), static (all, next) => CalculateSpriteBounds(next, all));
        SetupColliderCamera(bounds.Center, bounds.Size);
        // The height is passed for both sides, so a drawing 4 units high is shown 5.32 units wide,
        // whatever its own width.
        var render = TakeRender(bounds.Size.Y, bounds.Size.Y, X_MULTIPLIER);
        Directory.CreateDirectory(Path.Combine(App.Options.ContentRoot, m_TextureFolder));
        File.WriteAllBytes(Path.Combine(App.Options.ContentRoot, m_TextureFolder, Format(TEXTURE_SAVE_FORMAT, imageName)), PictureFile.ToPng(render));
        Destroy(render);
        SetAllLayers(0, pieces, outlines);
    }

    private static void SetAllLayers(int layer, List<SVGObject> pieces, List<SVGObject> outlines)
    {
        foreach (var thing in pieces.Concat(outlines))
        {
            thing.m_Renderer.SceneObject.Layer = layer;
        }
    }

    // Draws what the camera sees without a graphics card, as machines that build content may have none.
    private Texture TakeRender(float sizeX, float sizeY, float xMultiplier)
    {
        // The size is cut to whole pixels. A piece without width or height would give zero, which
        // the next line raises to one.
        int width = (int)(sizeX * SVGConstants.SVG_PIXELS_PER_UNIT * xMultiplier), height = (int)(sizeY * SVGConstants.SVG_PIXELS_PER_UNIT);
        var target = m_ColliderCaptureCamera!.Target = new RenderTexture(Math.Max(width, 1), Math.Max(height, 1), "TEMP-RenderedLayer") { Filter = TextureFilter.Point };
        // Four bytes per pixel without padding between rows, as the copy into the target's pixels
        // below needs.
        using var bitmap = new SKBitmap(new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        // The paint's colour is multiplied with those of the vertices, and white leaves them
        // unchanged.
        using var paint = new SKPaint { Color = SKColors.White };
        // The farthest come first, so that nearer things cover them; the canvas has no depth of
        // its own.
        foreach (var renderer in m_MeshCreator!.SceneObject.GetComponentsInChildren<MeshRenderer>()
            .Where(renderer => renderer.SceneObject.Layer == m_ColliderImageLayer).OrderByDescending(static renderer => renderer.Transform.Position.Z))
        {
            var corners = renderer.Mesh!.Triangles[0];
            // The index list is spread out to three points per triangle. Screen heights are used
            // as rows without turning them over, so row 0 is the bottom, as OutlineTracer counts.
            canvas.DrawVertices(SKVertexMode.Triangles, [.. corners.Select(corner =>
            {
                var point = m_ColliderCaptureCamera.WorldToScreen(renderer.Transform.ToWorld(renderer.Mesh.Vertices[corner]));
                return new SKPoint(point.X, point.Y);
            })], [.. corners.Select(corner => renderer.Mesh.Colors[corner]).Select(static color => new SKColor(color.R, color.G, color.B, color.A))], paint);
        }
        // Copies the pixels before the bitmap is disposed of. The returned texture belongs to the
        // caller, who destroys it.
        MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan()).CopyTo(target.Pixels);
        m_ColliderCaptureCamera.Target = null;
        return target;
    }

    private void SavePrefab(string imageName, List<SceneObject> pieces, List<SceneObject> outlines, SVGConstants.SVGImageData imageData)
    {
        var level = new SceneObject(imageName).AddComponent<SVGLevel>();
        level.AddToLevel(imageName, pieces, outlines, imageData);
        level.SetMaterials(m_ColouredMaterial, m_UncolouredMaterial, m_OutlineUncolouredMaterial);
        level.RemovePrefilledColliders();
        if (m_DisableBackground)
        {
            level.DisableBackgroundVisuals();
        }
        var things = pieces.Concat(outlines).ToArray();
        foreach (var thing in things)
        {
            SaveMesh(thing, imageName);
        }
        // The template names files that were just written, which must be found as resources.
        ContentFiles.Forget();
        foreach (var thing in things)
        {
            // Swaps the mesh in memory for the one loaded from its file, so that the template can
            // refer to it. Resources are named without their ending, which is cut off here.
            thing.GetComponent<MeshRenderer>()!.Mesh = Resources.Load<Mesh>(PathOf(thing, imageName)[..^GlbReader.Ending.Length]);
        }
        Directory.CreateDirectory(Path.Combine(App.Options.ContentRoot, m_PrefabFolder));
        File.WriteAllText(Path.Combine(App.Options.ContentRoot, m_PrefabFolder, imageName + PREFAB_EXTENSION), ContentWriter.Write(level.SceneObject));
    }

    /// <summary>
    /// Serves as the file's place in content and, without the ending, as the resource's name: the
    /// piece Fin of Whale is SVG/Pictures/Whale/Fin. Names must differ within a picture, or a later
    /// mesh overwrites an earlier one.
    /// </summary>
    private string PathOf(SceneObject thing, string imageName) => $"{m_MeshFolder}/{Format(MESH_SAVE_FORMAT, imageName, thing.Name)}";

    private void SaveMesh(SceneObject thing, string imageName)
    {
        var (renderer, path) = (thing.GetComponent<MeshRenderer>()!, Path.Combine(App.Options.ContentRoot, PathOf(thing, imageName)));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, GlbWriter.Write(renderer.Mesh!));
        // Set before the template is written, so that it is saved with the renderer.
        renderer.CastsShadows = false;
    }

    private static string Format(string format, params object[] values) => string.Format(CultureInfo.InvariantCulture, format, values);
}
