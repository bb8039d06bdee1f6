/*
 * Turns the layer text of a split drawing into flat meshes. Both LoadSVGMesh overloads get the
 * layers from GetSVGLayers, name and parent an object, then call GenerateSVGMesh, which reads the
 * layer with VectorScene, cuts it into triangles and builds the mesh. CreateOutlineObject rewrites
 * the layer's text first and then goes the same way. One overload takes its objects from a pool of
 * two lists, for free objects and for those in use; the other makes objects that this class
 * doesn't track, so Dispose leaves them alone.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text.RegularExpressions;
using ContentTool.Pictures;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using SVGObject = Roded.KELDA.SVGTools.SVGLevel.SVGObject;

namespace Roded.KELDA.SVGTools;

/// <summary>Makes flat meshes from a drawing's layers: for each layer one of its areas and one of its outlines.</summary>
internal sealed partial class SVGImageMeshCreator : SceneComponent
{
    /// <summary>
    /// {0} is the picture's name, twice. The end must agree with the folder and file name that
    /// SVGImageLayerSplitter writes, though without the extension.
    /// </summary>
    public const string RESOURCE_PATH_FORMAT = "SVG/SplitSVG/{0}/TextLayers/{0}_Combined";
    public const string SINGLE_VISUAL_NAME_FORMAT = "{0}_RAW_{1}_Visual";
    public const string SINGLE_OUTLINE_NAME_FORMAT = "{0}_RAW_{1}_Outline";
    public const string POOL_NAME_FORMAT = "SVGObject_{0}";
    public const string FILL_VALUE = "none";
    // Ends without a quote, as the text into which this is put has that.
    public const string STROKE_JOIN_CAP_VALUE = "stroke-linejoin=\"round\" stroke-linecap=\"round";
    public const string STROKE_WIDTH_ID = "stroke-width";
    /// <summary>
    /// In units of the drawing, with half of it on each side of the edge: 0.75 outwards and 0.75
    /// inwards.
    /// </summary>
    public const float STROKE_WIDTH_VALUE = 1.5f;

    /// <summary>Stands between the layers in their common text.</summary>
    public const string SEPARATOR = "<?>";

    public static readonly Color STROKE_COLOR = new(0.35f, 0.35f, 0.35f);

    [Authored]
    public bool m_CreatePool;

    [Authored]
    public int m_InitPoolCount;

    [Authored]
    public Material? m_SVGMaterial;

    private readonly List<SVGObject> m_AvailableInPool = [];
    private readonly List<SVGObject> m_UnavailableInPool = [];

    public void Initialize()
    {
        for (var i = 0; m_CreatePool && i < m_InitPoolCount; i++)
        {
            CreateSVGObject();
        }
    }

    public void Dispose()
    {
        // The query reads both lists while the loop runs, so they are cleared only afterwards.
        // Objects that were destroyed elsewhere are left out.
        foreach (var thing in m_AvailableInPool.Concat(m_UnavailableInPool).Where(static thing => Alive(thing.m_Renderer)))
        {
            Destroy(thing.m_Renderer.SceneObject);
        }
        m_AvailableInPool.Clear();
        m_UnavailableInPool.Clear();
    }

    public SVGObject CreateSVGObject()
    {
        var made = GetSVGObject(new SceneObject(Format(POOL_NAME_FORMAT, m_AvailableInPool.Count)));
        m_AvailableInPool.Add(made);
        return made;
    }

    public SVGObject GetSVGObjectFromPool()
    {
        var taken = m_AvailableInPool.Count > 0 ? m_AvailableInPool[0] : CreateSVGObject();
        m_AvailableInPool.Remove(taken);
        m_UnavailableInPool.Add(taken);
        return taken;
    }

    /// <summary>
    /// The given list stays as it is, so its holder must drop the objects afterwards: they can be
    /// handed out again at once.
    /// </summary>
    public void ReturnToPool(List<SVGObject> things)
    {
        foreach (var thing in things)
        {
            if (!m_UnavailableInPool.Remove(thing))
            {
                EngineLog.Error(Format("Object {0} not in unavailable pool", thing.m_Renderer.SceneObject.Name));
                continue;
            }
            Destroy(thing.m_Renderer.Mesh);
            thing.m_Renderer.Mesh = null;
            thing.m_Renderer.Material = m_SVGMaterial;
            thing.m_Renderer.SceneObject.SetActive(false);
            m_AvailableInPool.Add(thing);
        }
    }

    public static SVGObject GetSVGObject(SceneObject thing) => new() { m_Renderer = thing.GetComponent<MeshRenderer>() ?? thing.AddComponent<MeshRenderer>() };

    public void ParentAndResetTransform(Transform thing)
    {
        thing.SetParent(Transform);
        thing.SetIdentity();
    }

    public static string[] GetSVGLayers(string imageName)
        => (Resources.Load<TextAsset>(Format(RESOURCE_PATH_FORMAT, imageName)) ?? throw new FormatException($"there are no layers of \"{imageName}\"")).Text.Split(SEPARATOR);

    /// <summary>Shows a picture with objects of the pool.</summary>
    public void LoadSVGMesh(string imageName, List<SVGObject> pieces, List<SVGObject> outlines)
    {
        // Clearing gives nothing back to the pool, so the caller passes the old objects to
        // ReturnToPool before loading again.
        pieces.Clear();
        outlines.Clear();
        foreach (var layer in GetSVGLayers(imageName).Where(static layer => layer.Length > 0))
        {
            // Read before the piece is added, so a piece and its outline share one number, which
            // is also their index in the lists. Empty layers use up no number.
            var number = pieces.Count;
            pieces.Add(Take(Format(SINGLE_VISUAL_NAME_FORMAT, imageName, number)));
            GenerateSVGMesh(layer, pieces[^1], SVGConstants.SVG_HIGH_RESOLUTION, SVGConstants.SVG_LAYER_ZOOM_FACTOR);
            outlines.Add(Take(Format(SINGLE_OUTLINE_NAME_FORMAT, imageName, number)));
            CreateOutlineObject(layer, outlines[^1], useRegex: true);
        }
    }

    /// <summary>Shows a picture with new objects, which the caller keeps.</summary>
    public void LoadSVGMesh(string imageName, List<SceneObject> pieces, List<SceneObject> outlines, bool useRegex, bool createOutlineVisuals)
    {
        pieces.Clear();
        outlines.Clear();
        foreach (var layer in GetSVGLayers(imageName).Where(static layer => layer.Length > 0))
        {
            var number = pieces.Count;
            pieces.Add(New(Format(SINGLE_VISUAL_NAME_FORMAT, imageName, number)));
            GenerateSVGMesh(layer, GetSVGObject(pieces[^1]), SVGConstants.SVG_HIGH_RESOLUTION, SVGConstants.SVG_LAYER_ZOOM_FACTOR);
            if (createOutlineVisuals)
            {
                outlines.Add(New(Format(SINGLE_OUTLINE_NAME_FORMAT, imageName, number)));
                CreateOutlineObject(layer, GetSVGObject(outlines[^1]), useRegex);
            }
        }
    }

    /// <summary>
    /// The object needs its name beforehand, as the mesh copies it. The mesh is centred on the
    /// drawing's viewport and not on the layer's shapes, so layers with the same viewBox fit
    /// together at the same transform.
    /// </summary>
    public void GenerateSVGMesh(string layer, SVGObject target, int targetResolution, float zoomFactor)
    {
        var scene = VectorScene.Read(layer);
        target.m_Renderer.Material = m_SVGMaterial;
        target.m_Renderer.Mesh = GenerateMesh(scene.Tessellate(ComputeTessellationOptions(scene, targetResolution, zoomFactor)), scene.Viewport, SVGConstants.SVG_PIXELS_PER_UNIT, flipYAxis: true);
        target.m_Renderer.Mesh.Name = target.m_Renderer.SceneObject.Name;
    }

    /// <summary>Shows only the outlines of a layer, in one colour.</summary>
    /// <param name="useRegex">Whether the layer's paths have a fill, then a line, then their points. Otherwise every fill is removed, and only missing lines get the colour.</param>
    public void CreateOutlineObject(string layer, SVGObject target, bool useRegex)
    {
        // This text goes inside the quotes of a stroke attribute. It closes them after the colour
        // to append width, join and cap, and the quote that already follows in the layer ends the
        // last value.
        var line = $"#{STROKE_COLOR.ToKELDAHex()}\" {STROKE_WIDTH_ID}=\"{STROKE_WIDTH_VALUE.ToString(CultureInfo.InvariantCulture)}\" {STROKE_JOIN_CAP_VALUE}";
        if (useRegex)
        {
            // From fill="#ff0000" stroke="none" d="M0 0" the first step makes fill="none", and the
            // second puts the line's text in place of the stroke's value.
            layer = FilledPath().Replace(layer, FILL_VALUE);
            layer = DrawnPath().Replace(layer, line);
        }
        else
        {
            // The layer is assigned only after all matches are replaced, so match.Index fits the
            // text searched here. A fill with no stroke after it in the text gets stroke="none",
            // which the next step turns into the line; strokes with a colour keep it.
            layer = AnyFill().Replace(layer, match => $"fill=\"{FILL_VALUE}\"" + (layer.IndexOf("stroke", match.Index, StringComparison.Ordinal) < 0 ? $" stroke=\"{FILL_VALUE}\"" : ""));
            layer = layer.Replace($"stroke=\"{FILL_VALUE}\"", $"stroke=\"{line}\"", StringComparison.Ordinal);
        }
        GenerateSVGMesh(layer, target, SVGConstants.SVG_LOW_RESOLUTION, SVGConstants.SVG_OUTLINE_ZOOM_FACTOR);
    }

    /// <summary>Curves may be coarser the larger they are and the smaller they are shown.</summary>
    public static TessellationOptions ComputeTessellationOptions(VectorScene scene, int targetResolution, float zoomFactor)
    {
        var bounds = scene.Bounds;
        // The distance is in units of the drawing, since curves are cut before any scaling. A
        // ratio of 0.002 gives a distance of 0.15 and an angle of 0.2; a ratio of 0, from a layer
        // without shapes, gives the lower limits.
        var ratio = MathF.Max(bounds.Width, bounds.Height) / SVGConstants.SVG_PIXELS_PER_UNIT / (targetResolution * zoomFactor);
        return new TessellationOptions(MathF.Max(75 * ratio, 0.01f), MathF.Max(100 * ratio, 0.1f));
    }

    /// <param name="rect">The area whose middle becomes the mesh's middle. If it is empty, the corner of the shapes becomes the mesh's origin.</param>
    public static Mesh GenerateMesh(List<VectorScene.Geometry> geometries, Rect rect, float pixelsPerUnit, bool flipYAxis)
    {
        var (vertices, indices, colors) = FillVertexChannels(geometries, flipYAxis);
        // Must come before an empty rectangle is replaced: it is then zero, so nothing is
        // subtracted and the shapes start at the origin.
        var middle = rect.Size / 2;
        if (rect == default && vertices.Count > 0)
        {
            rect = Rect.FromCorners(vertices.Aggregate(Vector2.Min), vertices.Aggregate(Vector2.Max));
        }
        return new Mesh
        {
            Vertices = [.. vertices.Select(vertex =>
            {
                // Points outside the rectangle move to its border. With 100 by 50 at the origin,
                // 10 pixels per unit and the flip, (100, 0) becomes (100, 50), then (50, 25) from
                // the middle and (5, 2.5) in the mesh.
                var inside = Vector2.Min(Vector2.Max(vertex - rect.Min, Vector2.Zero), rect.Size);
                return (Vector3)((flipYAxis ? new Vector2(inside.X, rect.Height - inside.Y) : inside) - middle) / pixelsPerUnit;
            })],
            Normals = [.. vertices.Select(static _ => Vector3.Back)],
            Colors = [.. colors],
            Triangles = [[.. indices]],
        };
    }

    public static (List<Vector2> Vertices, List<int> Indices, List<Color32> Colors) FillVertexChannels(List<VectorScene.Geometry> geometries, bool flipYAxis)
    {
        var (vertices, indices, colors) = (new List<Vector2>(), new List<int>(), new List<Color32>());
        foreach (var geometry in geometries)
        {
            var start = indices.Count;
            // The shift is worked out while the indices are added, so the vertices must follow
            // afterwards: with 4 vertices already there, index 0 becomes 4.
            indices.AddRange(geometry.Indices.Select(index => index + vertices.Count));
            vertices.AddRange(geometry.Vertices);
            colors.AddRange(Enumerable.Repeat(geometry.Color, geometry.Vertices.Count));
            FlipRangeIfNecessary(vertices, indices, start, indices.Count, flipYAxis);
        }
        return (vertices, indices, colors);
    }

    /// <summary>Turns all triangles of a range to the viewer. The first one that has an area tells for all.</summary>
    public static void FlipRangeIfNecessary(List<Vector2> vertices, List<int> indices, int start, int end, bool flipYAxis)
    {
        for (var i = start; i + 2 < end; i += 3)
        {
            var a = vertices[indices[i]];
            Vector2 s = (vertices[indices[i + 1]] - a).Normalized, t = (vertices[indices[i + 2]] - a).Normalized;
            var turn = s.X * t.Y - s.Y * t.X;
            // Triangles with coinciding points or nearly parallel sides are passed over, as
            // rounding could give their turn the wrong sign. If none is left to judge by, the
            // range stays as it is.
            if (s == Vector2.Zero || t == Vector2.Zero || MathF.Abs(Vector2.Dot(s, t)) > 0.99f || turn * turn < 0.001f)
            {
                continue;
            }
            // Mirroring y reverses triangles, so those to be mirrored keep a positive turn and the
            // others get a negative one. For (0, 0), (1, 0), (0, 1) the turn is 1: the order stays
            // with flipYAxis and is swapped without it.
            for (var j = start; turn > 0 != flipYAxis && j + 2 < end; j += 3)
            {
                (indices[j + 1], indices[j + 2]) = (indices[j + 2], indices[j + 1]);
            }
            return;
        }
    }

    [GeneratedRegex("""(?<=path fill=")[^"]*?(?=" stroke)""")]
    private static partial Regex FilledPath();

    [GeneratedRegex("""(?<=stroke=")[^"]*(?=" d)""")]
    private static partial Regex DrawnPath();

    [GeneratedRegex("fill=\"[^\"]*\"")]
    private static partial Regex AnyFill();

    private static string Format(string format, params object[] values) => string.Format(CultureInfo.InvariantCulture, format, values);

    private SVGObject Take(string name)
    {
        var taken = GetSVGObjectFromPool();
        taken.m_Renderer.SceneObject.SetActive(true);
        taken.m_Renderer.SceneObject.Name = name;
        ParentAndResetTransform(taken.m_Renderer.Transform);
        return taken;
    }

    private SceneObject New(string name)
    {
        var made = new SceneObject(name);
        ParentAndResetTransform(made.Transform);
        return made;
    }
}
