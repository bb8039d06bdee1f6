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

/// <summary>
/// A piece of track that content writes in rows, such as <c>["ahead", 18, 3.5], ["right", 180, 13], ["loop", 7, 7]</c>: it lays the
/// way through its middle, the three lanes and the ends at which others join it. It begins at its own place and looks north.
/// </summary>
public class Course : TrackPieceComponent
{
    [Authored]
    private List<TrackStretch> m_Way = [];

    /// <summary>Metres from the middle to the lanes on both sides.</summary>
    [Authored]
    private float m_LaneOffset = 1.4f;

    /// <summary>In degrees: it never leans further into a bend.</summary>
    [Authored]
    private float m_Lean = 26;

    /// <summary>Without one nobody sees it.</summary>
    [Authored]
    private TrackOutline m_Outline;

    /// <summary>Rings a metre: narrow bends need more.</summary>
    [Authored]
    private float m_Fineness = 1;

    /// <summary>What stands along it again and again.</summary>
    [Authored]
    private List<TrackPropsData> m_Props = [];

    /// <summary>Comes to where one drives onto it, and looks that way.</summary>
    [Authored]
    private Transform m_Start;

    /// <summary>Comes to its other end, and looks back onto it.</summary>
    [Authored]
    private Transform m_End;

    private bool m_IsLaid;

    /// <summary>Along its middle, in metres.</summary>
    public float Length => OriginalTrackPath?.Length ?? 0;

    /// <summary>Does nothing if it lies there already.</summary>
    public void Lay()
    {
        if (m_IsLaid)
        {
            return;
        }
        m_IsLaid = true;
        var shape = new TrackShaper(m_Way, m_Lean);
        m_TrackPiece = AddComponent<QTTrackPiece>();
        m_CenterPath = LayMiddle(shape);
        m_DoublePathGenerator = new SceneObject("Lanes", Transform).AddComponent<DoublePathGenerator>();
        m_DoublePathGenerator.Initialize(this, m_CenterPath, m_LaneOffset);
        m_DoublePathGenerator.CreatePaths();
        if (Alive(m_Outline))
        {
            Draw();
        }
        IfAlive(m_Start)?.SetPose(Transform.Position, Transform.Rotation);
        IfAlive(m_End)?.SetPose(Transform.ToWorld(shape.End), Transform.Rotation * shape.EndRotation * Quaternion.FromEuler(0, 180, 0));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Lay();
    }

    private DynamicMeshTrackPath LayMiddle(TrackShaper shape)
    {
        // It begins only when it knows its way.
        var middle = new SceneObject("Middle", Transform, active: false);
        var path = middle.AddComponent<DynamicMeshTrackPath>();
        path.StartAnchor = AddAnchor(middle, "Start", Vector3.Zero, Quaternion.FromEuler(0, 180, 0));
        path.EndAnchor = AddAnchor(middle, "End", shape.End, shape.EndRotation);
        path.Points = shape.Points;
        path.Normals.AddRange(shape.GetNormals());
        path.AreTipsInitialized = true;
        (path.CurveDefinition, path.PointDistance) = (CurveDefinition.Distance, 0.1f);
        middle.SetActive(true);
        return path;
    }

    private void Draw()
    {
        var road = new SceneObject("Road", Transform, active: false);
        road.AddComponent<MeshRenderer>().SharedMaterials = [Resources.Load<Material>("Materials/Clay")];
        var outline = road.AddComponent<OutlineRenderer>();
        outline.SetOutline(m_Outline);
        var layer = road.AddComponent<TrackMeshData>();
        layer.Initialize(outline, m_Fineness);
        var mesh = road.AddComponent<DynamicTrackMesh>();
        mesh.MeshExtrusionRenderers.Add(layer);
        mesh.TrackProps = m_Props;
        road.SetActive(true);
        m_CenterPath.DrawWith(mesh);
        m_CenterPath.RefreshMesh();
        mesh.BakeProps([]);
    }

    private static TrackAnchor AddAnchor(SceneObject middle, string name, Vector3 at, Quaternion rotation)
    {
        var anchor = new SceneObject(name, middle.Transform).AddComponent<TrackAnchor>();
        anchor.Transform.SetLocalPose(at, rotation);
        return anchor;
    }
}
