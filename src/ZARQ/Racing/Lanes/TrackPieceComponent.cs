using System;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using Roded.Gameplay.Tracks.TrackRendering;
using ZARQ.Assets;

namespace ZARQ.Racing;

/// <summary>A piece of the game's tracks: the way through its middle and the lanes beside it, on which everybody drives.</summary>
public class TrackPieceComponent : SceneComponent
{
    private const string GeneratedSuffix = " (GENERATED)";

    // Between two of its points a path has two handles.
    private const int PointsPerCurve = 3;

    [Authored]
    protected DynamicMeshTrackPath m_CenterPath;

    [Authored]
    protected DoublePathGenerator m_DoublePathGenerator;

    [Authored]
    protected TrackPiece m_TrackPiece;

    /// <summary>Only editor tools use this.</summary>
    [Authored]
    protected AssetLink m_MeshPath;

    [Authored]
    protected TrackRatioVehicleRotation m_TrackRatioVehicleRotation;

    [AliveOrNull]
    public DynamicMeshTrackPath OriginalTrackPath => IfAlive(m_CenterPath);

    [AliveOrNull]
    public DoublePathGenerator PathGenerator => IfAlive(m_DoublePathGenerator);

    [AliveOrNull]
    public TrackPiece TrackPiece => IfAlive(m_TrackPiece);

    /// <summary>Degrees by which the nose of a vehicle is raised at a place.</summary>
    public float GetVehicleRotationOnRatio(float ratio, bool isMovingForward) => IfAlive(m_TrackRatioVehicleRotation)?.Evaluate(ratio, isMovingForward) ?? 0;

    /// <summary>For editor tools: finds the parts of this piece among its children.</summary>
    public void RefreshSerializedFields()
    {
        if (!Alive(m_CenterPath) || !Alive(m_DoublePathGenerator) || !Alive(m_TrackPiece))
        {
            m_CenterPath = GetComponentInChildren<DynamicMeshTrackPath>();
            m_DoublePathGenerator = GetComponentInChildren<DoublePathGenerator>();
            m_TrackPiece = GetComponent<QTTrackPiece>();
        }
    }

    /// <summary>For editor tools: cuts the piece in two. This object keeps the first part, and a new one beside it gets the rest.</summary>
    public void SplitPathAtRatio(float ratio)
    {
        var (position, rotation) = (Transform.Position, Transform.Rotation);
        Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        var before = m_CenterPath.Points.ToArray();
        var place = m_CenterPath.GetPointOnPath(ratio);
        m_CenterPath.Add(place);
        var rest = Instantiate(SceneObject, Transform.Parent).GetComponent<TrackPieceComponent>();
        rest.SceneObject.Name = SceneObject.Name + GeneratedSuffix;
        rest.Transform.SiblingIndex = Transform.SiblingIndex + 1;
        rest.RefreshSerializedFields();
        var moved = Enumerable.Range(0, before.Length).FirstOrDefault(i => before[i] != m_CenterPath.Points[i], -1);
        var cut = moved < 0 ? 1 : moved + PointsPerCurve;
        var share = m_CenterPath.GetNearestPoint(place);
        Keep(this, ..cut, EndsAt.End, normal => normal / share);
        Keep(rest, (cut - 1).., EndsAt.Start, normal => (normal - share) / (1 - share));
        Transform.SetPose(position, rotation);
        rest.Transform.SetPose(position, rotation);
    }

    private enum EndsAt
    {
        Start,
        End,
    }

    // Its other end becomes the place where it was cut.
    private static void Keep(TrackPieceComponent piece, Range points, EndsAt cutEnd, Func<float, float> toRatio)
    {
        var path = piece.m_CenterPath;
        path.Points = path.Points[points];
        for (var i = path.Normals.Count - 2; i > 0; i--)
        {
            var ratio = toRatio(path.Normals[i].Ratio);
            path.Normals[i].Ratio = ratio;
            if (ratio is < 0 or > 1)
            {
                path.Normals.RemoveAt(i);
            }
        }
        path.OnPathUpdated();
        path.UpdateLength();
        var (anchor, at, way) = cutEnd == EndsAt.End ? (path.EndAnchor, path.Points[^1], path.GetLocalForward(1)) : (path.StartAnchor, path.Points[0], -path.GetLocalForward(0));
        anchor.Transform.SetPose(path.Transform.ToWorld(at), Quaternion.FromEuler(SnapToNearestRightAngle(Quaternion.Look(path.Transform.DirectionToWorld(way)).Euler)));
        path.RefreshMesh();
    }

    // Pieces are laid at right angles.
    private static Vector3 SnapToNearestRightAngle(Vector3 angles)
    {
        return new(Snap(angles.X), Snap(angles.Y), Snap(angles.Z));

        static float Snap(float angle) => MathF.Round(angle / 90) * 90 % 360;
    }
}
