using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace Roded.KELDA.SVGTools;

/// <summary>
/// A picture to colour, made of flat pieces with outlines. A piece has the colours of its mesh, which all copies of the picture share:
/// whoever changes them must restore them.
/// </summary>
public class SVGLevel : SceneComponent
{
    /// <summary>Pieces of these colours belong to the drawing and keep them.</summary>
    public static readonly IReadOnlyList<Color> PRE_FILLED_COLORS = [Color.Black, Color.White];

    // Almost white: pure white marks pieces that stay white.
    private static readonly Color s_uncoloured = new(0.99607843f, 0.99607843f, 0.99607843f);

    // How far outlines lie before their pieces, in metres.
    private const float OutlineLift = 0.01f;
    private const float PreFilledLift = 0.5f;

    [Authored]
    private string m_LevelID = "";

    [Authored]
    private List<SVGObject> m_LayerVisuals = [];

    [Authored]
    private List<SVGObject> m_LayerOutlines = [];

    public string LevelID => m_LevelID;

    /// <summary>The pieces from the back to the front; the first is the background.</summary>
    public List<SVGObject> LayerVisuals => m_LayerVisuals;

    /// <summary>The line round each piece, at the piece's place.</summary>
    public List<SVGObject> LayerOutlines => m_LayerOutlines;

    [Serializable]
    public class SVGObject
    {
        /// <summary>Holds the mesh and shows it.</summary>
        [Authored]
        public MeshRenderer m_Renderer;

        /// <summary>Missing for lines and for what can't be coloured.</summary>
        [Authored]
        public PolygonCollider m_Collider;

        [Authored]
        public Color m_OriginalColor;

        private Mesh _painted;

        [AliveOrNull]
        public Mesh Mesh => Alive(m_Renderer) ? IfAlive(m_Renderer.Mesh) : null;

        /// <summary>The colour of the mesh's first vertex.</summary>
        public Color Color => Mesh is { Colors.Length: > 0 } mesh ? mesh.Colors[0] : default;

        public bool IsUncoloured => Mesh is not null && Color == m_OriginalColor;

        /// <summary>Paints the whole piece; how solid each corner is stays.</summary>
        public void Paint(Color color)
        {
            if (Mesh is not { } mesh)
            {
                return;
            }
            if (mesh != _painted)
            {
                // A mesh that was read from a file is shared with all other copies, so it is copied before it is changed.
                m_Renderer.Mesh = _painted = mesh = mesh.Copy();
            }
            Color32 paint = color;
            for (var i = 0; i < mesh.Colors.Length; i++)
            {
                mesh.Colors[i] = new Color32(paint.R, paint.G, paint.B, mesh.Colors[i].A);
            }
            mesh.MarkChanged();
        }
    }

    public void ResetLevelColors() => m_LayerVisuals.ForEach(static piece => SetMeshColors(piece, true));

    /// <param name="setToOriginal">Whether to restore the original colours, instead of making the current ones the original.</param>
    public static void SetMeshColors(SVGObject piece, bool setToOriginal)
    {
        if (!setToOriginal)
        {
            piece.m_OriginalColor = piece.Color.WithAlpha(1);
            if (IsPreFilled(piece.Color))
            {
                return;
            }
            piece.m_OriginalColor = s_uncoloured;
        }
        piece.Paint(piece.m_OriginalColor);
    }

    /// <summary>Takes in the pieces and lines of a drawing that was cut up.</summary>
    public void AddToLevel(string levelID, List<SceneObject> visuals, List<SceneObject> outlines, SVGConstants.SVGImageData imageData)
    {
        m_LevelID = levelID;
        foreach (var visual in visuals)
        {
            visual.Transform.SetParent(Transform, keepWorldPose: true);
            var piece = CreateSVGObject(visual);
            SetMeshColors(piece, false);
            m_LayerVisuals.Add(piece);
        }
        foreach (var outline in outlines)
        {
            outline.Transform.SetParent(Transform, keepWorldPose: true);
            m_LayerOutlines.Add(CreateSVGObject(outline));
        }
        SortLayers();
        SetPrecolouredVisuals(imageData);
    }

    public static SVGObject CreateSVGObject(SceneObject thing)
        => new() { m_Renderer = thing.GetComponent<MeshRenderer>(), m_Collider = thing.GetComponent<PolygonCollider>() };

    public void SortLayers()
    {
        m_LayerVisuals.Sort(LayerComparison);
        m_LayerOutlines.Sort(LayerComparison);
        m_LayerOutlines.ForEach(static outline => Lift(outline, OutlineLift));
    }

    /// <summary>By the number in their names, "Whale_RAW_10_Visual".</summary>
    public static int LayerComparison(SVGObject a, SVGObject b)
        => (a, b) switch { (null, null) => 0, (null, _) => -1, (_, null) => 1, _ => NumberOf(a).CompareTo(NumberOf(b)) };

    public void SetPrecolouredVisuals(SVGConstants.SVGImageData imageData)
    {
        foreach (var group in imageData.ColourGroups)
        {
            if (Color.TryParse(group.ColourHex, out var colour) && IsPreFilled(colour))
            {
                foreach (var index in group.PieceIndexList)
                {
                    Lift(m_LayerVisuals.ElementAtOrDefault(index), PreFilledLift);
                    Lift(m_LayerOutlines.ElementAtOrDefault(index), PreFilledLift);
                }
            }
        }
    }

    public void SetMaterials(Material coloured, Material uncoloured, Material outline)
    {
        m_LayerVisuals.ForEach(piece => piece.m_Renderer.Material = IsPreFilled(piece.m_OriginalColor) ? coloured : uncoloured);
        m_LayerOutlines.ForEach(line => line.m_Renderer.Material = outline);
    }

    public void RemovePrefilledColliders()
    {
        foreach (var piece in m_LayerVisuals.Where(static piece => IsPreFilled(piece.m_OriginalColor) && Alive(piece.m_Collider)))
        {
            DestroyNow(piece.m_Collider);
            piece.m_Collider = null;
        }
    }

    public void DisableBackgroundVisuals()
    {
        foreach (var back in m_LayerVisuals.Take(1).Concat(m_LayerOutlines.Take(1)))
        {
            back.m_Renderer.SceneObject.SetActive(false);
        }
    }

    private static bool IsPreFilled(Color color) => PRE_FILLED_COLORS.Any(one => one.Equals(color));

    private static void Lift(SVGObject piece, float by)
    {
        if (piece is not null)
        {
            piece.m_Renderer.Transform.Position += Vector3.Back * by;
        }
    }

    private static int NumberOf(SVGObject piece) => int.Parse(piece.m_Renderer.SceneObject.Name.Split('_')[^2], CultureInfo.InvariantCulture);
}
