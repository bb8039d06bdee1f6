using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.Track;
using Roded.Gameplay.Tracks.TrackProps;
using Roded.Gameplay.Tracks.TrackRendering;

namespace ZARQ.Racing;

/// <summary>A single way that content writes in rows, as a <see cref="Course"/> has them. Others join it by its ID.</summary>
public class CoursePath : DynamicMeshTrackPath
{
    [Authored]
    private List<TrackStretch> m_Way = [];

    /// <summary>The steepest lean in a bend, in degrees.</summary>
    [Authored]
    private float m_Lean = 26;

    /// <summary>The shape of the road; null for an invisible one.</summary>
    [Authored]
    private TrackOutline m_Outline;

    /// <summary>Rings a metre: narrow bends need more.</summary>
    [Authored]
    private float m_Fineness = 1;

    /// <summary>Things that stand along the road at even distances.</summary>
    [Authored]
    private List<TrackPropsData> m_Props = [];

    /// <summary>Lays the path on uneven ground.</summary>
    [Authored]
    private MeshBasedAdjustmentTool m_Ground;

    private OutlineRenderer m_Road;
    private DynamicTrackMesh m_Mesh;
    private CoursePath m_Twin;

    /// <summary>The end of the path in local space.</summary>
    public Vector3 End { get; private set; }

    /// <summary>The direction of the path at its end, in local space.</summary>
    public Quaternion EndRotation { get; private set; } = Quaternion.Identity;

    /// <summary>For a path that is made while the game runs. Call this before the path is switched on.</summary>
    internal void Write(List<TrackStretch> way, float lean, TrackOutline outline, float fineness, List<TrackPropsData> props)
        => (m_Way, m_Lean, m_Outline, m_Fineness, m_Props) = (way, lean, outline, fineness, props);

    /// <summary>Leaves out the kerbs between two paths where they run together.</summary>
    internal void RunBeside(CoursePath other)
    {
        m_Twin = other;
        if (Alive(m_Road))
        {
            m_Road.Twin = other;
            RefreshMesh();
        }
    }

    protected override void OnCreated()
    {
        Shape();
        base.OnCreated();
        if (!Alive(m_Outline))
        {
            return;
        }
        if (Loading.IsWatched)
        {
            // Others need the points at once, but the road can be drawn step by step.
            Loading.DoInSteps(() => !Alive(this) || DrawNext());
            return;
        }
        while (!DrawNext())
        {
        }
    }

    // In the first frame the ground is there.
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (Alive(m_Ground))
        {
            TrackPathHelper.RunMeshPointAdjustment(this, m_Ground.ValidRatioRanges, m_Ground.RaycastDistanceFromPoint, m_Ground.MaxRaycastDistance);
            RefreshMesh();
        }
    }

    private void Shape()
    {
        var shape = new TrackShaper(m_Way, m_Lean);
        (End, EndRotation) = (shape.End, shape.EndRotation);
        StartAnchor = AddAnchor("Start", Vector3.Zero, Quaternion.FromEuler(0, 180, 0));
        EndAnchor = AddAnchor("End", End, EndRotation);
        Points = shape.Points;
        Normals.Clear();
        Normals.AddRange(shape.GetNormals());
        AreTipsInitialized = true;
        (CurveDefinition, PointDistance) = (CurveDefinition.Distance, 0.1f);
    }

    // Draws the road first, then the things along it. Returns true when both are done.
    private bool DrawNext()
    {
        if (Alive(m_Mesh))
        {
            m_Mesh.BakeProps([]);
            return true;
        }
        var road = new SceneObject("Road", Transform, active: false);
        road.AddComponent<MeshRenderer>().SharedMaterials = [Resources.Load<Material>("Materials/Clay")];
        m_Road = road.AddComponent<OutlineRenderer>();
        m_Road.SetOutline(m_Outline);
        m_Road.Twin = m_Twin;
        var layer = road.AddComponent<TrackMeshData>();
        layer.Initialize(m_Road, m_Fineness);
        m_Mesh = road.AddComponent<DynamicTrackMesh>();
        m_Mesh.MeshExtrusionRenderers.Add(layer);
        m_Mesh.TrackProps = m_Props;
        road.SetActive(true);
        DrawWith(m_Mesh);
        RefreshMesh();
        return m_Props.Count == 0;
    }

    private TrackAnchor AddAnchor(string name, Vector3 at, Quaternion rotation)
    {
        var anchor = new SceneObject(name, Transform).AddComponent<TrackAnchor>();
        anchor.Transform.SetLocalPose(at, rotation);
        return anchor;
    }
}
