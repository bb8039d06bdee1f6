using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks.Track;
using Roded.Gameplay.Tracks.TrackProps;

namespace ZARQ.Racing;

/// <summary>
/// A piece of track that content writes in rows, such as <c>["ahead", 18, 3.5], ["right", 180, 13], ["loop", 7, 7]</c>: it lays the
/// way through its middle, the three lanes and the ends at which others join it. It begins at its own place and looks north.
/// </summary>
public class Course : TrackPieceComponent
{
    [Authored]
    private List<TrackStretch> m_Way = [];

    /// <summary>Where the lanes run apart: the way of the right one, from the same start to the same end. The others keep to <see cref="m_Way"/>.</summary>
    [Authored]
    private List<TrackStretch> m_RightWay = [];

    /// <summary>Metres from the middle to the lanes on both sides.</summary>
    [Authored]
    private float m_LaneOffset = 1.4f;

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

    /// <summary>Is moved to the start of the course, and looks along it.</summary>
    [Authored]
    private Transform m_Start;

    /// <summary>Is moved to the end of the course, and looks back along it.</summary>
    [Authored]
    private Transform m_End;

    private bool m_IsLaid;

    /// <summary>Along its middle, in metres.</summary>
    public float Length => OriginalTrackPath?.Length ?? 0;

    /// <summary>Builds the course, once.</summary>
    public void Lay()
    {
        if (m_IsLaid)
        {
            return;
        }
        m_IsLaid = true;
        m_TrackPiece = AddComponent<QTTrackPiece>();
        var path = LayWay("Middle", m_Way);
        m_CenterPath = path;
        var right = m_RightWay.Count > 0 ? LayWay("Right", m_RightWay) : null;
        if (Alive(right))
        {
            path.RunBeside(right);
            right.RunBeside(path);
        }
        m_DoublePathGenerator = new SceneObject("Lanes", Transform).AddComponent<DoublePathGenerator>();
        m_DoublePathGenerator.Initialize(this, m_CenterPath, m_LaneOffset, right);
        m_DoublePathGenerator.CreatePaths();
        IfAlive(m_Start)?.SetPose(Transform.Position, Transform.Rotation);
        IfAlive(m_End)?.SetPose(Transform.ToWorld(path.End), Transform.Rotation * path.EndRotation * Quaternion.FromEuler(0, 180, 0));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Lay();
    }

    // The path is switched on only after its points are set, as it lays itself out then.
    private CoursePath LayWay(string name, List<TrackStretch> way)
    {
        var thing = new SceneObject(name, Transform, active: false);
        var path = thing.AddComponent<CoursePath>();
        path.Write(way, m_Lean, m_Outline, m_Fineness, m_Props);
        thing.SetActive(true);
        return path;
    }
}
